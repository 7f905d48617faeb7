using Qel.Graphics.Lighting;

namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>
/// Goes over from the sharp picture to two ever softer ones with the distance, and keeps shadows to where they are
/// seen.
/// </summary>
public sealed class DofBlend : PackageBase
{
    public const int InputBlurRTCount = 2;

    /// <summary>Sharp and half-sharp ranges of this length have shadows up to the far plane.</summary>
    const float ShadowRange = 5000;

    static readonly ShaderName[] blurs = ["_Tex0", "_Tex1"];
    static readonly ShaderName depth = "_DepthTex", depthRange = "_DepthRange";

    [Authored] readonly InputRTSelecter inputDepthRT = new();
    readonly float[] depthRangeTemp = new float[InputBlurRTCount + 1];

    [Authored] public List<InputRTSelecter> ListInputBlurRT { get; set; } = [];

    /// <summary>
    /// One behind the other: so far it is sharp, over so much it turns to the first blur, over so much to the second.
    /// </summary>
    [Authored] public List<float> ListDepthRange { get; set; } = [];

    public RenderTexture? DepthTexture => Input(inputDepthRT);

    public override void Initialize()
    {
        base.Initialize();
        if (ListInputBlurRT.Count + 1 != ListDepthRange.Count)
            Log.Error($"DofBlendの{Node.Name}において、listDepthRangeの数が(listInputRTEffect+1)に一致していません。");
    }

    protected override void UpdateParameter()
    {
        if (QelLightManager.Existing is not { } lights || EffectManager?.PostCamera is not { } camera)
            return;
        var seen = Range(0) + Range(1);
        lights.SetRealtimeShadowDistance(float.Lerp(camera.Near, camera.Far, Math.Clamp(seen / ShadowRange, 0, 1)));
        lights.SetShadowCascadeSplitRate(seen == 0 ? 0 : Math.Clamp(Range(0) / seen, 0, 1));
    }

    protected override void SetShaderProperty(CommandList commands)
    {
        for (var i = 0; i < depthRangeTemp.Length; i++)
            depthRangeTemp[i] = Range(i) / (2 * EffectManager!.PostCamera!.Far);
        for (var i = 0; i < blurs.Length; i++)
            commands.Set(blurs[i], i < ListInputBlurRT.Count ? Input(ListInputBlurRT[i]) : InputRenderTexture);
        commands.Set(depth, DepthTexture);
        commands.Set(depthRange, depthRangeTemp);
    }

    protected override void OnDisable() => QelLightManager.Existing?.ResetShadows();

    float Range(int index) => index < ListDepthRange.Count ? ListDepthRange[index] : 0;
}
