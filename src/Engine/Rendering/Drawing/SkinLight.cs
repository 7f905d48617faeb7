namespace Nerith.Engine;

/// <summary>
/// The key light as skin takes it. In blue moonlight, beside a lamp or through a coloured filter, faces would look dead, brown or raw: they
/// keep a part of their own colour, also where the picture loses its colours. Light that is white, or as warm as a morning, reaches them as
/// it is. In the shade, skin is lighter and rosier than the coloured sky above it.
/// </summary>
static class SkinLight
{
    /// <summary>How much of the colour is taken out of the strongest blue light.</summary>
    const float Most = 0.65f;

    /// <summary>How warm light may be on skin, from 0 for white to 1. An evening's sun is a little warmer.</summary>
    const float MostWarmth = 0.18f;

    /// <summary>How much skin gets back of the colours that are taken out of the whole picture.</summary>
    const float Regained = 1.3f;

    /// <summary>How much a soft light from the front adds to faces in the shade, at dusk, at night and in dimmed places.</summary>
    const float Reflected = 0.1f;

    static readonly ShaderName name = "_SkinLight", shade = "_SkinShade";

    /// <summary>What white light makes of ordinary skin.</summary>
    static readonly Vector4 fair = new(1, 0.9f, 0.86f, 1);

    /// <summary>Sends it to the shader of figures.</summary>
    /// <param name="filter">A colour by which skin will be multiplied after it has been lit.</param>
    /// <param name="vividness">What the picture will keep of its colours, where 1 is all.</param>
    public static void Send(Color filter, float vividness)
    {
        var light = Light.KeyColor;
        Shader.Globals.Set(name, Of(light, filter.ToVector(), vividness));
        Shader.Globals.Set(shade, InShade(light, (Atmosphere.Current?.Now.SkyLight ?? Color.White).ToVector(), filter.ToVector(), vividness));
    }

    internal static Vector4 Of(Vector4 light, Vector4 filter, float vividness = 1)
    {
        var seen = light * filter;
        var clean = Alive(Clean(seen), vividness);
        // Of what would be much brighter than white, only the hue would be left, in a dark tone.
        return clean == seen ? light : Vector4.Min(clean / Vector4.Max(filter, new(0.01f)), Vector4.Max(light, new(1.25f)));
    }

    /// <summary>The hue that skin's shade takes from the key light, and in W how far it replaces that of the sky.</summary>
    internal static Vector4 InShade(Vector4 light, Vector4 sky, Vector4 filter, float vividness = 1)
    {
        var colour = 1 - MathF.Min(MathF.Min(sky.X, sky.Y), sky.Z) / Strongest(sky);
        var pale = Rise(0, 0.4f, 1 - vividness);
        var dusk = MathF.Max(MathF.Max(Rise(0.05f, 0.14f, colour), Rise(0, 0.3f, 1 - Brightness(filter))), pale);
        var share = MathF.Max(Rise(0.08f, 0.2f, colour), 0.4f * pale);
        // Orange light alone would make it ochre.
        var hue = Vector4.Lerp(light / MathF.Max(Brightness(light), 0.001f), new(1.22f, 1.03f, 1.06f, 1), 0.7f * share);
        return (Of(hue, filter, vividness) * (1 + Reflected * dusk)) with { W = float.Lerp(0.65f, 0.85f, share) };
    }

    /// <summary>Takes a part of the colour out of strongly coloured light.</summary>
    static Vector4 Clean(Vector4 seen)
    {
        var brightest = MathF.Max(MathF.Max(seen.X, seen.Z), 0.01f);
        var warmth = (seen.X - seen.Z) / brightest;
        var share = warmth > 0 ? MathF.Max(0, 1 - MostWarmth / warmth) : Most * Rise(0.06f, 0.3f, -warmth);
        // Pure grey of the same brightness would look dull beside the colours around it, and in warm light brown.
        var grey = float.Lerp(Brightness(seen), brightest, warmth > 0 ? 0.8f : 0.4f);
        return share == 0 ? seen : Vector4.Lerp(seen, new(grey, grey, grey, seen.W), share);
    }

    /// <summary>Gives skin more of its own colour before the picture loses some. A picture in black and white has none.</summary>
    static Vector4 Alive(Vector4 seen, float vividness)
    {
        var share = Rise(0, 0.3f, 1 - vividness) * Rise(0.1f, 0.4f, vividness);
        if (share == 0)
            return seen;
        // The light of clouds is blue enough to make up for a blush.
        var grey = Brightness(seen);
        seen = Vector4.Lerp(seen, new(grey, grey, grey, seen.W), 0.6f * share);
        return seen + grey * Regained * share * (1 / vividness - 1) * (fair / Brightness(fair) - Vector4.One);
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
