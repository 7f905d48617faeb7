using Nerith.UI;

namespace Nerith.ADV;

/// <summary>Where scripts lie, and what happens when something that a scenario needs cannot be loaded.</summary>
public static class ADVResourceLoader
{
    static readonly PerLogin<bool> isGivenUp = new(static () => false);

    public static string GetEventMacroPath(int scenario) =>
        AssetPath.ToAssetBundlePath(FormattableString.Invariant($"Scenario/EventMacro/scenario{scenario:00000}.bytes"));

    /// <summary>The script's text, which is kept as long as its owner lives. A load that fails ends without one.</summary>
    public static Observable<string> LoadScenarioData(int scenario, Component owner) =>
        ResourceLoader.LoadFor<string>(owner, GetEventMacroPath(scenario));

    /// <summary>Tells the player, once however many loads fail, and goes back to the title.</summary>
    public static void AddressablesLoadError(Exception error)
    {
        Log.Error(error);
        if (isGivenUp.Value)
            return;
        isGivenUp.Value = true;
        ADVScenarioCommonUI.Reference?.InputGuard(false);
        ADVCmds.Reference?.ShowSystemUI(true);
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.ERROR_DOWNLOAD_RESOURCE)
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
    }
}
