/*
 * Resolves a pass's input afresh at each call, trying a living earlier pass, then the manager's
 * camera colour, then its camera depth.
 */
using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>Which picture a pass reads. The first choice that is made counts.</summary>
[AuthoredRecord]
public sealed class InputRTSelecter
{
    /// <summary>An earlier pass.</summary>
    [Authored] public PackageBase? EffectBase { get; set; }

    [Authored] public bool SourceColorTexture { get; set; }

    [Authored] public bool SourceDepthTexture { get; set; }

    public RenderTexture? GetInputRT(PostEffectManager manager, string name)
    {
        // A living pass ends the search even while its OutputRenderTexture is null, so the flags
        // below do not step in.
        if (EffectBase.Alive() is { } earlier)
            return earlier.OutputRenderTexture;
        if (SourceColorTexture)
            return manager.CameraColorTexture;
        if (SourceDepthTexture)
            return manager.CameraDepthTexture;
        Log.Error($"{name}にはInputRTSelecterに何も指定がありません。");
        return null;
    }
}
