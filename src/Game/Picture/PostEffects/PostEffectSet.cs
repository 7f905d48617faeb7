using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>
/// Full-screen passes, one on each child. They draw in that order up to the one that is shown, each into a texture of
/// its own. Each pass says itself which texture it reads.
/// </summary>
public sealed class PostEffectSet : Component
{
    readonly List<PackageBase> listShaderPackage = [];
    CommandList? commandBuffer;

    public PostEffectManager? MyManager { get; set; }

    /// <summary>The index of the pass that is shown; −1 in a set without passes.</summary>
    public int ShowPackageIndex
    {
        get => Clamped(field);
        set => field = Clamped(value);
    }

    public int ShowPackageMaxIndex => listShaderPackage.Count - 1;

    /// <summary>The texture of the shown pass; null if that is the first.</summary>
    public RenderTexture? OutputRT =>
        ShowPackageIndex > 0 ? listShaderPackage[ShowPackageIndex].OutputRenderTexture : null;

    /// <summary>Collects the passes again, and shows the last.</summary>
    public void Initialize(Camera postCamera)
    {
        commandBuffer = new CommandList();
        listShaderPackage.Clear();
        listShaderPackage.AddRange(Node.Children.Select(child => child.Get<PackageBase>()).OfType<PackageBase>());
        ShowPackageIndex = ShowPackageMaxIndex;
        foreach (var package in listShaderPackage)
            package.Initialize();
        Fit(postCamera);
    }

    /// <summary>The passes of this frame; none before <see cref="Initialize"/>.</summary>
    public CommandList? GetCommandBuffer()
    {
        if (commandBuffer is null || MyManager is not { } manager)
            return null;
        commandBuffer.Clear();
        var shown = ShowPackageIndex;
        for (var i = 0; i < shown && manager.EnablePostEffect; i++)
            listShaderPackage[i].GetCommandBuffer(commandBuffer);
        if (shown >= 0 && manager.IsOutputRT)
            listShaderPackage[shown].GetCommandBuffer(commandBuffer);
        else if (shown >= 0)
            listShaderPackage[shown].GetCommandBuffer(null, commandBuffer);
        ShaderFinder.SetShaders(listShaderPackage);
        return commandBuffer;
    }

    /// <summary>Fits the textures of all passes to the camera's present size.</summary>
    internal void Fit(Camera camera)
    {
        foreach (var package in listShaderPackage)
            package.CreateRenderTexture(camera);
    }

    int Clamped(int index) => Math.Min(Math.Max(index, 0), ShowPackageMaxIndex);
}
