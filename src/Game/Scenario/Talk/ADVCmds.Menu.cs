namespace Nerith.ADV;

public sealed partial class ADVCmds
{
    /// <summary>The player's auto or fast button.</summary>
    public bool IsScenarioCommandAuto
    {
        get => TextMode.IsAuto;
        set => TextMode.IsAuto = value;
    }

    public bool IsFastMode => FlashVariable.SystemTimeScale > 1;

    public void ShowMenu(bool isShown) { }

    /// <summary>Switches auto on or off as its button does.</summary>
    public void SetAuto(bool isOn) => IsScenarioCommandAuto = isOn;

    public void LoadCharaNameReplacer() { }

    internal void OnClickFullScreen() { }
}
