using static Nerith.UI.PageUIBase;

namespace Nerith.UI;

/// <summary>Tells what happens beyond the first and last page. All answers are false for null.</summary>
public static class PageSettingExpand
{
    public static bool IsLowLimit(this ChangePageSetting? setting) => setting?.Low == ChangePageSetting.Type.Limit;

    public static bool IsLowLoop(this ChangePageSetting? setting) => setting?.Low == ChangePageSetting.Type.Loop;

    public static bool IsHighLimit(this ChangePageSetting? setting) => setting?.High == ChangePageSetting.Type.Limit;

    public static bool IsHighLoop(this ChangePageSetting? setting) => setting?.High == ChangePageSetting.Type.Loop;
}
