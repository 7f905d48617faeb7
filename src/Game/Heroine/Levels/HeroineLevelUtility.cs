namespace Nerith.General;

/// <summary>The one curve along which all heroines grow.</summary>
public static class HeroineLevelUtility
{
    public static int GetMaxHeroineLevel() => MasterData.GrowthExpList(eExpType.Heroine) is [.., var last] ? last.Level : 1;
}
