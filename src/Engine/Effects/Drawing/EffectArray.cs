using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>The memory on the graphics card for the triangles of one effect at a time.</summary>
sealed unsafe class EffectArray
{
    /// <summary>
    /// The members of an <see cref="EffectCorner"/> in their order. The core is passed as the normal, the rest as the
    /// hull and the place in a light map.
    /// </summary>
    static readonly (VertexPart Part, int Read, int Floats)[] layout =
    [
        (VertexPart.Position, 3, 3), (VertexPart.Uv, 2, 2),
        (VertexPart.VertexColor, 4, 4), (VertexPart.Normal, 3, 4), (VertexPart.Hull, 3, 3), (VertexPart.LightMapUv, 1, 1)
    ];

    readonly Display display = Display.Current!;
    readonly GL gl = Display.Current!.Gl;
    readonly uint id, corners, indices;

    public EffectArray()
    {
        id = gl.GenVertexArray();
        corners = gl.GenBuffer();
        indices = gl.GenBuffer();
        Bind();
        var offset = 0;
        foreach (var (part, read, floats) in layout)
        {
            gl.EnableVertexAttribArray((uint)part);
            gl.VertexAttribPointer((uint)part, read, VertexAttribPointerType.Float, false, (uint)sizeof(EffectCorner),
                (void*)offset);
            offset += floats * sizeof(float);
        }
    }

    public bool IsAlive => display == Display.Current;

    public void Draw(EffectMesh mesh)
    {
        Bind();
        gl.BufferData(BufferTargetARB.ArrayBuffer, mesh.Corners, BufferUsageARB.StreamDraw);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, mesh.Indices, BufferUsageARB.StreamDraw);
        gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.Indices.Length, DrawElementsType.UnsignedShort, null);
    }

    void Bind()
    {
        gl.BindVertexArray(id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
    }
}
