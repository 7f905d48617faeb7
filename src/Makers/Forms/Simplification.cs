using System.Numerics;
using System.Runtime.InteropServices;
using Nerith.Makers.Models;

namespace Nerith.Makers.Forms;

/// <summary>
/// Takes out triangles that nobody misses. Edges are collapsed onto one of their ends, the cheapest first, as long as the surface,
/// its colours and its shading stay close to where they were.
/// </summary>
sealed class Simplification
{
    /// <summary>
    /// How much a triangle may bend the light, in tolerances: its size by how much the normals of two corners differ. Light is worked
    /// out at the vertices.
    /// </summary>
    const float Bend = 1.7f;

    /// <summary>
    /// The area, in squares of the tolerance, from which on colour and light count in full. Nobody sees how a speck is
    /// shaded.
    /// </summary>
    const float Speck = 500;

    /// <summary>How much less a triangle may face where it faced before.</summary>
    const float Fold = 0.3f;

    /// <summary>How many triangles may come together in one place. On a plane all of them would.</summary>
    const int Busiest = 24;

    readonly List<Vertex> vertices;
    readonly float tolerance, longest;

    /// <summary>The place of each vertex. At an edge or a seam several vertices share one.</summary>
    readonly int[] places;

    readonly int[][] triangles;

    /// <summary>The triangles around each place.</summary>
    readonly List<int>[] around;

    /// <summary>For each vertex where its surface is, and how that looks there.</summary>
    readonly Quadric[] shapes, looks;

    readonly PriorityQueue<(int Gone, int Kept), double> edges = new();

    /// <summary>For the work on one edge, of which there are hundreds of thousands.</summary>
    readonly List<(int From, int To)> scratch = [];
    readonly List<int> near = [], far = [];

    Simplification(Mesh mesh, float tolerance, float longest)
    {
        (vertices, this.tolerance, this.longest) = ([.. mesh.Vertices], tolerance, longest);
        places = new int[vertices.Count];
        var known = new Dictionary<Vector3, int>();
        for (var index = 0; index < places.Length; index++)
        {
            ref var place = ref CollectionsMarshal.GetValueRefOrAddDefault(known, Vector3.Round(vertices[index].Position * 20 / tolerance), out var isKnown);
            places[index] = isKnown ? place : place = known.Count - 1;
        }
        triangles = [.. mesh.Indices.Chunk(3).Where(IsWhole)];
        around = [.. known.Select(static _ => new List<int>(6))];
        shapes = [.. vertices.Select(vertex => new Quadric(PointOf(vertex, tolerance)[..3]))];
        looks = [.. vertices.Select(vertex => new Quadric(PointOf(vertex, tolerance)))];
        for (var triangle = 0; triangle < triangles.Length; triangle++)
            foreach (var corner in triangles[triangle])
                around[places[corner]].Add(triangle);
    }

    /// <summary>
    /// Simplifies a model by what no picture shows: half a pixel of one that it fills or, if it is large, that a part of it fills. What
    /// is too heavy otherwise differs by a pixel of the whole.
    /// </summary>
    /// <param name="size">How many metres a picture shows that the model fills.</param>
    /// <param name="most">The triangles that it should have.</param>
    public static void Apply(Model model, float size, int most)
    {
        const float HalfPixel = 0.0005f, Pixel = 0.0012f, Part = 2;
        const int Few = 1000;
        var tolerance = HalfPixel * MathF.Min(size, Part);
        if (model.TriangleCount > Few)
            Apply(model, tolerance);
        if (model.TriangleCount > most)
            Apply(model, Pixel * size);
        var grain = Rounding.GrainWithin(tolerance / 4);
        foreach (var mesh in model.Meshes)
            mesh.Change(vertex => vertex with
            {
                Position = vertex.Position.RoundTo(grain),
                Normal = vertex.Normal.RoundTo(1f / 128),
            });

        void Apply(Model model, float tolerance)
        {
            for (var shape = 0; shape < model.Shapes.Count; shape++)
                model.Shapes[shape] = model.Shapes[shape] with
                {
                    Surfaces = [.. model.Shapes[shape].Surfaces.Select(surface => surface.Look is "halo" or "foliage" ? surface
                        : surface with { Mesh = Of(surface.Mesh, tolerance, longest: size / 10) })]
                };
        }
    }

    /// <param name="tolerance">Metres by which the surface may differ.</param>
    /// <param name="longest">Metres that an edge may grow to.</param>
    public static Mesh Of(Mesh mesh, float tolerance, float longest = float.MaxValue)
    {
        var work = new Simplification(mesh, tolerance, longest);
        work.Measure();
        work.Collapse();
        var simple = new Mesh();
        simple.Vertices.AddRange(work.vertices);
        foreach (var corners in work.triangles.Where(work.IsWhole))
            simple.Triangle(corners[0], corners[1], corners[2]);
        return simple.DropUnused();
    }

    void Measure()
    {
        var sides = new HashSet<(int, int)>();
        foreach (var corners in triangles)
            for (var corner = 0; corner < 3; corner++)
                sides.Add((corners[corner], corners[(corner + 1) % 3]));
        // Those of one triangle after the other, as there are hundreds of thousands.
        var (planeOfShape, planeOfLook) = (new Quadric(PointOf(new(), tolerance)[..3]), new Quadric(PointOf(new(), tolerance)));
        foreach (var corners in triangles)
        {
            var origin = vertices[corners[0]].Position;
            var area = Vector3.Cross(vertices[corners[1]].Position - origin, vertices[corners[2]].Position - origin) / (tolerance * tolerance);
            foreach (var (quadrics, plane) in (ReadOnlySpan<(Quadric[], Quadric)>)[(shapes, planeOfShape), (looks, planeOfLook)])
            {
                plane.Become(quadrics[corners[0]], quadrics[corners[1]], quadrics[corners[2]], area.Length());
                foreach (var corner in corners)
                    quadrics[corner].Add(plane);
            }
            for (var corner = 0; corner < 3; corner++)
            {
                var (from, to) = (corners[corner], corners[(corner + 1) % 3]);
                if (sides.Contains((to, from)))
                    continue;
                // Where a surface or its paint ends, the seam must not move within the surface either.
                var across = Vector3.Cross(Vector3.Normalize(area), vertices[to].Position - vertices[from].Position) / tolerance;
                shapes[from].AddWall(across);
                shapes[to].AddWall(across);
            }
        }
        foreach (var (from, to) in sides)
        {
            Offer((places[from], places[to]), Cost(places[from], places[to]));
            if (!sides.Contains((to, from)))
                Offer((places[to], places[from]), Cost(places[to], places[from]));
        }
    }

    void Collapse()
    {
        var heirs = new List<(int From, int To)>();
        while (edges.TryDequeue(out var edge, out var offered))
        {
            var (gone, kept) = edge;
            var cost = Cost(gone, kept, heirs);
            // It has grown since by what was collapsed onto its end.
            if (cost > offered * 1.01 + 1e-6)
                Offer(edge, cost);
            else if (cost <= 1)
                Collapse(gone, kept, heirs);
        }
    }

    void Collapse(int gone, int kept, List<(int From, int To)> heirs)
    {
        var neighbours = new List<int>();
        FindNeighbours(gone, neighbours);
        foreach (var (from, to) in heirs)
            if (from != to)
            {
                shapes[to].Add(shapes[from]);
                looks[to].Add(looks[from]);
            }
            else
            {
                vertices[from] = vertices[from] with { Position = vertices[heirs[0].To].Position };
                shapes[from].MoveTo(shapes[heirs[0].To]);
                looks[from].MoveTo(shapes[heirs[0].To]);
                places[from] = kept;
            }
        foreach (var triangle in around[gone])
        {
            var corners = triangles[triangle];
            foreach (var (from, to) in heirs)
                corners.AsSpan().Replace(from, to);
            if (IsWhole(corners))
                around[kept].Add(triangle);
            else
                foreach (var corner in corners)
                    around[places[corner]].Remove(triangle);
        }
        around[gone].Clear();
        foreach (var neighbour in neighbours)
            if (neighbour != kept)
            {
                Offer((kept, neighbour), Cost(kept, neighbour));
                Offer((neighbour, kept), Cost(neighbour, kept));
            }
    }

    void Offer((int Gone, int Kept) edge, double cost)
    {
        if (cost <= 1)
            edges.Enqueue(edge, cost);
    }

    double Cost(int gone, int kept) => Cost(gone, kept, scratch);

    /// <summary>
    /// The error of moving one place onto another, as a share of what is tolerated; infinite if that would tear or fold the surface.
    /// </summary>
    /// <param name="heirs">
    /// Becomes the vertices of the place that would go, each with the one that would take its part. Where a crease ends, that is
    /// itself, moved.
    /// </param>
    double Cost(int gone, int kept, List<(int From, int To)> heirs)
    {
        heirs.Clear();
        var shared = 0;
        foreach (var triangle in around[gone])
        {
            var corners = triangles[triangle];
            var end = IndexAt(corners, kept);
            if (end < 0)
                continue;
            shared++;
            var (from, to) = (corners[IndexAt(corners, gone)], corners[end]);
            var known = HeirOf(from, heirs);
            if (known < 0)
                heirs.Add((from, to));
            // The two sides of a crease can't become one.
            else if (known != to)
                return double.PositiveInfinity;
        }
        if (shared == 0 || around[gone].Count + around[kept].Count > Busiest)
            return double.PositiveInfinity;
        foreach (var triangle in around[gone])
        {
            var corner = triangles[triangle][IndexAt(triangles[triangle], gone)];
            if (HeirOf(corner, heirs) < 0)
                heirs.Add((corner, corner));
        }
        var place = heirs[0].To;
        var cost = 0.0;
        foreach (var (from, to) in heirs)
        {
            var shape = shapes[from].At(shapes[place]);
            if (shape > 1)
                return double.PositiveInfinity;
            cost = Math.Max(cost, from == to ? shape : double.Lerp(shape, looks[from].At(looks[to]), Math.Min(looks[from].Area / Speck, 1)));
        }
        if (cost > 1)
            return double.PositiveInfinity;
        FindNeighbours(gone, near);
        FindNeighbours(kept, far);
        var isOpen = near.Count != around[gone].Count;
        var common = 0;
        foreach (var neighbour in near)
            common += far.Contains(neighbour) ? 1 : 0;
        // An open edge may become shorter, but not move inwards; and nothing may vanish, or be pinched.
        if (isOpen && shared != 1 || common != shared || around[gone].Count + around[kept].Count == 2 * shared)
            return double.PositiveInfinity;
        foreach (var triangle in around[gone])
            if (IndexAt(triangles[triangle], kept) < 0 && !CanMove(triangles[triangle], gone, heirs))
                return double.PositiveInfinity;
        return cost;
    }

    /// <summary>Whether a triangle stays as it was turned, and fine enough, when the corner at a place gives way to its heir.</summary>
    bool CanMove(int[] corners, int gone, List<(int From, int To)> heirs)
    {
        var at = IndexAt(corners, gone);
        var old = vertices[corners[at]];
        var next = vertices[HeirOf(corners[at], heirs)] with { Position = vertices[heirs[0].To].Position };
        var (second, third) = (vertices[corners[(at + 1) % 3]], vertices[corners[(at + 2) % 3]]);
        var before = Vector3.Cross(second.Position - old.Position, third.Position - old.Position);
        var after = Vector3.Cross(second.Position - next.Position, third.Position - next.Position);
        return Vector3.Dot(before, after) > Fold * before.Length() * after.Length() && IsFine(second) && IsFine(third);

        bool IsFine(in Vertex other) =>
            Vector3.Distance(next.Position, other.Position) <= MathF.Max(longest, Vector3.Distance(old.Position, other.Position))
            && MathF.Sqrt(after.Length()) * (1 - Vector3.Dot(next.Normal, other.Normal))
                <= MathF.Max(Bend * tolerance, MathF.Sqrt(before.Length()) * (1 - Vector3.Dot(old.Normal, other.Normal)));
    }

    static int HeirOf(int vertex, List<(int From, int To)> heirs)
    {
        foreach (var (from, to) in heirs)
            if (from == vertex)
                return to;
        return -1;
    }

    void FindNeighbours(int place, List<int> found)
    {
        found.Clear();
        foreach (var triangle in around[place])
            foreach (var corner in triangles[triangle])
                if (places[corner] != place && !found.Contains(places[corner]))
                    found.Add(places[corner]);
    }

    int IndexAt(int[] corners, int place) =>
        places[corners[0]] == place ? 0 : places[corners[1]] == place ? 1 : places[corners[2]] == place ? 2 : -1;

    bool IsWhole(int[] corners) => places[corners[0]] != places[corners[1]] && places[corners[1]] != places[corners[2]]
        && places[corners[2]] != places[corners[0]];

    /// <summary>A vertex as a point whose coordinates are its position in tolerances, and its normal, colour and light.</summary>
    static double[] PointOf(in Vertex vertex, float tolerance)
    {
        const float NormalWeight = 12, ColourWeight = 40;
        var position = vertex.Position / tolerance;
        var normal = vertex.Normal * NormalWeight;
        var colour = (vertex.Tint ?? Vector3.One) * vertex.Shade * ColourWeight;
        var light = vertex.Uv * ColourWeight;
        return [position.X, position.Y, position.Z, normal.X, normal.Y, normal.Z, colour.X, colour.Y, colour.Z, light.X, light.Y];
    }

    /// <summary>
    /// The mean square of a point's distances from the triangles that a vertex stands for, in any number of dimensions. With colours among
    /// them a gradient goes on over a large triangle, and a shadow's edge stays where it is.
    /// </summary>
    sealed class Quadric(double[] place)
    {
        readonly double[] point = place;
        readonly double[] squares = new double[place.Length * (place.Length + 1) / 2], linear = new double[place.Length];
        double constant;

        /// <summary>That of the triangles, twice.</summary>
        public double Area { get; private set; }

        /// <summary>Makes it that of the plane through three points, and of nothing else.</summary>
        public void Become(Quadric a, Quadric b, Quadric c, double area)
        {
            Span<double> first = stackalloc double[point.Length], second = stackalloc double[point.Length];
            for (var part = 0; part < point.Length; part++)
                (first[part], second[part]) = (b.point[part] - a.point[part], c.point[part] - a.point[part]);
            Shorten(first);
            var share = Dot(first, second);
            for (var part = 0; part < point.Length; part++)
                second[part] -= share * first[part];
            Shorten(second);
            var (alongFirst, alongSecond) = (Dot(a.point, first), Dot(a.point, second));
            var index = 0;
            for (var row = 0; row < point.Length; row++)
            {
                for (var column = 0; column <= row; column++)
                    squares[index++] = area * ((row == column ? 1 : 0) - first[row] * first[column] - second[row] * second[column]);
                linear[row] = area * (alongFirst * first[row] + alongSecond * second[row] - a.point[row]);
            }
            constant = area * (Dot(a.point, a.point) - alongFirst * alongFirst - alongSecond * alongSecond);
            Area = area;
        }

        /// <summary>Adds a plane through this point that only counts for positions.</summary>
        /// <param name="across">The plane's normal, as long as the plane shall count.</param>
        public void AddWall(Vector3 across)
        {
            Span<double> normal = [across.X, across.Y, across.Z];
            var distance = Dot(point.AsSpan(0, 3), normal);
            var index = 0;
            for (var row = 0; row < 3; row++)
            {
                for (var column = 0; column <= row; column++)
                    squares[index++] += normal[row] * normal[column];
                linear[row] -= distance * normal[row];
            }
            constant += distance * distance;
        }

        public void Add(Quadric other)
        {
            for (var part = 0; part < squares.Length; part++)
                squares[part] += other.squares[part];
            for (var part = 0; part < point.Length; part++)
                linear[part] += other.linear[part];
            constant += other.constant;
            Area += other.Area;
        }

        /// <summary>Gives the vertex another position.</summary>
        public void MoveTo(Quadric other) => other.point.AsSpan(0, 3).CopyTo(point);

        public double At(Quadric other)
        {
            var at = other.point;
            var sum = constant;
            var index = 0;
            for (var row = 0; row < point.Length; row++)
            {
                var part = linear[row];
                for (var column = 0; column < row; column++)
                    part += squares[index++] * at[column];
                sum += (2 * part + squares[index++] * at[row]) * at[row];
            }
            return Math.Max(0, sum) / Area;
        }

        static void Shorten(Span<double> direction)
        {
            var length = Math.Sqrt(Dot(direction, direction));
            foreach (ref var part in direction)
                part = length > 1e-12 ? part / length : 0;
        }

        static double Dot(ReadOnlySpan<double> a, ReadOnlySpan<double> b)
        {
            var sum = 0.0;
            for (var part = 0; part < a.Length; part++)
                sum += a[part] * b[part];
            return sum;
        }
    }
}
