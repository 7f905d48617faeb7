namespace Nerith.General;

public static class PlayerUtility
{
    /// <summary>The name of a title that a player wears, or the word for none.</summary>
    public static string GetTitleString(int titleId) => (titleId == 0 ? null : MasterData.GetMTitle(titleId)?.Name) ?? "なし";
}
