namespace Nerith.General;

/// <summary>What the shaders of stages and figures call the values of fog and cloud shadows.</summary>
public static class FogNames
{
    public const string FogRate = "_FogRate";
    public const string ColorDirect = "_AtmosphereScatteringFogColorDirect";
    public const string ColorScattered = "_AtmosphereScatteringFogColorScattered";
    public const string StartDepth = "_AtmosphereScatteringFogStartDepth";
    public const string EndDepth = "_AtmosphereScatteringFogEndDepth";
    public const string BorderOffset = "_AtmosphereScatteringFogScatterBorderOffset";
    public const string BorderWidth = "_AtmosphereScatteringFogScatterBorderWidth";

    /// <summary>
    /// Dark where a cloud hides the sun. It moves by metres a second, and its scale is the metres that it covers.
    /// </summary>
    public const string CloudMap = "_CloudShadowMap";

    public const string CloudMapScrollSpeedX = "_CloudShadowMapScrollSpeedX";
    public const string CloudMapScrollSpeedZ = "_CloudShadowMapScrollSpeedZ";
    public const string CloudMapScale = "_CloudShadowMapScale";

    /// <summary>The upper and the lower fog of a stage that names none.</summary>
    internal static readonly Color Direct = new(1, 0.6f, 0, 0.4f), Scattered = new(0.1f, 0.4f, 0.8f, 0.35f);
}
