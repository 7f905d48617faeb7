namespace Nerith.General;

/// <summary>Names and facts of heroines.</summary>
public static partial class HeroineUtility
{
    public static string GetPersonalName(int heroineId) => MasterData.GetMHeroine(heroineId)?.PersonalName ?? "";
}
