namespace Nerith.Engine;

/// <summary>
/// The key light as skin takes it. In blue moonlight, or through a strongly coloured filter, faces would look dead or raw: they keep a part
/// of their own colour. Light that is white, or as warm as a low sun, reaches them as it is. In the shade, skin is lighter and rosier than
/// the coloured sky above it.
/// </summary>
static class SkinLight
{
    /// <summary>How much of the colour is taken out of the strongest light.</summary>
    const float Most = 0.65f;

    static readonly ShaderName name = "_SkinLight", shade = "_SkinShade";

    /// <summary>Sends it to the shader of figures.</summary>
    /// <param name="filter">A colour by which the whole picture will be multiplied.</param>
    public static void Send(Color filter)
    {
        var light = Of(Light.KeyColor, filter.ToVector());
        Shader.Globals.Set(name, light);
        Shader.Globals.Set(shade, InShade(light, (Atmosphere.Current?.Now.SkyLight ?? Color.White).ToVector()));
    }

    internal static Vector4 Of(Vector4 light, Vector4 filter)
    {
        var seen = light * filter;
        var brightest = MathF.Max(MathF.Max(seen.X, seen.Z), 0.01f);
        var warmth = (seen.X - seen.Z) / brightest;
        var share = Most * (warmth > 0 ? Rise(0.25f, 0.6f, warmth) : Rise(0.06f, 0.3f, -warmth));
        if (share == 0)
            return light;
        // Pure grey of the same brightness would look dull beside the colours around it.
        var grey = float.Lerp(Brightness(seen), brightest, 0.4f);
        return Vector4.Lerp(seen, new(grey, grey, grey, seen.W), share) / Vector4.Max(filter, new(0.01f));
    }

    /// <summary>The hue that skin's shade takes from the key light, and in W how far it replaces that of the sky.</summary>
    internal static Vector4 InShade(Vector4 light, Vector4 sky)
    {
        var share = Rise(0.08f, 0.2f, 1 - MathF.Min(MathF.Min(sky.X, sky.Y), sky.Z) / Strongest(sky));
        // Orange light alone would make it ochre.
        var hue = Vector4.Lerp(light / MathF.Max(Brightness(light), 0.001f), new(1.22f, 1.03f, 1.06f, 1), 0.7f * share);
        return hue with { W = float.Lerp(0.65f, 0.85f, share) };
    }

    internal static float Brightness(Vector4 light) => 0.3f * light.X + 0.59f * light.Y + 0.11f * light.Z;

    /// <summary>The strongest of the three colours, by which one may divide even in the dark.</summary>
    internal static float Strongest(Vector4 light) => MathF.Max(MathF.Max(light.X, light.Y), MathF.Max(light.Z, 0.01f));

    internal static float Rise(float from, float to, float value)
    {
        var share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }
}
