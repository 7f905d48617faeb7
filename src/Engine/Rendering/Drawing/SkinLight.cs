namespace Nerith.Engine;

/// <summary>
/// The key light as skin takes it. In blue moonlight, or through a strongly coloured filter, faces would look dead or raw: they keep a part
/// of their own colour. Light that is white, or as warm as a low sun, reaches them as it is.
/// </summary>
static class SkinLight
{
    /// <summary>How much of the colour is taken out of the strongest light.</summary>
    const float Most = 0.65f;

    static readonly ShaderName name = "_SkinLight";

    /// <summary>Sends it to the shader of figures.</summary>
    /// <param name="filter">A colour by which the whole picture will be multiplied.</param>
    public static void Send(Color filter) => Shader.Globals.Set(name, Of(Light.KeyColor, filter.ToVector()));

    internal static Vector4 Of(Vector4 light, Vector4 filter)
    {
        var seen = light * filter;
        var brightest = MathF.Max(MathF.Max(seen.X, seen.Z), 0.01f);
        var warmth = (seen.X - seen.Z) / brightest;
        var share = Most * (warmth > 0 ? Rise(0.25f, 0.6f, warmth) : Rise(0.06f, 0.3f, -warmth));
        if (share == 0)
            return light;
        // Pure grey of the same brightness would look dull beside the colours around it.
        var grey = float.Lerp(0.3f * seen.X + 0.59f * seen.Y + 0.11f * seen.Z, brightest, 0.4f);
        return Vector4.Lerp(seen, new(grey, grey, grey, seen.W), share) / Vector4.Max(filter, new(0.01f));
    }

    static float Rise(float from, float to, float value)
    {
        var share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }
}
