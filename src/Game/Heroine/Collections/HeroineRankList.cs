using Nerith.Api.DataScoreData;

namespace Nerith.UI;

/// <summary>How far a player has come with each heroine.</summary>
public sealed class HeroineRankList : Component
{
    [Authored] readonly CellList list = null!;

    public void Set(UserProfileArgument argument)
    {
        var entries = argument.Response.ScoreDataList.OrderBy(static entry => entry.HeroineId).ToList();
        list.Show<HeroineRankDetail>(entries.Count, (row, index) => row.SetData(entries[index]));
    }
}

public sealed class HeroineRankDetail : Component
{
    /// <summary>The server counts outings in fifths of a point.</summary>
    const int DatingScoreUnit = 5;

    [Authored] readonly Text heroineName = null!;
    [Authored] readonly HeroineIcon heroineIcon = null!;

    /// <summary>The node of each text has the name of the score that it shows, such as dating_score.</summary>
    [Authored] readonly List<Text> scoreTexts = [];

    public void SetData(ScoreData entry)
    {
        heroineName.Value = MasterData.GetMHeroine(entry.HeroineId)?.Name ?? "";
        heroineIcon.SetHeroine(entry.HeroineId);
        foreach (var text in scoreTexts)
            text.Value = entry.ScoreList.FirstOrDefault(score => score.Name == text.Node.Name) switch
            {
                null => "0",
                { Name: "dating_score" } score => $"{score.Value / DatingScoreUnit}",
                { Max: > 0 } score => $"{score.Value} / {score.Max}",
                var score => $"{score.Value}"
            };
    }
}
