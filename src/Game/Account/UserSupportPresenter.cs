namespace Nerith.UI;

/// <summary>Leads to the support form and to the terms, and shows the user code for the form.</summary>
public sealed class UserSupportPresenter : UIPresenter
{
    [Authored] readonly Text userCode = null!;

    protected override void OnAwake() =>
        userCode.Value = GamePlayerPrefs.Instance.GetString(GamePlayerPrefs.ePlayerPrefsType.UserCode);

    void OpenInquiry() => OutsidePage.Open(Environment.WebInqueryURL.AbsoluteUri);

    void OpenTerms() => Dialog.Instance.AddTermsOfServicesDialog().Subscribe().AddTo(this);
}
