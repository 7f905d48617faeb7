namespace Nerith.Engine;

/// <summary>What is left of a colour filter on figures and on their skin: in a dimmed place, faces are still what one looks at.</summary>
static class FigureFilter
{
    /// <summary>The warmth of a filter up to which it is good for faces as it is.</summary>
    const float MildWarmth = 0.2f;

    /// <summary>A milder filter for figures, if it dims, cools or is orange. Black stays black, and light of a little warmth is good for them as it is.</summary>
    public static Color OnFigures(Color filter)
    {
        var warmth = Warmth(filter);
        if (warmth > MildWarmth)
            return LessWarm(filter);
        var share = SkinLight.Rise(0.03f, 0.15f, 1 - SkinLight.Brightness(filter.ToVector())) * (1 - SkinLight.Rise(0, 0.2f, warmth));
        if (share == 0)
            return filter;
        var power = float.Lerp(1, 0.32f, share);
        return new(MathF.Pow(filter.R, power), MathF.Pow(filter.G, power), MathF.Pow(filter.B, power), filter.A);
    }

    /// <summary>What the surroundings still need of a filter, after all has been multiplied by the part for figures.</summary>
    public static Vector4 Rest(Color filter, Color onFigures) =>
        filter == onFigures ? Vector4.One : filter.ToVector() / Vector4.Max(onFigures.ToVector(), new(0.001f));

    /// <summary>
    /// Skin under a filter that colours figures blue or violet: lighter and nearly without the colour, which would make it look like clay.
    /// Orange is milder on it, too. Those who are to be dark shapes remain so.
    /// </summary>
    public static Color OnSkin(Color filter)
    {
        if (Warmth(filter) > MildWarmth)
            return LessWarm(filter);
        var brightness = SkinLight.Brightness(filter.ToVector());
        var blue = (filter.B - MathF.Min(filter.R, filter.G)) / SkinLight.Strongest(filter.ToVector());
        var share = 0.75f * SkinLight.Rise(0.03f, 0.15f, blue) * SkinLight.Rise(0.3f, 0.5f, brightness);
        var light = MathF.Pow(brightness, 0.6f);
        return share == 0 ? filter : Color.Lerp(filter, new(light * 1.05f, light * 0.96f, light * 1.01f, filter.A), share);
    }

    static float Warmth(Color filter) => (filter.R - filter.B) / SkinLight.Strongest(filter.ToVector());

    /// <summary>As bright, but of a colour in which faces are not orange.</summary>
    static Color LessWarm(Color filter)
    {
        var brightest = SkinLight.Strongest(filter.ToVector());
        var power = float.Lerp(1, 0.45f, SkinLight.Rise(MildWarmth, 0.5f, Warmth(filter)));
        return new(Part(filter.R), Part(filter.G), Part(filter.B), filter.A);

        float Part(float value) => brightest * MathF.Pow(value / brightest, power);
    }
}
