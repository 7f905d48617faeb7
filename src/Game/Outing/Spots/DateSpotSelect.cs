using Nerith.Date;

namespace Nerith.UI;

/// <summary>The list of a heroine's places.</summary>
public sealed class DateSpotSelect : Component
{
    [Authored] readonly CellList list = null!;

    int heroineId;

    public void SetHeroine(int id)
    {
        heroineId = id;
        var spots = MasterData.GetMDatingAll().Where(row => row.HeroineId == id)
            .Select(static row => new DateSpotData(new(row))).ToList();
        list.Show<DateSpotElement>(spots.Count, (cell, place) => cell.SetUp(spots[place], heroineId));
    }

    /// <summary>Leaves the first place to be tapped.</summary>
    public void EmphasisElement()
    {
        if (Node.Below<DateSpotElement>() is { } first)
            first.Run(Pointing.PointAt(first.Button));
    }
}
