namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Stains the picture with another, such as the scratches of an old film.</summary>
public sealed class MovieMulti : PackageBase
{
    static readonly ShaderName movie = "_MovieTex";

    [Authored] public Texture? MovieTexture { get; set; }

    protected override void SetShaderProperty(CommandList commands) => commands.Set(movie, MovieTexture);
}
