namespace Nerith.UI;

/// <summary>Converts between the window's pixels and the units of the canvases.</summary>
public static class CanvasEx
{
    public const int WIDTH = 1334, HEIGHT = 750;
    public const float BASIS_ASPECT_RATIO = 16f / 9;

    static readonly PerGame<Rect?> safeArea = new(static () => null);

    /// <summary>The part of the window that nothing covers, in pixels. It is the whole window until it is set.</summary>
    public static Rect SafeArea
    {
        get => safeArea.Value ?? new Rect(0, 0, Pixels.X, Pixels.Y);
        set => safeArea.Value = value;
    }

    /// <summary>The number of units in a pixel.</summary>
    public static float Scale => MathF.Max(ScaleWidth, ScaleHeight);

    public static float ScaleWidth => WIDTH / Pixels.X;

    public static float ScaleHeight => HEIGHT / Pixels.Y;

    /// <summary>How much taller than 16:9 the window is; 1 when it isn't.</summary>
    public static float ScaleWidthRatio => MathF.Max(1, BASIS_ASPECT_RATIO / Aspect);

    /// <summary>How much wider than 16:9 the window is; 1 when it isn't.</summary>
    public static float ScaleHeightRatio => MathF.Max(1, Aspect / BASIS_ASPECT_RATIO);

    /// <summary>The size of a canvas in whole units.</summary>
    public static int width => Whole(Pixels.X * Scale);

    public static int height => Whole(Pixels.Y * Scale);

    public static float SafeAreaOffsetLeft => SafeArea.X * Scale;

    public static float SafeAreaOffsetRight => (Pixels.X - SafeArea.Right) * Scale;

    static float Aspect => Pixels.X / Pixels.Y;

    static Vector2 Pixels =>
        Display.Current is { Width: > 0, Height: > 0 } display ? new(display.Width, display.Height) : Canvas.Reference;

    /// <summary>Removes the fraction. The small addition keeps rounding errors from turning 750 into 749.</summary>
    static int Whole(float units) => (int)(units + 0.001f);
}
