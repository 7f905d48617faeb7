namespace Nerith.Engine;

/// <summary>
/// The narrow light that the sky draws along hair, shoulders and arms: golden at evening, silver by the moon, pale by day. It lies on what
/// turns up and to the side of the sun or moon. In the dark half of the day it also takes the place of the outline there.
/// </summary>
static class EdgeLight
{
    static readonly ShaderName way = "_EdgeWay", color = "_EdgeLight";
    static readonly Mood clear = new();

    /// <summary>Sends it to the shader of figures, as a camera sees it.</summary>
    public static void Send(Camera camera)
    {
        var mood = Atmosphere.Current?.Now ?? clear;
        var view = camera.Transform;
        Shader.Globals.Set(way, Way(view.Right, view.Up, view.Forward, mood.ToDisc));
        Shader.Globals.Set(color, Of(mood));
    }

    /// <summary>The light that reaches a surface is the product of this direction and its normal, plus W, from 0 to 1.</summary>
    internal static Vector4 Way(Vector3 right, Vector3 up, Vector3 forward, Vector3 toDisc)
    {
        var side = Math.Clamp(Vector3.Dot(toDisc, right) / 0.35f, -1, 1);
        // Who stands right before the sun is lit on both sides.
        var against = SkinLight.Rise(0.7f, 1, Vector3.Dot(toDisc, forward));
        return new(Vector3.Normalize(up + 1.2f * side * right) * 2.5f, 1.2f * against - 0.15f);
    }

    /// <summary>The light's colour, and in W how far it takes the place of outlines.</summary>
    internal static Vector4 Of(Mood mood)
    {
        var glare = mood.Glare.ToVector();
        // Under clouds and in caves there is no glare.
        var light = Vector4.Lerp(mood.SkyLight.ToVector(), glare, MathF.Min(glare.W * 4, 1));
        light /= SkinLight.Strongest(light);
        // Moonlight is silver rather than blue.
        light = Vector4.Lerp(light, Vector4.One, 0.45f * SkinLight.Rise(0, 0.3f, light.Z - light.X));
        var darkness = 1 - SkinLight.Brightness(mood.Land.ToVector());
        return light with { W = SkinLight.Rise(0.5f, 0.95f, MathF.Max(glare.W, 2.4f * darkness)) };
    }
}
