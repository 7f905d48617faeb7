using Nerith;
using static Qel.Graphics.RenderingUtility;

namespace Qel.Graphics.Lighting;

/// <summary>Tells the shaders of stages and figures about a scene's lights, and holds how far shadows reach.</summary>
public sealed class QelLightManager : SingletonActorbase<QelLightManager>, ILateUpdate
{
    public const int QelLightMaxCount = 2;

    [Authored] readonly Light? keyLight = null;
    [Authored] readonly float realtimeShadowDefaultDistance = 40;
    [Authored] readonly float shadowCascadeSplitDefaultRate = 0.3f;
    [Authored] readonly List<Texture> lightmapLight = [];
    readonly QelLight?[] listQelLightResource = new QelLight?[QelLightMaxCount];

    // The key light comes first, then the slots.
    readonly Vector4[] listLightTransform = new Vector4[QelLightMaxCount + 1];
    readonly Vector4[] listLightColorAndDecays = new Vector4[QelLightMaxCount + 1];

    /// <summary>Its hue colours the shade; how bright that is, the stage's mood decides.</summary>
    [Authored] public Color GlobalAmbientColor { get; set; } = Color.Black;

    /// <summary>Light that is left in cast shadows.</summary>
    [Authored] public Color RealtimeShadowColor { get; set; } = Color.Black;

    /// <summary>These stain all surfaces, all shine, and all that glows.</summary>
    [Authored] public Color DiffuseReampColor { get; set; } = Color.White;

    [Authored] public Color SpecularReampColor { get; set; } = Color.White;
    [Authored] public Color EmissionReampColor { get; set; } = Color.White;

    /// <summary>Gives a light a slot; false when all are taken.</summary>
    public bool SetLightData(QelLight light)
    {
        if (!IsFindLightData(light) && Array.IndexOf(listQelLightResource, null) is >= 0 and var free)
            listQelLightResource[free] = light;
        return IsFindLightData(light);
    }

    public void RemoveLightData(QelLight light)
    {
        if (Array.IndexOf(listQelLightResource, light) is >= 0 and var slot)
            listQelLightResource[slot] = null;
    }

    public bool IsFindLightData(QelLight light) => listQelLightResource.Contains(light);

    /// <summary>Below 0 is the scene's own.</summary>
    public void SetRealtimeShadowDistance(float distance) =>
        RenderQuality.ShadowDistance = distance < 0 ? realtimeShadowDefaultDistance : distance;

    /// <summary>Below 0 is the scene's own.</summary>
    public void SetShadowCascadeSplitRate(float rate) => RenderQuality.ShadowSplit = rate < 0 ? shadowCascadeSplitDefaultRate : rate;

    public void ResetShadows()
    {
        SetRealtimeShadowDistance(-1);
        SetShadowCascadeSplitRate(-1);
    }

    /// <summary>After timelines, so that what they move and darken shows in the same frame.</summary>
    public void LateUpdate()
    {
        (listLightTransform[0], listLightColorAndDecays[0]) = keyLight.Alive() is { IsDirectional: true } key
            ? (new Vector4(key.Transform.Forward, 1), (key.Color.ToVector() * key.Intensity) with { W = 0 })
            : default;
        for (var slot = 0; slot < QelLightMaxCount; slot++)
            (listLightTransform[slot + 1], listLightColorAndDecays[slot + 1]) =
                listQelLightResource[slot] is { Enable: true } light ? (light.LightTransform, light.LightColorAndDecays) : default;
        Shader.Globals.Set(ShaderID.LightTransform, listLightTransform);
        Shader.Globals.Set(ShaderID.LightColorAndDecays, listLightColorAndDecays);
        Publish(GlobalAmbientColor, RealtimeShadowColor, DiffuseReampColor, SpecularReampColor, EmissionReampColor);
    }

    /// <summary>Stages that are loaded side by side bring one each; the first stays, and that is no fault.</summary>
    protected override void OnCreate()
    {
        TakeOver();
        if (Existing == this)
            return;
        Enabled = false;
        Destroy();
    }

    protected override void OnEnable() => TakeOver();

    protected override void OnStart()
    {
        ResetShadows();
        if (lightmapLight.Count > 0)
            LightMaps.Pictures = lightmapLight;
        if (keyLight is null)
            Log.Warn("QelLightManagerにKeyLightが指定されていません。");
        else if (!keyLight.IsDirectional)
            Log.Warn("QelLightManagerに指定されているKeyLightはDirectionalLightではありません。");
    }

    protected override void OnDisable()
    {
        if (Existing != this)
            return;
        Array.Clear(listLightTransform);
        Array.Clear(listLightColorAndDecays);
        Publish(Color.White, Color.Black, Color.White, Color.White, Color.White);
        ResetShadows();
        if (LightMaps.Pictures == lightmapLight)
            LightMaps.Pictures = [];
    }

    /// <summary>The manager of a stage that sleeps gives way.</summary>
    void TakeOver()
    {
        if (Existing is not { IsActive: true })
            Existing = this;
    }

    static void Publish(Color ambientColor, Color shadowColor, Color diffuseColor, Color specularColor, Color emissionColor)
    {
        Shader.Globals.Set(ShaderID.GlobalAmbientColor, ambientColor);
        Shader.Globals.Set(ShaderID.RealTimeShadowColor, shadowColor);
        Shader.Globals.Set(ShaderID.DiffuseRemapColor, diffuseColor);
        Shader.Globals.Set(ShaderID.SpecularRemapColor, specularColor);
        Shader.Globals.Set(ShaderID.EmissionRemapColor, emissionColor);
    }
}
