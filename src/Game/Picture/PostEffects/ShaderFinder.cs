using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>Remembers the passes that were drawn last, by whichever manager.</summary>
public static class ShaderFinder
{
    static readonly PerGame<List<PackageBase>?> listPostEffect = new(static () => null);

    public static void SetShaders(List<PackageBase> packages) => listPostEffect.Value = packages;

    /// <summary>Whether the sepia of a memory is shown.</summary>
    public static bool IsSepia() =>
        listPostEffect.Value?.Exists(static pass => pass is Sepia { IsAlive: true, Node.ActiveSelf: true }) == true;
}
