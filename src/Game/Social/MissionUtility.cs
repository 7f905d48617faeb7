namespace Nerith.UI;

/// <summary>The ways from a mission or a banner to the place that it speaks of.</summary>
public static partial class MissionUtility
{
    public enum GrowUpState { None, List, Character, Card, Weapon, WeaponCreate }

    public static void GoToGacha(int gachaId = 0, bool isNotFoundPermitted = false) => NotBuilt.YetAskedFor("ガチャ");
    public static void GoToShop(int category, int purchaseId = -1) => NotBuilt.YetAskedFor("ショップ");
    public static void GoToEventShop(int eventId) => NotBuilt.YetAskedFor("イベントショップ");
    public static void GoToFormation() => NotBuilt.YetAskedFor("編成");
    public static void GoToGrowUpView(GrowUpState state, int listCategory = 0) => NotBuilt.YetAskedFor("強化");
    public static void GoToWeaponCreateView() => NotBuilt.YetAskedFor("武器生成");
    public static void GoToWeaponStrengthenView() => NotBuilt.YetAskedFor("武器強化");
    public static void GoToEquipListView(int listCategory) => GoToGrowUpView(GrowUpState.List, listCategory);
    public static void GoToLessonView(int heroineId) => NotBuilt.YetAskedFor("レッスン");
    public static void GoToDateView(int heroineId) => NotBuilt.YetAskedFor("おでかけ");
    public static void GoToHeartScopeView(int heroineId) => NotBuilt.YetAskedFor("ハートスコープ");
}
