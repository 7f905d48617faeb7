using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// Leaves out the triangles of figures that colour nothing in one view: those that look away, lie beside the picture, or slip
/// between its pixels. Without a graphics card the driver places triangles one after the other in the game's thread;
/// this finds out on all cores which ones are worth it.
/// </summary>
static unsafe class TriangleCulling
{
    /// <summary>The driver places corners on a grid finer than a pixel.</summary>
    const float Grid = 1 / 128f;

    /// <summary>Stands for a corner behind the eye; every comparison with it is false, which keeps its triangles.</summary>
    const float Behind = float.NaN;

    /// <param name="Facing">1 for triangles that face the view, -1 for those that look away, 0 for both.</param>
    /// <param name="IsExact">Whether the shader draws the corners where they are, and not around the figure.</param>
    record struct Job(MeshRenderer Renderer, Range Part, int Facing, bool IsExact, int Start)
    {
        public int Count;
    }

    static Job[] jobs = new Job[64];
    static readonly List<MeshRenderer> figures = [];
    static readonly Dictionary<(MeshRenderer, Range, bool), int> numbers = [];
    static readonly SharedWork placing = new(static i => Place(figures[i]));
    static readonly SharedWork sifting = new(static i => Sift(ref jobs[i]));
    static uint[] kept = new uint[1 << 16];
    static int count, room;
    static Matrix4x4 toClip;
    static Vector2 half;
    static (Display? Display, uint Id, int Size) buffer;

    public static bool IsWorthwhile => Display.Current is { IsSoftware: true };

    /// <summary>Starts a view with nothing in it.</summary>
    public static void Begin(in Matrix4x4 view, int width, int height)
    {
        (toClip, half) = (view, new Vector2(width, height) / 2);
        (count, room) = (0, 0);
        figures.Clear();
        numbers.Clear();
    }

    /// <summary>Has a part looked through, if it belongs to a figure.</summary>
    public static void Add(MeshRenderer renderer, Range part, Material material, ShaderPass pass)
    {
        if (renderer.Posing is null || !numbers.TryAdd((renderer, part, pass.DrawsBacks), count))
            return;
        if (!figures.Contains(renderer))
            figures.Add(renderer);
        if (count == jobs.Length)
            Array.Resize(ref jobs, count * 2);
        var facing = pass.DrawsBacks ? -1 : pass.DrawsAll || material.IsDoubleSided ? 0 : 1;
        // A mirrored thing shows its triangles from the other side.
        jobs[count++] = new(renderer, part, renderer.World.GetDeterminant() < 0 ? -facing : facing, !pass.DrawsBacks, room);
        room += part.GetOffsetAndLength(renderer.Mesh!.Indices.Length).Length;
    }

    /// <summary>Looks through all that was added.</summary>
    public static void Run()
    {
        if (count == 0)
            return;
        if (kept.Length < room)
            kept = new uint[room * 2];
        placing.Run(figures.Count);
        sifting.Run(count);
        Send(Display.Current!);
    }

    /// <summary>What is left of a part, as a run of the buffer; none where it was not looked through.</summary>
    public static (uint Buffer, int Start, int Count)? Find(MeshRenderer renderer, Range part, ShaderPass pass) =>
        numbers.TryGetValue((renderer, part, pass.DrawsBacks), out var number)
            ? (buffer.Id, jobs[number].Start, jobs[number].Count)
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
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(kept.Length * sizeof(uint)), null, BufferUsageARB.DynamicDraw);
            buffer.Size = kept.Length;
        }
        for (var i = 0; i < count; i++)
            if (jobs[i].Count > 0)
                gl.BufferSubData<uint>(BufferTargetARB.ElementArrayBuffer, jobs[i].Start * sizeof(uint), kept.AsSpan(jobs[i].Start, jobs[i].Count));
    }

    static void Place(MeshRenderer renderer)
    {
        var places = renderer.Posing!.Places;
        var seen = renderer.Posing.Seen;
        var matrix = renderer.World * toClip;
        for (var i = 0; i < places.Length; i++)
        {
            var clip = Vector4.Transform(places[i], matrix);
            seen[i] = clip.W > 1e-4f ? new Vector2(clip.X, clip.Y) / clip.W * half : new Vector2(Behind);
        }
    }

    static void Sift(ref Job job)
    {
        var seen = job.Renderer.Posing!.Seen;
        var corners = job.Renderer.Mesh!.Indices.AsSpan(job.Part);
        var result = kept.AsSpan(job.Start, corners.Length);
        var (facing, edge, found) = (job.Facing, half + new Vector2(job.IsExact ? 1 : 16), 0);
        var center = half - Vector2.Truncate(half) + new Vector2(0.5f);
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            Vector2 a = seen[corners[i]], b = seen[corners[i + 1]], c = seen[corners[i + 2]];
            var (ab, ac) = (b - a, c - a);
            if ((ab.X * ac.Y - ab.Y * ac.X) * facing < 0)
                continue;
            Vector2 min = Vector2.Min(Vector2.Min(a, b), c), max = Vector2.Max(Vector2.Max(a, b), c);
            if (min.X > edge.X || min.Y > edge.Y || max.X < -edge.X || max.Y < -edge.Y)
                continue;
            if (job.IsExact)
            {
                // The centres of pixels lie on whole numbers now.
                var (first, last) = (min + center - new Vector2(Grid), max + center + new Vector2(Grid));
                if (MathF.Ceiling(first.X) > last.X || MathF.Ceiling(first.Y) > last.Y)
                    continue;
            }
            (result[found], result[found + 1], result[found + 2]) = (corners[i], corners[i + 1], corners[i + 2]);
            found += 3;
        }
        job.Count = found;
    }
}
