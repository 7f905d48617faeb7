using Qel.Graphics.Lighting;

namespace Nerith.Battle;

/// <summary>Darkens the surfaces, the fog and the sky of a stage.</summary>
public sealed class BlackOuter : Component
{
    static readonly ShaderName Exposure = "_Exposure";
    static readonly ShaderName LowFog = "_AtmosphereScatteringFogColorScattered", HighFog = "_AtmosphereScatteringFogColorDirect";

    [Authored] readonly QelLightManager? qelLightManager = null;
    [Authored] readonly Atmosphere? atmosphere = null;
    Color diffuse, specular, emission, lowFog, highFog;

    /// <summary>Darkens the stage: 0 is its own light, 1 is black. The map always stays active.</summary>
    public void Black(float blackness, bool mapInactiveWhenBlackOutCompletely, bool fadeFog)
    {
        var light = 1 - blackness;
        if (qelLightManager.Alive() is { } lights)
        {
            lights.DiffuseReampColor = Dimmed(diffuse, light);
            lights.SpecularReampColor = Dimmed(specular, light);
            lights.EmissionReampColor = Dimmed(emission, light);
        }
        if (fadeFog)
        {
            Shader.Globals.Set(LowFog, Dimmed(lowFog, light));
            Shader.Globals.Set(HighFog, Dimmed(highFog, light));
        }
        atmosphere.Alive()?.Sky.Set(Exposure, light);
    }

    public bool DefaultColor()
    {
        Black(0, mapInactiveWhenBlackOutCompletely: false, fadeFog: true);
        return true;
    }

    /// <summary>
    /// Remembers the present colours as those of the undarkened stage. Call it again when the time of day has changed.
    /// </summary>
    public void SetCurrentColors()
    {
        if (qelLightManager.Alive() is { } lights)
        {
            diffuse = lights.DiffuseReampColor;
            specular = lights.SpecularReampColor;
            emission = lights.EmissionReampColor;
        }
        else
            TellMissing(nameof(qelLightManager));
        lowFog = Shader.Globals.GetColor(LowFog);
        highFog = Shader.Globals.GetColor(HighFog);
        if (atmosphere is null)
            TellMissing("skyboxMaterial");
    }

    protected override void OnCreate() => SetCurrentColors();

    static Color Dimmed(Color color, float light) => new(color.R * light, color.G * light, color.B * light, color.A);

    static void TellMissing(string field) =>
        Log.Error($"<color=yellow>{typeof(BlackOuter)}.{nameof(SetCurrentColors)} inpector>{field}を設定してください。</color>");
}
