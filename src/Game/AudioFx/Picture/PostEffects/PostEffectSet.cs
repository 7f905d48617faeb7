using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>
/// Full-screen passes, one on each of its children. They draw in that order, each into a picture of its own, up to the
/// one that is shown. Which picture a pass reads, it says itself.
/// </summary>
public sealed class PostEffectSet : Component
{
    readonly List<PackageBase> listShaderPackage = [];
    CommandList? commandBuffer;

    public PostEffectManager? MyManager { get; set; }

    /// <summary>-1 in a set without passes.</summary>
    public int ShowPackageIndex
    {
        get => Clamped(field);
        set => field = Clamped(value);
    }

    public int ShowPackageMaxIndex => listShaderPackage.Count - 1;

    /// <summary>What the shown pass has drawn. The first pass hands nothing on.</summary>
    public RenderTexture? OutputRT => ShowPackageIndex > 0 ? listShaderPackage[ShowPackageIndex].OutputRenderTexture : null;

    /// <summary>Gathers its passes anew, and shows the last.</summary>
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

    /// <summary>Brings the pictures of its passes to the size that the camera has now.</summary>
    internal void Fit(Camera camera)
    {
        foreach (var package in listShaderPackage)
            package.CreateRenderTexture(camera);
    }

    int Clamped(int index) => Math.Min(Math.Max(index, 0), ShowPackageMaxIndex);
}
