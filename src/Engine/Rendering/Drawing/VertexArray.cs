using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>The attributes of a vertex. Shaders call them "_Position" and so on.</summary>
enum VertexPart { Position, Normal, Hull, Uv, VertexColor, LightMapUv }

/// <summary>
/// A mesh in the memory of the graphics card. Figures that move have their own points, which are written in each frame,
/// and share everything else with the mesh at rest.
/// </summary>
sealed unsafe class VertexArray : IDisposable
{
    readonly Display display = Display.Current!;
    readonly GL gl = Display.Current!.Gl;
    readonly uint id, points, paint, indices, lightMapUvs;
    readonly bool ownsRest;
    readonly int count;

    /// <summary>
    /// The points of a mesh at rest, until it is first drawn like that. Figures that move share everything else with it.
    /// </summary>
    MeshPoint[]? still;

    public VertexArray(Mesh mesh) : this(mesh, mesh.Points, 0, 0)
    {
    }

    /// <summary>Makes an array for a figure that moves.</summary>
    public VertexArray(Mesh mesh, VertexArray atRest) : this(mesh, null, atRest.paint, atRest.indices)
    {
    }

    VertexArray(Mesh mesh, MeshPoint[]? still, uint paint, uint indices)
    {
        count = mesh.Points.Length;
        this.still = still;
        ownsRest = paint == 0;
        id = gl.GenVertexArray();
        gl.BindVertexArray(id);

        points = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, points);
        Attribute(VertexPart.Position, 3, VertexAttribPointerType.Float, sizeof(MeshPoint), 0);
        Attribute(VertexPart.Normal, 3, VertexAttribPointerType.Float, sizeof(MeshPoint), 12);
        Attribute(VertexPart.Hull, 3, VertexAttribPointerType.Float, sizeof(MeshPoint), 24);

        this.paint = ownsRest ? gl.GenBuffer() : paint;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, this.paint);
        if (ownsRest)
            gl.BufferData<MeshPaint>(BufferTargetARB.ArrayBuffer, mesh.Paint, BufferUsageARB.StaticDraw);
        Attribute(VertexPart.Uv, 2, VertexAttribPointerType.Float, sizeof(MeshPaint), 0);
        Attribute(VertexPart.VertexColor, 4, VertexAttribPointerType.UnsignedByte, sizeof(MeshPaint), 8);

        if (ownsRest && mesh.LightMapUvs is { } uvs)
        {
            lightMapUvs = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, lightMapUvs);
            gl.BufferData<Vector2>(BufferTargetARB.ArrayBuffer, uvs, BufferUsageARB.StaticDraw);
            Attribute(VertexPart.LightMapUv, 2, VertexAttribPointerType.Float, sizeof(Vector2), 0);
        }

        this.indices = ownsRest ? gl.GenBuffer() : indices;
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, this.indices);
        if (ownsRest)
            gl.BufferData<uint>(BufferTargetARB.ElementArrayBuffer, mesh.Indices, BufferUsageARB.StaticDraw);
    }

    public bool IsAlive => display == Display.Current;

    /// <summary>Maps the memory for all points, which must be filled before <see cref="EndWriting"/>.</summary>
    public MeshPoint* BeginWriting()
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, points);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * sizeof(MeshPoint)), null, BufferUsageARB.StreamDraw);
        return (MeshPoint*)gl.MapBuffer(BufferTargetARB.ArrayBuffer, BufferAccessARB.WriteOnly);
    }

    public void EndWriting()
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, points);
        gl.UnmapBuffer(BufferTargetARB.ArrayBuffer);
    }

    public void Draw(Range part, int indexCount)
    {
        var (start, length) = part.GetOffsetAndLength(indexCount);
        Bind();
        gl.DrawElements(PrimitiveType.Triangles, (uint)length, DrawElementsType.UnsignedInt, (void*)(start * sizeof(uint)));
    }

    /// <summary>Draws the corners that another buffer lists.</summary>
    public void Draw(uint buffer, int start, int length)
    {
        Bind();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);
        gl.DrawElements(PrimitiveType.Triangles, (uint)length, DrawElementsType.UnsignedInt, (void*)(start * sizeof(uint)));
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
    }

    /// <summary>
    /// Releases the memory on the graphics card in the next frame, once nothing refers to this object any more.
    /// </summary>
    ~VertexArray() => MainThread.Post(Dispose);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        if (!IsAlive)
            return;
        gl.DeleteVertexArray(id);
        gl.DeleteBuffer(points);
        if (!ownsRest)
            return;
        gl.DeleteBuffer(paint);
        gl.DeleteBuffer(lightMapUvs);
        gl.DeleteBuffer(indices);
    }

    void Bind()
    {
        gl.BindVertexArray(id);
        if (still is null)
            return;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, points);
        gl.BufferData<MeshPoint>(BufferTargetARB.ArrayBuffer, still, BufferUsageARB.StaticDraw);
        still = null;
    }

    void Attribute(VertexPart part, int size, VertexAttribPointerType type, int stride, int offset)
    {
        gl.EnableVertexAttribArray((uint)part);
        gl.VertexAttribPointer((uint)part, size, type, type == VertexAttribPointerType.UnsignedByte, (uint)stride,
            (void*)offset);
    }
}
