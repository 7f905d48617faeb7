namespace Nerith.Engine;

/// <summary>
/// Moves the vertices of a mesh with its bones and morph shapes. The processor does this once a frame for all passes
/// that draw the figure: its shadow, its outline, its colours. A figure that stands still costs nothing.
/// </summary>
sealed unsafe class Posing(MeshRenderer renderer) : IDisposable
{
    const int Share = 1024;
    static readonly List<Posing> due = [];
    static readonly List<(Posing Posing, int Start)> shares = [];
    static readonly SharedWork bending = new(static i => shares[i].Posing.Write(shares[i].Start));

    readonly Mesh mesh = renderer.Mesh!;
    readonly Matrix4x4[] bones = new Matrix4x4[renderer.Bones.Count];
    readonly float[] shown = new float[renderer.Mesh!.Morphs.Count];
    MeshPoint[] shape = renderer.Mesh!.Points;
    MeshPoint* target;
    int version = -1;

    public VertexArray? Array { get; private set; }

    public Bounds Bounds { get; private set; }

    /// <summary>The present places of the vertices.</summary>
    public Vector3[] Positions { get; } = new Vector3[renderer.Mesh!.Points.Length];

    /// <summary>The places of the vertices in a view, in pixels from its centre.</summary>
    public Vector2[] Seen => field ??= new Vector2[mesh.Points.Length];

    /// <summary>Poses everything that has moved since it was last drawn.</summary>
    public static void PoseAll(IReadOnlyList<MeshRenderer> renderers)
    {
        due.Clear();
        shares.Clear();
        for (var i = 0; i < renderers.Count; i++)
            if (renderers[i].Posing is { } posing && posing.HasMoved())
                due.Add(posing);
        if (due.Count == 0)
            return;
        foreach (var posing in due)
        {
            posing.target = posing.Array!.BeginWriting();
            for (var start = 0; start < posing.mesh.Points.Length; start += Share)
                shares.Add((posing, start));
        }
        bending.Run(shares.Count);
        foreach (var posing in due)
            posing.Array!.EndWriting();
    }

    public void Dispose() => Array?.Dispose();

    bool HasMoved()
    {
        var now = 0;
        foreach (var bone in renderer.Bones)
            now += bone.Transform.Version;
        if (bones.Length == 0)
            Bounds = mesh.Bounds.Transform(renderer.Transform.World);
        var isReshaped = !renderer.Morphs.AsSpan().SequenceEqual(shown);
        if (Array is { IsAlive: true } && now == version && !isReshaped)
            return false;
        var isNew = Array is not { IsAlive: true };
        if (isNew)
            Array = new VertexArray(mesh, mesh.Array);
        version = now;
        if (isReshaped)
            Reshape();
        var isBent = bones.Length > 0 && FetchBones();
        return isNew || isReshaped || isBent;
    }

    /// <summary>Reads the bones; false when none has moved, as under an animator whose time is stopped.</summary>
    bool FetchBones()
    {
        var isBent = false;
        var toBone = mesh.Skin!.ToBone;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        for (var i = 0; i < bones.Length; i++)
        {
            var world = renderer.Bones[i].Transform.World;
            var bone = toBone[i] * world;
            isBent |= bone != bones[i];
            bones[i] = bone;
            min = Vector3.Min(min, world.Translation);
            max = Vector3.Max(max, world.Translation);
        }
        Bounds = new Bounds(min, max).Grow(mesh.Skin.Reach);
        return isBent;
    }

    void Reshape()
    {
        renderer.Morphs.CopyTo(shown, 0);
        if (shape == mesh.Points)
            shape = new MeshPoint[mesh.Points.Length];
        mesh.Points.CopyTo(shape, 0);
        for (var i = 0; i < shown.Length; i++)
        {
            if (shown[i] == 0)
                continue;
            var morph = mesh.Morphs[i];
            var vertices = morph.Vertices.AsSpan();
            var moves = morph.Moves.AsSpan();
            var turns = morph.Turns.AsSpan();
            for (var k = 0; k < vertices.Length; k++)
            {
                ref var point = ref shape[vertices[k]];
                point.Position += moves[k] * shown[i];
                point.Normal += turns[k] * shown[i];
            }
        }
    }

    void Write(int start)
    {
        var end = Math.Min(start + Share, shape.Length);
        if (bones.Length == 0)
        {
            shape.AsSpan(start..end).CopyTo(new Span<MeshPoint>(target + start, end - start));
            for (var i = start; i < end; i++)
                Positions[i] = shape[i].Position;
            return;
        }
        var weights = mesh.Skin!.Weights;
        for (var i = start; i < end; i++)
        {
            ref readonly var weight = ref weights[i];
            var matrix = bones[weight.A];
            if (weight.Shares.X < 1)
            {
                matrix *= weight.Shares.X;
                matrix += bones[weight.B] * weight.Shares.Y;
                if (weight.Shares.Z > 0)
                    matrix += bones[weight.C] * weight.Shares.Z + bones[weight.D] * weight.Shares.W;
            }
            ref readonly var point = ref shape[i];
            var position = Positions[i] = Vector3.Transform(point.Position, matrix);
            target[i] = new(position, Vector3.TransformNormal(point.Normal, matrix),
                Vector3.TransformNormal(point.Hull, matrix));
        }
    }
}
