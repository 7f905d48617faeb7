/*
 * Keeps one shadow level per game and hands each newly set level to the registered managers, in
 * the order they were added. Adding a manager does not send it the current level; from here it
 * gets only levels set afterwards.
 */
namespace Nerith.Developer;

/// <summary>The one level of hand-made shadows, and the stages that follow it.</summary>
public static class ShadowSettingDevopt
{
    static readonly List<ShadowSettingManager> managers = [];
    static readonly PerGame<ShadowSettingManager.ShowLevel> level = new(static () => ShadowSettingManager.ShowLevel.Normal);

    public static ShadowSettingManager.ShowLevel ShowLevel
    {
        get => level.Value;
        set
        {
            level.Value = value;
            managers.ForEach(manager => manager.SetShowLevel(value));
        }
    }

    public static void AddManage(ShadowSettingManager manager) => managers.Add(manager);

    public static void RemoveManage(ShadowSettingManager manager) => managers.Remove(manager);
}
