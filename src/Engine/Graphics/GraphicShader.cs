using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The program by which a <see cref="GraphicMaterial"/> changes what a graphic draws. Most lie in the theme's folder of
/// shaders; these run slowly on a processor, so that effects over the whole picture should draw in their own way.
/// </summary>
public abstract class GraphicShader(string name)
{
    static readonly Dictionary<string, GraphicShader> known = [];

    public string Name { get; } = name;

    public static GraphicShader Find(string name) =>
        known.TryGetValue(name, out var shader) ? shader : known[name] = SkslShader.Read(name);

    /// <param name="content">What the graphic draws by itself.</param>
    /// <param name="area">The element's rectangle, as <see cref="Graphic.Draw"/> gets it.</param>
    protected internal abstract void Draw(SKCanvas canvas, SKPicture content, SKRect area, GraphicMaterial material);
}
