namespace Qel.Graphics.PostEffect;

/// <summary>Hands a finished picture on to a <see cref="PostEffectManager"/>, whose camera goes on drawing into it.</summary>
public abstract class RenderTextureGetter : Component
{
    public abstract RenderTexture? GetColorTexture();

    public abstract RenderTexture? GetDepthTexture();
}
