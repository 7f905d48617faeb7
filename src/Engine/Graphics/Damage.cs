using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The parts of a picture that must be painted again, as a few rectangles that do not touch each other.
/// </summary>
sealed class Damage(SKRect whole)
{
    const int Most = 12;
    readonly List<SKRect> parts = [];

    /// <summary>The rectangles. Only this class changes the list, which has its own type so that a loop leaves no garbage.</summary>
    public List<SKRect> Parts => parts;

    /// <summary>The number of pixels in all parts.</summary>
    public float Size => parts.Sum(SizeOf);

    /// <summary>Whether a place lies within one of the parts.</summary>
    public bool Contains(SKRect area) => HasRoomFor(area, parts);

    public void Add(SKRect part)
    {
        part.Intersect(whole);
        if (part.IsEmpty)
            return;
        for (var i = parts.Count - 1; i >= 0; i--)
            if (parts[i].IntersectsWithInclusive(part))
                Join(ref part, ref i);
        parts.Add(part);
        while (parts.Count > Most)
            JoinNearest();
    }

    public void Clear() => parts.Clear();

    /// <summary>Whether a place lies within one of some rectangles.</summary>
    public static bool HasRoomFor(SKRect area, List<SKRect> rectangles)
    {
        foreach (var rectangle in rectangles)
            if (rectangle.Contains(area))
                return true;
        return false;
    }

    /// <summary>
    /// Joins a known part to a new one, and starts the search again: parts passed before may touch the larger one.
    /// </summary>
    void Join(ref SKRect part, ref int index)
    {
        part.Union(parts[index]);
        parts.RemoveAt(index);
        index = parts.Count;
    }

    void JoinNearest()
    {
        var first = 0;
        var second = 1;
        var least = float.MaxValue;
        for (var i = 0; i < parts.Count; i++)
            for (var j = i + 1; j < parts.Count; j++)
            {
                var waste = SizeOf(SKRect.Union(parts[i], parts[j])) - SizeOf(parts[i]) - SizeOf(parts[j]);
                if (waste < least)
                {
                    first = i;
                    second = j;
                    least = waste;
                }
            }
        var joined = SKRect.Union(parts[first], parts[second]);
        parts.RemoveAt(second);
        parts.RemoveAt(first);
        Add(joined);
    }

    static float SizeOf(SKRect part) => part.Width * part.Height;
}
