using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// Finds the triangles that colour no pixel in a view: those that face away, lie outside of the picture, or fall
/// between its pixels. Without a graphics card the driver places triangles one after the other on the game's thread;
/// this sorts them out on all cores.
/// </summary>
static unsafe class TriangleCulling
{
    /// <summary>The error of a corner's place: the driver rounds to a grid that is finer than a pixel.</summary>
    const float Grid = 1 / 128f;

    /// <summary>The corners that one thread processes at a time.</summary>
    const int Share = 3 * 2048;

    /// <summary>
    /// The place of a corner behind the eye. Every comparison with it is false, so its triangles are kept.
    /// </summary>
    const float Behind = float.NaN;

    /// <param name="Facing">1 for triangles that face the view, -1 for those that look away, 0 for both.</param>
    /// <param name="Play">Pixels by which the shader may move the corners; 0 draws them where they are.</param>
    readonly record struct View(MeshRenderer Renderer, int Facing, float Play);

    /// <summary>A run of corners for one thread, and how many of them are kept.</summary>
    record struct Job(View View, int From, int To, int Start)
    {
        public int Count;
    }

    /// <summary>For each part the range of its jobs, and then the range of its kept corners in the buffer.</summary>
    static readonly List<(int First, int End, int Start, int Count)> parts = [];
    static Job[] jobs = new Job[256];
    static readonly List<MeshRenderer> figures = [];
    static readonly Dictionary<(MeshRenderer, Range, bool), int> numbers = [];
    static readonly SharedWork placing = new(static i => Place(figures[i]));
    static readonly SharedWork sifting = new(static i => Sift(ref jobs[i]));
    static uint[] kept = new uint[1 << 16];
    static int count, room;
    static bool isMultisampled;
    static Matrix4x4 toClip;
    static Vector2 half;
    static (Display? Display, uint Id, int Size) buffer;

    public static bool IsWorthwhile => Display.Current is { IsSoftware: true };

    /// <summary>Starts a view with nothing in it.</summary>
    /// <param name="hasSamples">Whether a triangle may colour some of a pixel without covering its centre.</param>
    public static void Begin(in Matrix4x4 view, int width, int height, bool hasSamples)
    {
        isMultisampled = hasSamples;
        toClip = view;
        half = new Vector2(width, height) / 2;
        // Old entries would keep a scene in memory that is gone.
        Array.Clear(jobs, 0, count);
        count = 0;
        room = 0;
        parts.Clear();
        figures.Clear();
        numbers.Clear();
    }

    /// <summary>Adds a solid part, unless it is known.</summary>
    public static void Add(MeshRenderer renderer, Range part, Material material, ShaderPass pass)
    {
        if (!numbers.TryAdd((renderer, part, pass.DrawsBacks), parts.Count))
            return;
        var facing = 1;
        if (pass.DrawsBacks)
            facing = -1;
        else if (pass.DrawsAll || material.IsDoubleSided)
            facing = 0;
        // A mirrored object shows the other side of its triangles.
        if (renderer.World.GetDeterminant() < 0)
            facing = -facing;
        var mesh = renderer.Mesh!;
        var first = count;
        var (start, length) = part.GetOffsetAndLength(mesh.Indices.Length);
        var play = 0;
        if (pass.DrawsBacks)
            play = 16;
        else if (material.HasKeyword("WIND"))
            play = 64;
        var seen = new View(renderer, facing, play);
        if (renderer.Posing is not null)
        {
            if (!figures.Contains(renderer))
                figures.Add(renderer);
            AddJobs(seen, start, start + length);
        }
        else
        {
            var view = new Frustum(renderer.World * toClip);
            var end = start + length;
            var run = mesh.Patches.NextSeen(view, start, end);
            while (run.Start < end)
            {
                AddJobs(seen, run.Start, run.End);
                run = mesh.Patches.NextSeen(view, run.End, end);
            }
        }
        parts.Add((first, count, 0, 0));
    }

    static void AddJobs(in View view, int from, int end)
    {
        for (; from < end; from += Share)
        {
            if (count == jobs.Length)
                Array.Resize(ref jobs, count * 2);
            var to = Math.Min(from + Share, end);
            jobs[count++] = new(view, from, to, room);
            room += to - from;
        }
    }

    /// <summary>Processes all parts that were added.</summary>
    public static void Run()
    {
        if (count == 0)
            return;
        if (kept.Length < room)
            kept = new uint[room + room / 4];
        placing.Run(figures.Count);
        sifting.Run(count);
        Send(Display.Current!);
    }

    /// <summary>The kept corners of a part, as a range of the buffer; null if the part was not added.</summary>
    public static (uint Buffer, int Start, int Count)? Find(MeshRenderer renderer, Range part, ShaderPass pass) =>
        numbers.TryGetValue((renderer, part, pass.DrawsBacks), out var number)
            ? (buffer.Id, parts[number].Start, parts[number].Count)
            : null;

    static void Send(Display display)
    {
        var gl = display.Gl;
        if (buffer.Display != display)
            buffer = (display, gl.GenBuffer(), 0);
        gl.BindVertexArray(0);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer.Id);
        if (buffer.Size < kept.Length)
        {
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(kept.Length * sizeof(uint)), null,
                BufferUsageARB.DynamicDraw);
            buffer.Size = kept.Length;
        }
        // The results of the jobs are moved together, so that each part is drawn at once.
        var end = 0;
        for (var i = 0; i < parts.Count; i++)
        {
            var start = end;
            foreach (ref var job in jobs.AsSpan(parts[i].First..parts[i].End))
            {
                kept.AsSpan(job.Start, job.Count).CopyTo(kept.AsSpan(end));
                end += job.Count;
            }
            parts[i] = parts[i] with { Start = start, Count = end - start };
        }
        gl.BufferSubData<uint>(BufferTargetARB.ElementArrayBuffer, 0, kept.AsSpan(..end));
    }

    static void Place(MeshRenderer renderer)
    {
        var positions = renderer.Posing!.Positions;
        var seen = renderer.Posing.Seen;
        var matrix = renderer.World * toClip;
        for (var i = 0; i < positions.Length; i++)
            seen[i] = ToPixels(positions[i], matrix);
    }

    static void Sift(ref Job job)
    {
        var (renderer, facing, play) = job.View;
        var mesh = renderer.Mesh!;
        var seen = renderer.Posing?.Seen;
        var matrix = renderer.World * toClip;
        var corners = mesh.Indices.AsSpan(job.From..job.To);
        var result = kept.AsSpan(job.Start, corners.Length);
        var edge = half + new Vector2(1 + play);
        var found = 0;
        var center = half - Vector2.Truncate(half) + new Vector2(0.5f);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            Vector2 a = See(corners[i]), b = See(corners[i + 1]), c = See(corners[i + 2]);
            var ab = b - a;
            var ac = c - a;
            if ((ab.X * ac.Y - ab.Y * ac.X) * facing < 0)
                continue;
            Vector2 min = Vector2.Min(Vector2.Min(a, b), c), max = Vector2.Max(Vector2.Max(a, b), c);
            if (min.X > edge.X || min.Y > edge.Y || max.X < -edge.X || max.Y < -edge.Y)
                continue;
            if (play == 0)
            {
                // Shifted like this, the centres of pixels lie on whole numbers.
                var first = min + center - new Vector2(Grid);
                var last = max + center + new Vector2(Grid);
                var next = new Vector2(MathF.Ceiling(first.X), MathF.Ceiling(first.Y));
                if (next.X > last.X || next.Y > last.Y)
                    continue;
                if (!isMultisampled && MissesCentres(a + center, ab, ac, next, last))
                    continue;
            }
            result[found] = corners[i];
            result[found + 1] = corners[i + 1];
            result[found + 2] = corners[i + 2];
            found += 3;
        }
        job.Count = found;

        Vector2 See(uint corner) => seen is null ? ToPixels(mesh.Points[corner].Position, matrix) : seen[corner];
    }

    /// <summary>Whether a small triangle lies between the centres of the few pixels around it, as many do.</summary>
    /// <param name="a">A corner, measured so that the centres of pixels lie on whole numbers.</param>
    /// <param name="ab">The way from there to the next corner, and <paramref name="ac"/> to the last.</param>
    /// <param name="first">The lowest centre within the triangle's bounds, whose upper end is <paramref name="last"/>.</param>
    static bool MissesCentres(Vector2 a, Vector2 ab, Vector2 ac, Vector2 first, Vector2 last)
    {
        const int most = 2;
        // Written so that it also holds where a corner is behind the eye.
        if (!(last.X - first.X < most && last.Y - first.Y < most))
            return false;
        if (Cross(ab, ac) < 0)
            (ab, ac) = (ac, ab);
        var area = Cross(ab, ac);
        // The driver's corners may lie beside these: that changes areas by as much, times the length of the sides.
        var error = Grid * 2 * (MathF.Abs(ab.X) + MathF.Abs(ab.Y) + MathF.Abs(ac.X) + MathF.Abs(ac.Y));
        for (var y = first.Y; y <= last.Y; y++)
            for (var x = first.X; x <= last.X; x++)
            {
                var center = new Vector2(x, y) - a;
                var besideB = Cross(ab, center);
                var besideC = Cross(center, ac);
                if (besideB >= -error && besideC >= -error && area - besideB - besideC >= -error)
                    return false;
            }
        return true;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector2 ToPixels(Vector3 position, in Matrix4x4 matrix)
    {
        var clip = Vector4.Transform(position, matrix);
        return clip.W > 1e-4f ? new Vector2(clip.X, clip.Y) / clip.W * half : new Vector2(Behind);
    }
}
