namespace Nerith.UI;

/// <summary>The list of a heroine's places. Its tabs choose what a tap on a place starts.</summary>
public sealed class DateSpotSelect : Component
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly ToggleGroupEx tabs = null!;

    int heroineId;
    DateTabMean mean;

    public void SetHeroine(int id)
    {
        heroineId = id;
        ShowElements();
    }

    /// <summary>Selects the tab with this meaning, if there is one.</summary>
    public void SetTab(DateTabMean shown)
    {
        if (tabs.Node.AllBelow<DateSpotLevelTab>().FirstOrDefault(tab => tab.Mean == shown) is not { } found)
            return;
        found.Node.Get<Toggle>()!.SetQuietly(true);
        OnValueChangeTab(found);
    }

    /// <summary>Points the player to the first place.</summary>
    public void EmphasisElement()
    {
        if (Node.Below<DateSpotElement>() is { } first)
            first.Run(Pointing.PointAt(first.Button));
    }

    protected override void OnCreate() => tabs.OnChange += toggle => OnValueChangeTab(toggle!.Node.Get<DateSpotLevelTab>()!);

    void OnValueChangeTab(DateSpotLevelTab tab)
    {
        mean = tab.Mean;
        ShowElements();
    }

    void ShowElements()
    {
        var spots = MasterData.GetMDatingAll().Where(row => row.HeroineId == heroineId)
            .Select(static row => new DateSpotData(new(row))).ToList();
        list.Show<DateSpotElement>(spots.Count, (cell, index) => cell.SetUp(spots[index], heroineId, mean));
    }
}

/// <summary>Marks a tab with its meaning: outings, or the stories of one level.</summary>
public sealed class DateSpotLevelTab : Component
{
    [Authored] public DateTabMean Mean { get; private set; }
}
