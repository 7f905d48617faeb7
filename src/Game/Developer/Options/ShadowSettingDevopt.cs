/*
 * Holds one shadow level per game and hands it to the registered managers. The static ShowLevel
 * and the Level of the page both write through SetShowLevel, which stores the value and then tells
 * each manager. AddManage and RemoveManage keep the list, and the page with it.
 */
using System.ComponentModel;
using static Nerith.General.ShadowSettingManager;

namespace Nerith.General;

/// <summary>
/// The level of hand-made shadows for all stages. Its page is there as long as a stage has such shadows.
/// </summary>
[Category("ShadowSetting")]
public sealed class ShadowSettingDevopt
{
    static readonly PerGame<ShadowSettingDevopt> instance = new(static () => new ShadowSettingDevopt());

    readonly List<ShadowSettingManager> managers = [];
    readonly Developer.OptionPage page;
    ShowLevel level = ShowLevel.Normal;

    ShadowSettingDevopt() => page = new("Shadows", () => this);

    public static ShowLevel ShowLevel
    {
        get => instance.Value.level;
        set => SetShowLevel(value);
    }

    [DisplayName("Level")]
    public ShowLevel Level
    {
        get => level;
        set => SetShowLevel(value);
    }

    public static void SetShowLevel(ShowLevel level)
    {
        var options = instance.Value;
        // An equal level ends here, so managers hear only of changes.
        if (level == options.level)
            return;
        options.level = level;
        options.managers.ForEach(manager => manager.SetShowLevel(level));
    }

    public static void AddManage(ShadowSettingManager manager)
    {
        var options = instance.Value;
        options.managers.Add(manager);
        // Asked after the add, so a count of 1 means the first manager. Joining sends no level:
        // SetShowLevel reaches only managers already listed.
        if (options.managers.Count == 1)
            Developer.OptionPage.Add(options.page);
    }

    public static void RemoveManage(ShadowSettingManager manager)
    {
        var options = instance.Value;
        options.managers.Remove(manager);
        if (options.managers.Count == 0)
            Developer.OptionPage.Remove(options.page);
    }
}
