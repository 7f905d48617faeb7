using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A shader for graphics with the values of its parameters. It receives what the graphic draws and returns other
/// colours for it.
/// </summary>
public sealed class GraphicMaterial(GraphicShader shader)
{
    readonly Dictionary<string, Vector4> numbers = [];
    readonly Dictionary<string, Texture?> textures = [];

    public GraphicMaterial(string shader) : this(GraphicShader.Find(shader)) { }

    public GraphicShader Shader { get; } = shader;

    /// <summary>Grows with every change, so that graphics can tell that their drawing is outdated.</summary>
    internal int Version { get; private set; } = 1;

    public void Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public void Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(string name, Vector4 value)
    {
        if (numbers.TryGetValue(name, out var old) && old == value)
            return;
        numbers[name] = value;
        MarkChanged();
    }

    /// <summary>Sets a texture, which the shader reads from 0 to 1 with y down. Null is white.</summary>
    public void Set(string name, Texture? value)
    {
        textures[name] = value;
        MarkChanged();
    }

    public Vector4 Get(string name) => numbers.GetValueOrDefault(name);

    public Texture? GetTexture(string name) => textures.GetValueOrDefault(name);

    internal void Draw(SKCanvas canvas, SKPicture plain, SKRect area)
    {
        if (!plain.CullRect.IsEmpty)
            Shader.Draw(canvas, plain, area, this);
    }

    void MarkChanged()
    {
        Version++;
        InterfaceLayer.MarkChanged();
    }
}
