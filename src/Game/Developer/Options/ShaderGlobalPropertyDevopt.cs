using System.ComponentModel;

namespace Nerith.General;

/// <summary>The fogs that a developer may change while the game runs. Its page is there as long as any stage has one.</summary>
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
        var (managers, page) = (instance.Value.managers, instance.Value.page);
        if (managers.Count == 0)
            Developer.OptionPage.Add(page);
        managers.Add(manager);
    }

    public static void RemoveOption(ShaderGlobalPropertyManager manager)
    {
        var (managers, page) = (instance.Value.managers, instance.Value.page);
        managers.Remove(manager);
        if (managers.Count == 0)
            Developer.OptionPage.Remove(page);
    }

    [DisplayName(OPEN_DEBUG_WINDOW)]
    public void DevoptOpenDebugWindow() => DebugWindow.Open<ShaderGlobalPropertyDebugWindow>().managers = managers;
}
