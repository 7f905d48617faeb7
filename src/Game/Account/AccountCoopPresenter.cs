using static Nerith.General.GamePlayerPrefs;

namespace Nerith.UI;

/// <summary>
/// Moving an account to another device: set a password on the old device, and enter it on the new one.
/// </summary>
public sealed class AccountCoopPresenter : UIPresenter
{
    [Authored] readonly Button passwordSetButton = null!;

    protected override void OnAwake() => passwordSetButton.Interactable =
        Instance.GetString(ePlayerPrefsType.UserCode) != "" && Instance.GetString(ePlayerPrefsType.PaxoraCode) != "";

    void OpenVerification() => MainCanvas.AddAccountVerification();

    void OpenPasswordSetting() => MainCanvas.AddAccountPasswordSetting();
}
