using static Nerith.General.GamePlayerPrefs;

namespace Nerith.UI;

/// <summary>The two halves of moving an account: setting its password here, and entering it there.</summary>
public sealed class AccountCoopPresenter : UIPresenter
{
    [Authored] readonly Button passwordSetButton = null!;

    protected override void OnAwake() => passwordSetButton.Interactable =
        Instance.GetString(ePlayerPrefsType.UserCode) != "" && Instance.GetString(ePlayerPrefsType.PaxoraCode) != "";

    void OpenVerification() => MainCanvas.AddAccountVerification();

    void OpenPasswordSetting() => MainCanvas.AddAccountPasswordSetting();
}
