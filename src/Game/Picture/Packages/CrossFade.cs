namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Lays an earlier moment over the living picture.</summary>
public sealed class CrossFade : PackageBase
{
    static readonly ShaderName source = "_SourceTexture", weight = "_Weight";

    RenderTexture? sourceTexture;

    /// <summary>How much of the earlier moment shows.</summary>
    [Authored] public float Weight { get; set; }

    /// <summary>Keeps what its input shows now, which is the last frame that was drawn.</summary>
    public void ScreenCapture()
    {
        if (sourceTexture is null)
            Log.Error("CrossFadeが初期化されていません。");
        else if (InputRenderTexture is { } input)
            sourceTexture.Draw(input);
    }

    public override void Initialize()
    {
        base.Initialize();
        if (EffectManager?.PostCamera is { } camera)
            sourceTexture = Fitted(sourceTexture, camera);
    }

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(source, sourceTexture);
        commands.Set(weight, Weight);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        sourceTexture?.Dispose();
    }
}
