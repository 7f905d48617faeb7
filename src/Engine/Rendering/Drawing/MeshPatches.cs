namespace Nerith.Engine;

/// <summary>
/// The bounds of each run of a mesh's triangles. A stage consists of a few large surfaces all around the camera; this
/// way only the visible runs are drawn.
/// </summary>
sealed class MeshPatches
{
    /// <summary>The number of indices in a patch, three for each triangle.</summary>
    const int Size = 3 * 128;

    /// <summary>The distance in metres by which a shader may move a vertex, as wind does.</summary>
    const float Play = 0.25f;

    readonly Bounds[] patches;

    public MeshPatches(Mesh mesh) => patches = [.. mesh.Indices.Chunk(Size).Select(corners =>
        Bounds.Of(Array.ConvertAll(corners, corner => mesh.Points[corner])).Grow(Play))];

    /// <summary>The first run of corners from a start on that may be visible; it is empty when there is none.</summary>
    /// <param name="view">The view in the mesh's own space.</param>
    public (int Start, int End) NextSeen(in Frustum view, int start, int end)
    {
        while (start < end && !view.Sees(patches[start / Size]))
            start = NextPatch(start);
        var last = start;
        while (last < end && view.Sees(patches[last / Size]))
            last = NextPatch(last);
        return (Math.Min(start, end), Math.Min(last, end));
    }

    static int NextPatch(int corner) => (corner / Size + 1) * Size;
}
