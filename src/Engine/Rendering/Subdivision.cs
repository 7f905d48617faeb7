using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// Makes round what a model only hints at: edges that span a bend are halved, and their middle is lifted onto the curve.
/// Bowls, lamps, braids and sleeves lose their corners, without a byte more to download. What is straight, or cut in planes
/// like crystal, stays as it is.
/// </summary>
sealed class Subdivision
{
    /// <summary>What a middle must be lifted by to be worth a vertex: metres, and a share of the edge.</summary>
    const float LeastLift = 0.0005f, LeastShare = 0.018f;

    /// <summary>The cosine of the sharpest turn that still hints at a curve: an octagon is a circle, a hexagon isn't.</summary>
    const float SharpestTurn = 0.64f;

    /// <summary>The cosine of the sharpest turn with which a smooth surface goes on beyond an edge.</summary>
    const float SharpestFold = 0.3f;

    /// <summary>How much stronger the bend may be in an edge's middle than the lesser one of its ends says.</summary>
    const float MostAboveLesser = 1.6f;

    /// <summary>The cosine of the angle between two normals from which on a surface has a crease there.</summary>
    const float Smooth = 0.97f;

    /// <summary>
    /// An edge between two places, with the normals that its two triangles have there. Those of other materials have
    /// vertices of their own at the same places.
    /// </summary>
    sealed class Edge
    {
        public (Vector3 Start, Vector3 End) Normals, OtherNormals;
        public int Triangles;
        public bool IsFixed;
        public Vector3? Lift;

        public bool IsBorder => Triangles == 1;

        public bool IsCreased => IsBorder || IsSharp(Normals.Start, OtherNormals.Start) || IsSharp(Normals.End, OtherNormals.End);
    }

    readonly Mesh mesh;
    readonly List<MeshPoint> points;
    readonly List<MeshPaint> paint;
    readonly List<SkinWeights> weights;
    readonly List<Vector2> lightMapUvs;
    readonly List<uint> indices;
    readonly Dictionary<Range, Range> outlined = [];

    /// <summary>For each vertex the number of its place: vertices with different normals or colours can share one.</summary>
    readonly int[] placeOf;
    readonly List<Vector3> places = [];
    readonly Dictionary<(int Start, int End), Edge> edges;

    /// <summary>For each place the edges that end there.</summary>
    readonly ILookup<int, (int Place, Edge Edge)> neighbours;
    readonly Dictionary<(uint, uint), uint> middles = [];

    Subdivision(Mesh mesh, IReadOnlyList<bool> isRound)
    {
        this.mesh = mesh;
        points = [.. mesh.Points];
        paint = [.. mesh.Paint];
        weights = [.. mesh.Skin?.Weights ?? []];
        lightMapUvs = [.. mesh.LightMapUvs ?? []];
        indices = new(mesh.Indices.Length * 2);
        edges = new(mesh.Indices.Length / 2);
        var known = new Dictionary<Vector3, int>(points.Count);
        placeOf = Array.ConvertAll(mesh.Points, point =>
        {
            ref var place = ref CollectionsMarshal.GetValueRefOrAddDefault(known, point.Position, out var isKnown);
            if (!isKnown)
            {
                place = places.Count;
                places.Add(point.Position);
            }
            return place;
        });
        foreach (var (part, canChange) in mesh.Parts.Zip(isRound))
            FindEdges(mesh.Indices.AsSpan(part), canChange);
        neighbours = edges.SelectMany(static edge => ((int Here, int There, Edge Edge)[])
                [(edge.Key.Start, edge.Key.End, edge.Value), (edge.Key.End, edge.Key.Start, edge.Value)])
            .ToLookup(static end => end.Here, static end => (end.There, end.Edge));
    }

    /// <param name="isRound">
    /// For each part of the mesh whether it may change. Meshes with morph shapes, such as faces, never do.
    /// </param>
    public static Mesh Of(Mesh mesh, IReadOnlyList<bool> isRound) =>
        mesh.Morphs.Count == 0 && isRound.Contains(true) ? new Subdivision(mesh, isRound).Build(isRound) : mesh;

    static bool IsSharp(Vector3 normal, Vector3 other) => Vector3.Dot(normal, other) < Smooth;

    void FindEdges(ReadOnlySpan<uint> corners, bool canChange)
    {
        for (var i = 0; i < corners.Length; i += 3)
        {
            Find(corners[i], corners[i + 1]);
            Find(corners[i + 1], corners[i + 2]);
            Find(corners[i + 2], corners[i]);
        }

        void Find(uint start, uint end)
        {
            if (placeOf[start] > placeOf[end])
                (start, end) = (end, start);
            ref var edge = ref CollectionsMarshal.GetValueRefOrAddDefault(edges, (placeOf[start], placeOf[end]), out _);
            edge ??= new();
            edge.OtherNormals = edge.Normals;
            edge.Normals = (points[(int)start].Normal, points[(int)end].Normal);
            edge.Triangles++;
            edge.IsFixed |= !canChange || edge.Triangles > 2;
        }
    }

    Mesh Build(IReadOnlyList<bool> isRound)
    {
        var parts = new List<Range>();
        var lighter = new List<Range>();
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            parts.Add(AddPart(mesh.Parts[part], isRound[part]));
            lighter.Add(mesh.LighterParts[part].Equals(mesh.Parts[part]) ? parts[^1] : AddPart(mesh.LighterParts[part], canChange: false));
        }
        return new Mesh(mesh.Name, [.. points], [.. paint], [.. indices], parts)
        {
            LighterParts = lighter,
            Outlined = outlined,
            LightMapUvs = mesh.LightMapUvs is null ? null : [.. lightMapUvs],
            Skin = mesh.Skin is null ? null : mesh.Skin with { Weights = [.. weights] },
            Morphs = mesh.Morphs
        };
    }

    Range AddPart(Range part, bool canChange)
    {
        var withOutline = mesh.Outlined.GetValueOrDefault(part, part);
        var first = indices.Count;
        AddTriangles(withOutline);
        var last = indices.Count;
        AddTriangles(withOutline.End..part.End);
        outlined[first..indices.Count] = first..last;
        return first..indices.Count;

        void AddTriangles(Range run)
        {
            var corners = mesh.Indices.AsSpan(run);
            if (!canChange)
                indices.AddRange(corners);
            else
                for (var i = 0; i < corners.Length; i += 3)
                    Divide(corners[i], corners[i + 1], corners[i + 2]);
        }
    }

    void Divide(uint a, uint b, uint c)
    {
        switch (MiddleOf(a, b), MiddleOf(b, c), MiddleOf(c, a))
        {
            case (null, null, null): indices.AddRange([a, b, c]); break;
            case ({ } ab, null, null): indices.AddRange([a, ab, c, ab, b, c]); break;
            case (null, { } bc, null): indices.AddRange([b, bc, a, bc, c, a]); break;
            case (null, null, { } ca): indices.AddRange([c, ca, b, ca, a, b]); break;
            case ({ } ab, { } bc, null): DivideTwice(a, ab, b, bc, c); break;
            case (null, { } bc, { } ca): DivideTwice(b, bc, c, ca, a); break;
            case ({ } ab, null, { } ca): DivideTwice(c, ca, a, ab, b); break;
            case ({ } ab, { } bc, { } ca): indices.AddRange([a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca]); break;
        }
    }

    /// <summary>Cuts off the tip between two halved edges, and the rest along its shorter diagonal.</summary>
    void DivideTwice(uint start, uint firstMiddle, uint tip, uint secondMiddle, uint end)
    {
        indices.AddRange([firstMiddle, tip, secondMiddle]);
        if (Distance(start, secondMiddle) < Distance(firstMiddle, end))
            indices.AddRange([start, firstMiddle, secondMiddle, start, secondMiddle, end]);
        else
            indices.AddRange([start, firstMiddle, end, firstMiddle, secondMiddle, end]);

        float Distance(uint one, uint other) => Vector3.Distance(points[(int)one].Position, points[(int)other].Position);
    }

    /// <summary>The vertex in the middle of an edge; null where the edge stays whole.</summary>
    uint? MiddleOf(uint start, uint end)
    {
        if (placeOf[start] > placeOf[end])
            (start, end) = (end, start);
        if (middles.TryGetValue((start, end), out var known))
            return known;
        var edge = edges[(placeOf[start], placeOf[end])];
        var lift = edge.Lift ??= LiftOf(edge, placeOf[start], placeOf[end]);
        if (lift == default)
            return null;
        var (a, b) = ((int)start, (int)end);
        var middle = (uint)points.Count;
        points.Add(new((points[a].Position + points[b].Position) / 2 + lift, Between(points[a].Normal, points[b].Normal),
            Between(points[a].Hull, points[b].Hull)));
        paint.Add(new((paint[a].Uv + paint[b].Uv) / 2, Between(paint[a].Color, paint[b].Color)));
        if (weights.Count > 0)
            weights.Add(SkinWeights.Between(weights[a], weights[b]));
        if (lightMapUvs.Count > 0)
            lightMapUvs.Add((lightMapUvs[a] + lightMapUvs[b]) / 2);
        return middles[(start, end)] = middle;
    }

    /// <summary>
    /// The way from the middle of an edge to the middle of the curve that it spans; zero where that isn't worth a vertex.
    /// All triangles at the edge get the same, so that no gap opens between them.
    /// </summary>
    Vector3 LiftOf(Edge edge, int start, int end)
    {
        if (edge.IsFixed || IsCorner(edge.Normals) || !edge.IsBorder && IsCorner(edge.OtherNormals))
            return default;
        var atStart = BowAt(start, end, edge, edge.Normals.Start, edge.OtherNormals.Start);
        var atEnd = BowAt(end, start, edge, edge.Normals.End, edge.OtherNormals.End);
        // An edge that is bent at one end only leads from a curve into something flat, such as the top of a round table.
        var lesser = MathF.Min(atStart.Length(), atEnd.Length());
        if (lesser == 0 || Vector3.Dot(atStart, atEnd) <= 0)
            return default;
        var mean = (atStart + atEnd) / 2;
        var lift = mean * MathF.Min(1, MostAboveLesser * lesser / mean.Length()) / 4;
        var least = MathF.Max(LeastLift, LeastShare * Vector3.Distance(places[start], places[end]));
        return lift.Length() > least ? lift : default;

        static bool IsCorner((Vector3 Start, Vector3 End) normals) => Vector3.Dot(normals.Start, normals.End) < SharpestTurn;
    }

    /// <summary>
    /// How far the curve through one end of an edge would be from its other end, if it went on straight. Zero where the
    /// surface ends, or has a corner.
    /// </summary>
    Vector3 BowAt(int here, int there, Edge edge, Vector3 normal, Vector3 otherNormal)
    {
        var way = places[there] - places[here];
        var isCrease = edge.IsBorder || IsSharp(normal, otherNormal);
        var before = -1;
        var closest = isCrease ? SharpestTurn : SharpestFold;
        var creases = 0;
        foreach (var (place, next) in neighbours[here])
        {
            creases += next.IsCreased ? 1 : 0;
            if (place == there || isCrease && !next.IsCreased)
                continue;
            var into = places[here] - places[place];
            var straightness = Vector3.Dot(into, way) / (into.Length() * way.Length());
            if (straightness > closest)
                (before, closest) = (place, straightness);
        }
        // Where more than two creases meet, there is a corner.
        if (before < 0 || isCrease && creases != 2)
            return default;
        if (isCrease)
        {
            var along = Vector3.Normalize(places[there] - places[before]);
            return Vector3.Dot(way, along) * along - way;
        }
        // Beside a short edge, a long one is the flat between two rounded corners.
        var length = Vector3.Distance(places[here], places[before]);
        return -Vector3.Dot(way, normal) * normal * MathF.Min(1, 2 * length / (length + way.Length()));
    }

    static Vector3 Between(Vector3 normal, Vector3 other)
    {
        var sum = normal + other;
        return sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : normal;
    }

    /// <summary>The mean of all four numbers at once. The mask keeps the half that one loses out of the next.</summary>
    static uint Between(uint color, uint other) => (color & other) + (((color ^ other) & 0xFEFEFEFE) >> 1);
}
