namespace Nerith.Engine;

/// <summary>
/// The picture on which a base camera and its stack work: colours and depth, and where the result goes. Joining the samples
/// of its pixels and its last pass are put off until somebody looks, so that they happen once, or on the way out.
/// </summary>
sealed class CameraPicture
{
    static readonly ShaderName smooths = "_Smooths";
    static Material? smooth, copy;

    RenderTexture color = null!, depth = null!;
    (RenderTexture Color, RenderTexture Depth)? samples;
    RenderTexture? output;
    Material? finish;
    bool ownsColor, ownsDepth, isInSamples;

    public int Width => color.Width;

    public int Height => color.Height;

    public RenderTexture Color
    {
        get
        {
            Settle();
            return color;
        }
    }

    public RenderTexture Depth
    {
        get
        {
            Settle();
            return depth;
        }
    }

    /// <summary>Whether the result has gone to the camera's target, and the rest is drawn there.</summary>
    public bool IsOut { get; private set; }

    /// <param name="target">None is the display.</param>
    public void Begin(Camera camera, RenderTexture? target)
    {
        var (width, height) = (camera.PixelWidth, camera.PixelHeight);
        ownsColor = camera.ColorBuffer is null;
        ownsDepth = camera.DepthBuffer is null;
        IsOut = false;
        output = target;
        finish = null;
        color = camera.ColorBuffer ?? Gpu.Temporary(width, height);
        depth = camera.DepthBuffer ?? Gpu.Temporary(width, height, PixelKind.Depth);
        samples = RenderQuality.IsMultisampled && color.Kind == PixelKind.Color
            ? (Gpu.Temporary(Width, Height, PixelKind.ColorSamples), Gpu.Temporary(Width, Height, PixelKind.DepthSamples))
            : null;
        // What a camera clears need not be carried over.
        isInSamples = samples is not null && camera.Clear is (ClearMode.Sky or ClearMode.Color);
    }

    public void End()
    {
        output?.Renew();
        if (ownsColor)
            Gpu.Return(color);
        if (ownsDepth)
            Gpu.Return(depth);
        if (samples is not { } borrowed)
            return;
        Gpu.Return(borrowed.Color);
        Gpu.Return(borrowed.Depth);
    }

    /// <summary>What is drawn next are things, whose edges shall be smooth.</summary>
    public void TakeThings()
    {
        if (samples is not { } target)
        {
            SetTarget(null);
            return;
        }
        if (!isInSamples)
            Gpu.Pass(Color, target.Color, copy ??= new Material("Copy"), 0);
        isInSamples = true;
        Gpu.SetTarget(target.Color, target.Depth);
    }

    /// <summary>Has a material of the shader "Finish" go over the picture. It must stay as it is until the picture is settled.</summary>
    public void Finish(Material material)
    {
        Settle();
        finish = material;
    }

    /// <summary>Hands the result over.</summary>
    public void Put()
    {
        JoinSamples();
        var isRough = RenderQuality.SmoothsEdges && samples is null;
        if (isRough)
            finish ??= smooth ??= new Material("Smooth");
        // Whoever lent the picture goes on to read it; and smoothing costs less before the picture is stretched.
        if (!ownsColor || isRough && Width < (output?.Width ?? Display.Current!.Width))
            Settle(isRough);
        finish?.Set(smooths, isRough ? 1 : 0);
        if (finish is null)
            Gpu.Copy(color, output);
        else if (!CpuFinish.Suits(color, finish))
            Gpu.Pass(color, output, finish, 0);
        else if (output is { Kind: PixelKind.Color } && (output.Width, output.Height) == (Width, Height))
        {
            CpuFinish.Run(color, output, finish);
            Gpu.SetTarget(output);
        }
        else
        {
            var result = Gpu.Temporary(Width, Height);
            CpuFinish.Run(color, result, finish);
            Gpu.Copy(result, output);
            Gpu.Return(result);
        }
        // The last pass stays due for whoever still reads the picture.
        IsOut = true;
    }

    public void SetTarget(RenderTexture? target)
    {
        if (target is not null || IsOut)
            Gpu.SetTarget(target ?? output);
        else
            Gpu.SetTarget(Color, Depth);
    }

    public void Copy(Texture? source, RenderTexture? target)
    {
        if (source is null or RenderTexture { IsDepth: false } && (target is not null || IsOut))
            Gpu.Copy(source as RenderTexture ?? Color, target ?? output);
        else if (source is not null)
            Pass(source, target, copy ??= new Material("Copy"), 0);
    }

    public void Pass(Texture? source, RenderTexture? target, Material material, int pass)
    {
        if (source is null && target is null && !IsOut)
        {
            // A picture cannot be read while it is drawn: the result becomes the camera's new picture.
            var result = Gpu.Temporary(Width, Height, color.Kind);
            Pass(Color, result, material, pass);
            Replace(result);
            return;
        }
        if (target is not null || IsOut)
            Gpu.Pass(source ?? Color, target ?? output, material, pass);
        else
            Gpu.Pass(source!, Color, material, pass);
    }

    /// <summary>Goes on with another picture, which it owns from now on.</summary>
    public void Replace(RenderTexture result)
    {
        if (ownsColor)
        {
            Gpu.Return(color);
            color = result;
        }
        else
        {
            Gpu.Copy(result, color);
            Gpu.Return(result);
        }
        SetTarget(null);
    }

    /// <summary>Does what was put off.</summary>
    public void Settle(bool smoothsEdges = false)
    {
        JoinSamples();
        if (finish is not { } material)
            return;
        finish = null;
        material.Set(smooths, smoothsEdges ? 1 : 0);
        var result = Gpu.Temporary(Width, Height, color.Kind);
        if (CpuFinish.Suits(color, material))
            CpuFinish.Run(color, result, material);
        else
            Gpu.Pass(color, result, material, 0);
        Replace(result);
    }

    void JoinSamples()
    {
        if (!isInSamples || samples is not { } drawn)
            return;
        isInSamples = false;
        Gpu.Copy(drawn.Color, color);
        if (depth is { Kind: PixelKind.Depth })
            Gpu.Copy(drawn.Depth, depth);
    }
}
