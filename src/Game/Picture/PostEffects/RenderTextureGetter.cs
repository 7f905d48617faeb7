namespace Qel.Graphics.PostEffect;

/// <summary>
/// Passes a finished picture to a <see cref="PostEffectManager"/>, whose camera goes on drawing into it.
/// </summary>
public abstract class RenderTextureGetter : Component
{
    public abstract RenderTexture? GetColorTexture();

    public abstract RenderTexture? GetDepthTexture();
}
