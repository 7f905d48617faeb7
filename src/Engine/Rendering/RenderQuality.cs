namespace Nerith.Engine;

/// <summary>The quality of the 3D picture. A level from 0 to 3 sets all values; each may be changed afterwards.</summary>
public static class RenderQuality
{
    static readonly (bool Smooths, int Samples, int Cascades)[] levels =
        [(false, 4, 1), (true, 4, 2), (true, 4, 2), (true, 8, 2)];

    static RenderQuality() => Reset();

    public static int Level
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, levels.Length - 1);
            (SmoothsEdges, Samples, ShadowCascades) = levels[field];
        }
    }

    /// <summary>The share of the window's pixels, along each side, that cameras draw.</summary>
    public static float Scale { get; set; }

    /// <summary>
    /// The largest share that is drawn, so that a slow machine keeps up. It is 1 in a game that does not run in real time.
    /// </summary>
    public static float Affordable { get; internal set; } = 1;

    /// <summary>
    /// The share that is used now. Only the lowest level may draw fewer pixels than the size for which the interface
    /// was designed, unless the machine is too slow.
    /// </summary>
    internal static float UsedScale =>
        IsFinest ? 1 : Math.Min(Level == 0 ? Scale : Math.Max(Scale, 1 / Canvas.PixelsPerUnit), Affordable);

    /// <summary>
    /// Whether speed comes before detail: there is no graphics card, and the player has not asked for high quality.
    /// </summary>
    public static bool PrefersSpeed => !IsFinest && !IsHigh && Display.Current is { IsSoftware: true };

    /// <summary>
    /// Whether the picture may cost what only a graphics card affords: models that load now get rounder forms, and water reflects what
    /// stands at it.
    /// </summary>
    internal static bool IsHigh => Level > 1;

    static bool IsFinest { get; set; }

    /// <summary>
    /// Draws at the highest level and full size until the result is disposed, for single pictures that may take their
    /// time.
    /// </summary>
    public static IDisposable Finest()
    {
        var former = (Level, SmoothsEdges, ShadowCascades, ShadowSize);
        IsFinest = true;
        Level = levels.Length - 1;
        ShadowSize = Math.Max(ShadowSize, 2048);
        return Disposable.Create(() =>
        {
            IsFinest = false;
            Level = former.Level;
            SmoothsEdges = former.SmoothsEdges;
            ShadowCascades = former.ShadowCascades;
            ShadowSize = former.ShadowSize;
        });
    }

    /// <summary>Whether slanted edges are smoothed.</summary>
    public static bool SmoothsEdges { get; set; }

    /// <summary>
    /// Whether edges are smoothed by several samples for each pixel, instead of by a pass over the finished picture.
    /// </summary>
    internal static bool IsMultisampled => SmoothsEdges && !PrefersSpeed;

    /// <summary>The number of samples for each pixel, as far as the machine supports it.</summary>
    internal static int Samples { get; private set; }

    /// <summary>The number of shadow maps, from 0 to 2.</summary>
    public static int ShadowCascades { get; set; }

    /// <summary>Pixels along the edge of a shadow map.</summary>
    public static int ShadowSize { get; set; }

    /// <summary>Metres from the camera up to which things cast shadows.</summary>
    public static float ShadowDistance { get; set; }

    /// <summary>The share of that distance that the nearer of two shadow maps covers.</summary>
    public static float ShadowSplit { get; set; }

    internal static void Reset()
    {
        IsFinest = false;
        Level = 1;
        Scale = 1;
        ShadowSize = 1024;
        ShadowDistance = 40;
        ShadowSplit = 0.3f;
    }
}
