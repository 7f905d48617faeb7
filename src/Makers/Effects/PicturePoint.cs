namespace Nerith.Makers.Effects;

/// <summary>A point of a picture, from -1 to 1 in both directions (y up), with helper functions for painting.</summary>
/// <param name="Pixel">How large one pixel is.</param>
/// <param name="Time">How far a flipbook has run, from 0 to 1.</param>
readonly record struct PicturePoint(float X, float Y, float Pixel, float Time)
{
    const float Cos30 = 0.8660254f;

    static readonly NoiseField noise = new(seed: 1442695041);

    public float Radius => float.Hypot(X, Y);

    /// <summary>The angle in turns, from 0 to 1, counter-clockwise from the right.</summary>
    public float Bearing => float.Atan2Pi(-Y, -X) / 2 + 0.5f;

    /// <summary>The radius of the hexagon (flat edge up) whose outline passes through this point.</summary>
    public float Facet => MathF.Max(MathF.Abs(Y), MathF.Abs(X) * Cos30 + MathF.Abs(Y) / 2) / Cos30;

    /// <summary>The place across the picture: from 0 at the left edge to 1 at the right.</summary>
    public float U => X / 2 + 0.5f;

    /// <summary>The height in the picture: from 0 at the foot to 1 at the top.</summary>
    public float V => Y / 2 + 0.5f;

    /// <summary>The point relative to another centre.</summary>
    public PicturePoint From(float x, float y) => this with { X = X - x, Y = Y - y };

    public PicturePoint Turned(float turns)
    {
        var (sin, cos) = float.SinCosPi(turns * 2);
        return this with { X = X * cos + Y * sin, Y = Y * cos - X * sin };
    }

    /// <summary>
    /// Turned into the sector that points right, so that what is painted there stands so many times around.
    /// </summary>
    public PicturePoint Around(int times) => Turned(MathF.Round(Bearing * times) / times);

    /// <summary>1 where a distance is below 0, with a smooth edge.</summary>
    public float Inside(float distance) => Math.Clamp(0.5f - distance / (Pixel * 1.4f), 0, 1);

    /// <summary>1 where a distance is about 0.</summary>
    public float Line(float distance, float width) => Inside(MathF.Abs(distance) - width / 2);

    /// <summary>0 at one value, 1 at another, and smooth between.</summary>
    public static float Rise(float value, float from, float to) => Easing.Step(from, to, value);

    /// <summary>1 at a distance of 0, fading softly to nothing at the reach.</summary>
    public static float Halo(float distance, float reach) => MathF.Pow(Math.Clamp(1 - MathF.Abs(distance) / reach, 0, 1), 2);

    /// <summary>A random number from 0 to 1, always the same for the same arguments.</summary>
    public static float Luck(int x, int y = 0) => noise.Cell(x, y);

    /// <summary>Soft hills from 0 to 1, about one unit wide, which repeat along x after the period.</summary>
    public static float Noise(float x, float y, int period = 1 << 16) => noise.At(x, y, period);

    /// <summary>A row of pointed teeth of uneven height between 0 and 1, so many to a unit.</summary>
    public static float Teeth(float along, int count, float sharpness)
    {
        var tooth = (int)MathF.Floor(along * count);
        var height = (tooth % 2 == 0 ? 0.7f : 0.3f) + 0.3f * Luck(tooth % count, count);
        return height * MathF.Pow(1 - MathF.Abs((along * count - tooth) * 2 - 1), sharpness);
    }
}
