using Nerith.UI;
using SkiaSharp;

namespace Nerith.Transition;

/// <summary>
/// A cover that grows over the picture in the order of a pattern:
/// <c>&lt;RawImage with="RuleTransitionImage" ruleTextureVariantKeyWord="__RULEKEY_FOUR__" ruleColor="white" fill="0"/&gt;</c>
/// </summary>
public sealed class RuleTransitionImage : Component
{
    static readonly Lazy<Texture> plain = new(static () =>
        new Texture(SKImage.FromPixelCopy(new SKImageInfo(1, 1, SKColorType.Rgba8888), [255, 255, 255, 255])));

    [Authored] readonly RuleTextureVariantKeyWord ruleTextureVariantKeyWord = default;
    [Authored] readonly Color ruleColor = Color.White;
    [Authored] readonly float threshold = 0;
    [Authored] readonly bool isInverse = false;
    [Authored] RawImageEx? rawImage;
    GraphicMaterial? duplicateMaterial;

    /// <summary>
    /// Whether the template's values are applied at the start. Code that has set its own values before turns this off.
    /// </summary>
    [Authored] public bool EnableInitSetting { get; set; } = true;

    [Authored] public float InitThresholdValue { get; set; }

    public RawImageEx? TransitionRawImage
    {
        get => rawImage ??= Node.Get<RawImageEx>();
        set => rawImage = value;
    }

    public Quadnode? TransitionImageQuadnode => (TransitionRawImage?.Transform ?? Transform) as Quadnode;

    /// <summary>The image's own material; null without an image.</summary>
    public GraphicMaterial? RuleMaterial
    {
        get
        {
            DuplicateMaterial();
            return duplicateMaterial;
        }
    }

    /// <summary>Gives the image a material of its own, once.</summary>
    public void DuplicateMaterial()
    {
        if (duplicateMaterial is not null || TransitionRawImage is not { } image)
            return;
        image.Material = duplicateMaterial = new GraphicMaterial(image.Material?.Shader ?? RuleTransitionShader.Instance);
        ChangeColor(Color.White);
        ChangeTexture(image.Texture);
    }

    public void AnimationThreshold(float value) => RuleTransitionAnimation.ChangeRange(RuleMaterial, value);

    public void InitThreshold() => AnimationThreshold(InitThresholdValue);

    public void SetInverseFlag(bool inverse) => RuleTransitionAnimation.SetInverseFlag(RuleMaterial, inverse);

    public void ChangeColor(Color color) => RuleTransitionAnimation.ChangeColor(RuleMaterial, color);

    /// <summary>The texture of the cover; null stands for its plain colour.</summary>
    public void ChangeTexture(Texture? texture) => TransitionRawImage?.Texture = texture ?? plain.Value;

    protected override void OnStart()
    {
        if (TransitionImageQuadnode is null)
            Log.Error("[Quadnodeを取得できていません]:ResetするかInspector上で直接指定してください");
        if (TransitionRawImage is null)
            Log.Error("[RawImageを取得できていません]:ResetするかInspector上で直接指定してください");
        DuplicateMaterial();
        if (!EnableInitSetting)
            return;
        RuleTransitionAnimation.ChangeRuleVariants(RuleMaterial, ruleTextureVariantKeyWord);
        ChangeColor(ruleColor);
        AnimationThreshold(threshold);
        SetInverseFlag(isInverse);
    }
}
