using Nerith;
using static Qel.Graphics.RenderingUtility;

namespace Qel.Graphics.Lighting;

/// <summary>Passes a scene's lights to the shaders of stages and figures, and holds how far shadows reach.</summary>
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

    /// <summary>The hue of the shade. How bright the shade is, the stage's mood decides.</summary>
    [Authored] public Color GlobalAmbientColor { get; set; } = Color.Black;

    /// <summary>Light that is left in cast shadows.</summary>
    [Authored] public Color RealtimeShadowColor { get; set; } = Color.Black;

    /// <summary>This and the two colours below tint the light, the highlights and the glow of all surfaces.</summary>
    [Authored] public Color DiffuseReampColor { get; set; } = Color.White;

    [Authored] public Color SpecularReampColor { get; set; } = Color.White;
    [Authored] public Color EmissionReampColor { get; set; } = Color.White;

    /// <summary>Gives a light a slot; false when all are taken.</summary>
    public bool SetLightData(QelLight light)
    {
        if (IsFindLightData(light))
            return true;
        var free = Array.IndexOf(listQelLightResource, null);
        if (free < 0)
            return false;
        listQelLightResource[free] = light;
        return true;
    }

    public void RemoveLightData(QelLight light)
    {
        var slot = Array.IndexOf(listQelLightResource, light);
        if (slot >= 0)
            listQelLightResource[slot] = null;
    }

    public bool IsFindLightData(QelLight light) => listQelLightResource.Contains(light);

    /// <summary>
    /// Sets the distance up to which objects cast shadows; a negative one restores the scene's default.
    /// </summary>
    public void SetRealtimeShadowDistance(float distance) =>
        RenderQuality.ShadowDistance = distance < 0 ? realtimeShadowDefaultDistance : distance;

    /// <summary>
    /// Sets the share of the shadows' distance at which the near, finer shadow map ends; a negative one restores the
    /// scene's default.
    /// </summary>
    public void SetShadowCascadeSplitRate(float rate) =>
        RenderQuality.ShadowSplit = rate < 0 ? shadowCascadeSplitDefaultRate : rate;

    public void ResetShadows()
    {
        SetRealtimeShadowDistance(-1);
        SetShadowCascadeSplitRate(-1);
    }

    /// <summary>Runs after timelines, so that what they change shows in the same frame.</summary>
    public void LateUpdate()
    {
        Array.Clear(listLightTransform);
        Array.Clear(listLightColorAndDecays);
        if (keyLight.Alive() is { IsDirectional: true } key)
        {
            listLightTransform[0] = new Vector4(key.Transform.Forward, 1);
            listLightColorAndDecays[0] = (key.Color.ToVector() * key.Intensity) with { W = 0 };
        }
        for (var slot = 0; slot < QelLightMaxCount; slot++)
        {
            if (listQelLightResource[slot] is not { Enable: true } light)
                continue;
            listLightTransform[slot + 1] = light.LightTransform;
            listLightColorAndDecays[slot + 1] = light.LightColorAndDecays;
        }
        Shader.Globals.Set(ShaderID.LightTransform, listLightTransform);
        Shader.Globals.Set(ShaderID.LightColorAndDecays, listLightColorAndDecays);
        Publish(GlobalAmbientColor, RealtimeShadowColor, DiffuseReampColor, SpecularReampColor, EmissionReampColor);
    }

    /// <summary>Several stages may be loaded, each with a manager. The first one stays, which is no fault.</summary>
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

    /// <summary>Becomes the instance, unless the present one is active.</summary>
    void TakeOver()
    {
        if (Existing is not { IsActive: true })
            Existing = this;
    }

    static void Publish(Color ambientColor, Color shadowColor, Color diffuseColor, Color specularColor,
        Color emissionColor)
    {
        Shader.Globals.Set(ShaderID.GlobalAmbientColor, ambientColor);
        Shader.Globals.Set(ShaderID.RealTimeShadowColor, shadowColor);
        Shader.Globals.Set(ShaderID.DiffuseRemapColor, diffuseColor);
        Shader.Globals.Set(ShaderID.SpecularRemapColor, specularColor);
        Shader.Globals.Set(ShaderID.EmissionRemapColor, emissionColor);
    }
}
