namespace Nerith.Makers.Models;

/// <summary>
/// Finds the places of pictures that share a texture. Each goes where the pictures above it end highest. Large ones are best
/// placed first.
/// </summary>
/// <param name="cell">Pixels by whose multiples places lie apart.</param>
sealed class Skyline(int width, int cell)
{
    /// <summary>How far down each column of cells is taken.</summary>
    readonly int[] taken = new int[width / cell];

    public (int X, int Y) Place(int across, int down)
    {
        var cells = (across + cell - 1) / cell;
        var (top, first) = Enumerable.Range(0, taken.Length - cells + 1).Min(at => (taken.Skip(at).Take(cells).Max(), at));
        taken.AsSpan(first, cells).Fill(top + down);
        return (first * cell, top);
    }
}
