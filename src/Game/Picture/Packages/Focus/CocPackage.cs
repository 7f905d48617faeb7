namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>
/// A step of the lens that blurs by the circle of confusion, the disc to which a point spreads out of focus.
/// </summary>
public abstract class CocPackage : PackageBase
{
    const float WidestShare = 0.05f, WidestPixels = 10;

    private protected static readonly ShaderName maxCoc = "_MaxCoc", cocTex = "_CocTex";

    protected Vector2 PictureSize =>
        EffectManager?.PostCamera is { } camera ? new(camera.PixelWidth, camera.PixelHeight) : Canvas.Reference;

    /// <summary>The radius of the widest circle, as a share of the picture's height.</summary>
    protected float MaxCoC => MathF.Min(WidestShare, WidestPixels / PictureSize.Y);
}

/// <summary>Reads depth, and tells how far each place is out of focus.</summary>
public sealed class CocCalculator : CocPackage
{
    /// <summary>The film is so many metres high behind a picture of so many pixels.</summary>
    const float FilmHeight = 0.024f, FilmPixels = 1080;

    static readonly ShaderName focal = "_Focal", lensCoeff = "_LensCoeff";

    [Authored] public float FocusDistance { get; set; }

    /// <summary>The focal length in millimetres.</summary>
    [Authored] public float FocusWidth { get; set; }

    /// <summary>The f-number.</summary>
    [Authored] public float Aperture { get; set; }

    protected override void SetShaderProperty(CommandList commands)
    {
        var length = FocusWidth / 1000;
        var focus = MathF.Max(FocusDistance, length);
        var film = PictureSize.Y / FilmPixels * FilmHeight;
        commands.Set(focal, focus);
        // A lens focused on itself, or without an aperture, blurs everything.
        commands.Set(lensCoeff, length * length / MathF.Max(2 * (focus - length) * Aperture * film, 1e-9f));
        commands.Set(maxCoc, 1 / MaxCoC);
    }
}

/// <summary>Puts colours and circles into one picture.</summary>
public sealed class CocColorSampling : CocPackage
{
    [Authored] readonly InputRTSelecter inputCocRT = new();

    public RenderTexture? CocTexture => Input(inputCocRT);

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(maxCoc, MaxCoC);
        commands.Set(cocTex, CocTexture);
    }
}

/// <summary>Spreads each colour over its circle.</summary>
public sealed class CocBlur : CocPackage
{
    static readonly ShaderName aspect = "_Aspect";

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(aspect, PictureSize.Y / PictureSize.X);
        commands.Set(maxCoc, MaxCoC);
    }
}

/// <summary>Shows the sharp picture where it is in focus, and the blurred one elsewhere.</summary>
public sealed class CocDof : CocPackage
{
    static readonly ShaderName blurred = "_CocColorTex";

    [Authored] readonly InputRTSelecter inputCocRT = new();
    [Authored] readonly InputRTSelecter inputCocBlurRT = new();

    public RenderTexture? CocTexture => Input(inputCocRT);

    public RenderTexture? CocBlurTexture => Input(inputCocBlurRT);

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(maxCoc, MaxCoC);
        commands.Set(cocTex, CocTexture);
        commands.Set(blurred, CocBlurTexture);
    }
}
