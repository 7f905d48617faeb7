/*
 * Binds three blurred pictures and a strength for the blend shader. Initialize logs an error
 * unless exactly three inputs are listed, but does not stop the effect; SetShaderProperty decides
 * by the count what to send.
 */
namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Lays three blurs of the bright places over the picture, as light.</summary>
public sealed class BloomBlend : PackageBase
{
    static readonly ShaderName[] blurs = ["_Tex0", "_Tex1", "_Tex2"];
    static readonly ShaderName contrast = "_ColorContrast";

    [Authored] public List<InputRTSelecter> ListInputBlurRT { get; set; } = [];

    /// <summary>How strongly they shine.</summary>
    [Authored] public float ColorContrast { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        if (ListInputBlurRT.Count != blurs.Length)
            Log.Error($"{Node.Name}のブレンドテクスチャ数を[{blurs.Length}]に設定して下さい");
    }

    protected override void SetShaderProperty(CommandList commands)
    {
        // Two inputs bind nothing and send a strength of 0; of four, the first three are used.
        var isWhole = ListInputBlurRT.Count >= blurs.Length;
        for (var i = 0; isWhole && i < blurs.Length; i++)
            commands.Set(blurs[i], Input(ListInputBlurRT[i]));
        commands.Set(contrast, isWhole ? ColorContrast : 0);
    }
}
