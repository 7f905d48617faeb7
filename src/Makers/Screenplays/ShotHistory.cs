namespace Nerith.Makers.Screenplays;

/// <summary>Counts the shots of a script, so that they vary and nobody is forgotten.</summary>
sealed class ShotHistory
{
    const int MostSinglesInARow = 6, MostLooksOver = 2, LinesBetweenCutsNearer = 4;

    int cuts, singlesInARow, looksOver, turnsOfOne, turnsOfTwo, linesSinceCutNearer = LinesBetweenCutsNearer;

    /// <summary>On which side the camera stands for the next shot: 1 or -1, in turn.</summary>
    public int Side => cuts % 2 == 0 ? 1 : -1;

    /// <summary>Whether the camera may stand far aside for the next shot: three in a row of six, so that it does on both sides.</summary>
    public bool MayStandAside => cuts % 6 is 2 or 3 or 4;

    /// <summary>Whether one figure after the other has been shown for so long that it is time to see everybody.</summary>
    public bool NeedsEverybody => singlesInARow >= MostSinglesInARow;

    public bool MayLookOver => looksOver < MostLooksOver;

    /// <summary>Whether the last time that a feeling brought the camera nearer is long enough ago.</summary>
    public bool MayCutNearer => linesSinceCutNearer > LinesBetweenCutsNearer;

    /// <summary>Shows somebody who is alone with the player from the side and from the front, in turn. Each call takes a turn.</summary>
    public ShotSize AlternateSingle() => turnsOfOne++ % 2 == 0 ? ShotSize.Profile : ShotSize.Medium;

    /// <summary>Shows two who begin to talk with each other from the front and from the side, in turn. Each call takes a turn.</summary>
    public ShotSize AlternateTwoShot() => turnsOfTwo++ % 2 == 0 ? ShotSize.Two : ShotSize.Profile;

    /// <summary>Counts a line of somebody on the stage.</summary>
    public void BeginLine() => linesSinceCutNearer++;

    public void CountCutNearer() => linesSinceCutNearer = 0;

    public void CountCut(ShotSize size)
    {
        cuts++;
        singlesInARow = size <= ShotSize.Two ? 0 : singlesInARow + 1;
        looksOver = size switch { <= ShotSize.Two => 0, ShotSize.Over => looksOver + 1, _ => looksOver };
    }
}
