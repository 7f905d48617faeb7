using Nerith.UI;

namespace Nerith.ADV;

/// <summary>The addresses of scripts, and the reaction to assets that cannot be loaded.</summary>
public static class ADVResourceLoader
{
    static readonly PerLogin<bool> isGivenUp = new(static () => false);

    public static string GetEventMacroPath(int scenario) =>
        AssetPath.ToAssetBundlePath(FormattableString.Invariant($"Scenario/EventMacro/scenario{scenario:00000}.bytes"));

    /// <summary>Loads the text of a script, which is released with its owner. A failed load emits nothing.</summary>
    public static Observable<string> LoadScenarioData(int scenario, Component owner) =>
        ResourceLoader.LoadFor<string>(owner, GetEventMacroPath(scenario));

    /// <summary>
    /// Tells the player about a failed load and returns to the title. Only the first failure shows the dialog.
    /// </summary>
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
