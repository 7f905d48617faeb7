using static Nerith.UI.PageUIBase;

namespace Nerith.UI;

/// <summary>What a step beyond each end of the pages does; without a setting, neither.</summary>
public static class PageSettingExpand
{
    public static bool IsLowLimit(this ChangePageSetting? setting) => setting?.Low == ChangePageSetting.Type.Limit;

    public static bool IsLowLoop(this ChangePageSetting? setting) => setting?.Low == ChangePageSetting.Type.Loop;

    public static bool IsHighLimit(this ChangePageSetting? setting) => setting?.High == ChangePageSetting.Type.Limit;

    public static bool IsHighLoop(this ChangePageSetting? setting) => setting?.High == ChangePageSetting.Type.Loop;
}
