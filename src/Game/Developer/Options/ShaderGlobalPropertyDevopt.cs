/*
 * Keeps the fog managers of the loaded stages in a list, one per game, and shows a single option
 * page while that list has entries. AddOption and RemoveOption change list and page together, so a
 * manager that was added has to be removed again.
 */
using System.ComponentModel;

namespace Nerith.General;

/// <summary>
/// The fog of each loaded stage, which a developer may change. The page is there as long as any stage has fog.
/// </summary>
[Category("Fog（霧）")]
public sealed class ShaderGlobalPropertyDevopt
{
    const string OPEN_DEBUG_WINDOW = "デバッグGUI呼び出し";

    static readonly PerGame<ShaderGlobalPropertyDevopt> instance = new(static () => new ShaderGlobalPropertyDevopt());

    readonly List<ShaderGlobalPropertyManager> managers = [];
    readonly Developer.OptionPage page;

    ShaderGlobalPropertyDevopt() => page = new("Fog", () => this);

    public static void AddOption(ShaderGlobalPropertyManager manager)
    {
        var managers = instance.Value.managers;
        var page = instance.Value.page;
        // Asked before the manager is added, so only the step from none to one puts up the page.
        if (managers.Count == 0)
            Developer.OptionPage.Add(page);
        managers.Add(manager);
    }

    public static void RemoveOption(ShaderGlobalPropertyManager manager)
    {
        var managers = instance.Value.managers;
        var page = instance.Value.page;
        managers.Remove(manager);
        if (managers.Count == 0)
            Developer.OptionPage.Remove(page);
    }

    /// <summary>
    /// Passes the list itself, which AddOption and RemoveOption go on changing.
    /// </summary>
    [DisplayName(OPEN_DEBUG_WINDOW)]
    public void DevoptOpenDebugWindow() => DebugWindow.Open<ShaderGlobalPropertyDebugWindow>().managers = managers;
}
