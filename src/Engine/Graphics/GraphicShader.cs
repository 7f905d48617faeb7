using System.Text.RegularExpressions;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A program in Skia's shading language from the theme's folder of shaders. It reads the graphic's own drawing as the
/// shader "content" at the place it is given, and the element's "size"; both count from its upper left corner.
/// All its other numbers are "float4", its textures "shader". A line "#switch _Name" declares a whole number that is compiled in:
/// without a graphics card, all branches of a program are run.
/// </summary>
public sealed partial class GraphicShader
{
    static readonly Dictionary<string, GraphicShader> known = [];
    static readonly Dictionary<string, Vector4> nothing = [];

    readonly Dictionary<string, SKRuntimeEffect> variants = [];
    readonly string[] switches;
    readonly string code;

    GraphicShader(string name, string text)
    {
        Name = name;
        switches = [.. Switch().Matches(text).Select(static found => found.Groups[1].Value)];
        code = Switch().Replace(text, "");
        Variant(nothing);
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
        var effect = Variant(numbers);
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

    SKRuntimeEffect Variant(IReadOnlyDictionary<string, Vector4> numbers)
    {
        var constants = string.Concat(switches.Select(name => $"const int {name} = {(int)numbers.GetValueOrDefault(name).X}; "));
        return variants.TryGetValue(constants, out var effect) ? effect : variants[constants] =
            SKRuntimeEffect.CreateShader($"uniform shader content; uniform float2 size; {constants}{code}", out var errors)
                ?? throw new InvalidDataException($"The shader \"{Name}\" is wrong: {errors}");
    }

    [GeneratedRegex(@"^#switch (\w+)$", RegexOptions.Multiline)]
    private static partial Regex Switch();

    /// <summary>A texture that is read from 0 to 1.</summary>
    static SKShader Unit(Texture? texture) => texture is null
        ? SKShader.CreateColor(SKColors.White)
        : SKShader.CreateImage(texture.Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brushes.Smooth,
            SKMatrix.CreateScale(1f / texture.Width, 1f / texture.Height));
}
