namespace Nerith.Engine;

/// <summary>The picture on which a base camera and its stack work: colours and depth, and where the result goes.</summary>
sealed class CameraPicture
{
    static Material? smooth, copy;
    bool ownsColor, ownsDepth;

    public RenderTexture Color { get; private set; } = null!;

    public RenderTexture Depth { get; private set; } = null!;

    /// <summary>Whether the result has gone to the camera's target, and the rest is drawn there.</summary>
    public bool IsOut { get; private set; }

    RenderTexture? output;

    public void Begin(Camera camera)
    {
        var (width, height) = (camera.PixelWidth, camera.PixelHeight);
        (ownsColor, ownsDepth, IsOut, output) = (camera.ColorBuffer is null, camera.DepthBuffer is null, false, camera.Target);
        Color = camera.ColorBuffer ?? Gpu.Temporary(width, height);
        Depth = camera.DepthBuffer ?? Gpu.Temporary(width, height, PixelKind.Depth);
    }

    public void End()
    {
        if (ownsColor)
            Gpu.Return(Color);
        if (ownsDepth)
            Gpu.Return(Depth);
    }

    /// <summary>Hands the result over.</summary>
    public void Put()
    {
        smooth ??= new Material("Smooth");
        // Whoever lent the picture goes on to read it, and gets it smooth too.
        if (RenderQuality.SmoothsEdges && !ownsColor)
            Pass(null, null, smooth, 0);
        if (RenderQuality.SmoothsEdges && ownsColor)
            Gpu.Pass(Color, output, smooth, 0);
        else
            Gpu.Copy(Color, output);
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
            var result = Gpu.Temporary(Color.Width, Color.Height, Color.Kind);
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
            Gpu.Return(Color);
            Color = result;
        }
        else
        {
            Gpu.Copy(result, Color);
            Gpu.Return(result);
        }
        SetTarget(null);
    }
}
