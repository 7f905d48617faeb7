namespace Nerith.Engine;

/// <summary>
/// The picture on which a base camera and its stack work: colour, depth, and the target of the result. Multisampled
/// pixels are resolved, and the last pass is run, only when somebody reads the picture. So both happen once at most.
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

    /// <summary>Whether the result has been written to the camera's target. Everything else is drawn there.</summary>
    public bool IsOut { get; private set; }

    /// <param name="target">Null is the display.</param>
    public void Begin(Camera camera, RenderTexture? target)
    {
        var width = camera.PixelWidth;
        var height = camera.PixelHeight;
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
        // If the camera clears the picture, nothing has to be copied into the samples.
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

    /// <summary>Prepares for drawing objects, whose edges are to be smooth.</summary>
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

    /// <summary>
    /// Sets a material of the shader "Finish" for the last pass. It must not change until the picture is settled.
    /// </summary>
    public void Finish(Material material)
    {
        Settle();
        finish = material;
    }

    /// <summary>Writes the result to the target.</summary>
    public void Put()
    {
        JoinSamples();
        var isRough = RenderQuality.SmoothsEdges && samples is null;
        if (isRough && finish is null)
        {
            smooth ??= new Material("Smooth");
            finish = smooth;
        }
        // A borrowed picture is read by others afterwards. Smoothing is also cheaper before the picture is stretched.
        if (!ownsColor || isRough && Width < (output?.Width ?? Display.Current!.Width))
            Settle(isRough);
        finish?.Set(smooths, isRough ? 1 : 0);
        if (finish is null)
            Gpu.Copy(color, output);
        else if (!CpuFinish.CanRun(color, finish))
            Gpu.Pass(color, output, finish, 0);
        else if (output is { Kind: PixelKind.Color } && (output.Width, output.Height) == (Width, Height))
        {
            CpuFinish.Run(color, output, finish);
            Gpu.SetTarget(output);
        }
        else
        {
            // In place: another picture would take as much memory again.
            CpuFinish.Run(color, color, finish);
            finish = null;
            Gpu.Copy(color, output);
        }
        // Elsewhere the last pass is still pending for those who read the picture later.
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
            // A picture cannot be read while it is drawn into, so the result becomes the camera's new picture.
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

    /// <summary>Continues with another picture, which this object owns from now on.</summary>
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

    /// <summary>Runs the delayed steps.</summary>
    public void Settle(bool smoothsEdges = false)
    {
        JoinSamples();
        if (finish is not { } material)
            return;
        finish = null;
        material.Set(smooths, smoothsEdges ? 1 : 0);
        var result = Gpu.Temporary(Width, Height, color.Kind);
        if (CpuFinish.CanRun(color, material))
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
