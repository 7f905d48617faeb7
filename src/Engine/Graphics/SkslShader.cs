using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A program in Skia's shading language from the theme's folder of shaders. Two names are given: "content" is the
/// graphic's own drawing, "size" the element's size; positions count from its upper left corner. All its other numbers
/// are "float4", its textures "shader".
/// </summary>
sealed class SkslShader : GraphicShader
{
    readonly SKRuntimeEffect effect;

    SkslShader(string name, string code) : base(name) =>
        effect = SKRuntimeEffect.CreateShader("uniform shader content; uniform float2 size; " + code, out var errors)
            ?? throw new InvalidDataException($"The shader \"{name}\" is wrong: {errors}");

    public static SkslShader Read(string name)
    {
        var path = ContentFolder.At($"Theme/Shaders/{name}.sksl");
        if (!File.Exists(path))
            throw new FileNotFoundException($"There is no shader \"{name}\" for graphics: {path} is missing.");
        return new SkslShader(name, File.ReadAllText(path));
    }

    protected internal override void Draw(SKCanvas canvas, SKPicture content, SKRect area, GraphicMaterial material)
    {
        using var paint = new SKPaint { Shader = Make(content, area, material) };
        canvas.DrawRect(content.CullRect, paint);
    }

    SKShader Make(SKPicture content, SKRect area, GraphicMaterial material)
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
            var value = material.Get(name);
            if (name != "size")
                uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
        }
        foreach (var name in effect.Children)
            children[name] = name == "content"
                ? content.ToShader(SKShaderTileMode.Decal, SKShaderTileMode.Decal, SKFilterMode.Linear, toBounds, bounds)
                : Unit(material.GetTexture(name));
        return effect.ToShader(uniforms, children, toCorner);
    }

    /// <summary>A shader that reads a texture with positions from 0 to 1.</summary>
    static SKShader Unit(Texture? texture) => texture is null
        ? SKShader.CreateColor(SKColors.White)
        : SKShader.CreateImage(texture.Image, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Brushes.Smooth,
            SKMatrix.CreateScale(1f / texture.Width, 1f / texture.Height));
}
