using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A program in Skia's shading language from the theme's folder of shaders. It reads the graphic's own drawing as the
/// shader "content" at the place it is given, and the element's "size"; both count from its upper left corner.
/// All its other numbers are "float4", its textures "shader".
/// </summary>
public sealed class GraphicShader
{
    static readonly Dictionary<string, GraphicShader> known = [];
    readonly SKRuntimeEffect effect;

    GraphicShader(string name, string code)
    {
        Name = name;
        effect = SKRuntimeEffect.CreateShader("uniform shader content; uniform float2 size; " + code, out var errors)
            ?? throw new InvalidDataException($"The shader \"{name}\" is wrong: {errors}");
    }

    public string Name { get; }

    public static GraphicShader Find(string name)
    {
        if (known.TryGetValue(name, out var shader))
            return shader;
        var path = ContentFolder.At($"Theme/Shaders/{name}.sksl");
        if (!File.Exists(path))
            throw new FileNotFoundException($"There is no shader \"{name}\" for graphics: {path} is missing.");
        return known[name] = new GraphicShader(name, File.ReadAllText(path));
    }

    internal SKShader Make(
        SKPicture content, SKRect area, IReadOnlyDictionary<string, Vector4> numbers, IReadOnlyDictionary<string, Texture?> textures)
    {
        var toCorner = SKMatrix.CreateTranslation(area.Left, area.Top);
        // The picture's tile begins where its bounds do.
        var bounds = content.CullRect;
        var toBounds = SKMatrix.CreateTranslation(bounds.Left - area.Left, bounds.Top - area.Top);
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        using var children = new SKRuntimeEffectChildren(effect);
        uniforms["size"] = new SKSize(area.Width, area.Height);
        foreach (var name in effect.Uniforms)
        {
            var value = numbers.GetValueOrDefault(name);
            if (name != "size")
                uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
        }
        foreach (var name in effect.Children)
            children[name] = name == "content"
                ? content.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, SKFilterMode.Linear, toBounds, bounds)
                : Unit(textures.GetValueOrDefault(name));
        return effect.ToShader(uniforms, children, toCorner);
    }

    /// <summary>A texture that is read from 0 to 1.</summary>
    static SKShader Unit(Texture? texture) => texture is null
        ? SKShader.CreateColor(SKColors.White)
        : SKShader.CreateImage(texture.Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brushes.Smooth,
            SKMatrix.CreateScale(1f / texture.Width, 1f / texture.Height));
}
