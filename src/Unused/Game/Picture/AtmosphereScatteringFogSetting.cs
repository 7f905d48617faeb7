/*
 * Writes its authored fog values to the global shader parameters in OnEnable and again in OnStart,
 * both through SetParams. Disabling the component resets nothing, so the last values written stay
 * in force.
 */
namespace Nerith;

/// <summary>Tells all shaders one fog whenever it is switched on. Whoever tells them another later wins.</summary>
public sealed class AtmosphereScatteringFogSetting : Component
{
    [Authored] readonly float fogRate = 0.5f;
    [Authored] readonly Color fogColorDirect = FogNames.Direct, fogColorScattered = FogNames.Scattered;
    [Authored] readonly float fogStartDepth = 1, fogEndDepth = 20;
    [Authored] readonly float fogScatterBorderOffset = 1, fogScatterBorderWidth = 1;
    [Authored] readonly Texture? fogCloud = null;
    [Authored] readonly float fogCloudScrollX = 2, fogCloudScrollZ = 2, fogCloudScale = 200;

    /// <summary>
    /// Reads the fields at the time of the call, so after a value has changed it must be called
    /// again before shaders see the change.
    /// </summary>
    public void SetParams()
    {
        var all = Shader.Globals;
        all.Set(FogNames.FogRate, fogRate);
        all.Set(FogNames.ColorDirect, fogColorDirect);
        all.Set(FogNames.ColorScattered, fogColorScattered);
        all.Set(FogNames.StartDepth, fogStartDepth);
        all.Set(FogNames.EndDepth, fogEndDepth);
        all.Set(FogNames.BorderOffset, fogScatterBorderOffset);
        all.Set(FogNames.BorderWidth, fogScatterBorderWidth);
        all.Set(FogNames.CloudMap, fogCloud);
        all.Set(FogNames.CloudMapScrollSpeedX, fogCloudScrollX);
        all.Set(FogNames.CloudMapScrollSpeedZ, fogCloudScrollZ);
        all.Set(FogNames.CloudMapScale, fogCloudScale);
    }

    protected override void OnEnable() => SetParams();

    /// <summary>
    /// Repeats the write, so values that others have set under the same names since OnEnable are
    /// replaced.
    /// </summary>
    protected override void OnStart() => SetParams();
}
