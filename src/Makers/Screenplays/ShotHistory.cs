namespace Nerith.Makers.Screenplays;

/// <summary>Counts the shots of a script, so that they vary and the place isn't forgotten. Cutaways don't count.</summary>
sealed class ShotHistory
{
    const int CutsBetweenOverviews = 6, MostLooksOver = 2, LinesBetweenCutsNearer = 4;

    int cuts, cutsSinceOverview, looksOver, singles, twoShots, linesSinceCutNearer = LinesBetweenCutsNearer;

    /// <summary>On which side the camera stands for the next shot: 1 or -1, in turn.</summary>
    public int Side => cuts % 2 == 0 ? 1 : -1;

    /// <summary>Whether the camera may stand far aside for the next shot: three times in six.</summary>
    public bool MayStandAside => cuts % 6 is 2 or 3 or 4;

    /// <summary>Whether it is time to see everybody together again.</summary>
    public bool NeedsOverview => cutsSinceOverview >= CutsBetweenOverviews;

    public bool MayLookOver => looksOver < MostLooksOver;

    /// <summary>Whether the last time that a feeling brought the camera nearer is long enough ago.</summary>
    public bool MayCutNearer => linesSinceCutNearer > LinesBetweenCutsNearer;

    /// <summary>Shows somebody who is alone with the player from the side and from the front, in turn.</summary>
    public ShotSize NextSingle() => singles++ % 2 == 0 ? ShotSize.Profile : ShotSize.Medium;

    /// <summary>Shows two who begin to talk with each other from the front and from the side, in turn.</summary>
    public ShotSize NextTwoShot() => twoShots++ % 2 == 0 ? ShotSize.Two : ShotSize.Profile;

    public void CountLine() => linesSinceCutNearer++;

    public void CountCutNearer() => linesSinceCutNearer = 0;

    public void CountCut(ShotSize size)
    {
        cuts++;
        cutsSinceOverview = size <= ShotSize.Two ? 0 : cutsSinceOverview + 1;
        looksOver = size switch { <= ShotSize.Two => 0, ShotSize.Over => looksOver + 1, _ => looksOver };
    }
}
