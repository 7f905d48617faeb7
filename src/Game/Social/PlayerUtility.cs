namespace Nerith.General;

public static class PlayerUtility
{
    /// <summary>The name of a player's title, or "なし" for a player without one.</summary>
    public static string GetTitleString(int titleId) =>
        (titleId == 0 ? null : MasterData.GetMTitle(titleId)?.Name) ?? "なし";
}
