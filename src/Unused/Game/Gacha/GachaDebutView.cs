using Nerith.Timeline;
using Nerith.Transition;
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>The background of a figure's debut, and the wipe that its timeline controls.</summary>
public sealed class GachaDebutView : Component
{
    readonly AssetSlot<Texture> picture = new();

    [Authored] public RawImageEx Bg { get; } = null!;
    [Authored] public RuleTransitionImage Rule { get; } = null!;

    public void Init()
    {
        Clear();
        Rule.InitThresholdValue = 1;
    }

    public void Clear()
    {
        Bg.Texture = null;
        Rule.AnimationThreshold(1);
    }

    public IEnumerator<Wait> LoadBgTexture(string name)
    {
        Bg.Texture = null;
        Release();
        var isOver = false;
        picture.Load($"Assets/AssetBundle/UI/BG/{name}.png", loaded => Bg.Texture = loaded, () => isOver = true);
        yield return Wait.Until(() => isOver || !IsAlive);
    }

    public void Release() => picture.Clear();

    protected override void OnDestroy() => picture.Dispose();
}

/// <summary>Binds a debut's timeline to the figure on the stage.</summary>
public sealed class ResolveReferenceDebut : ResolvReferenceBase
{
    public IEnumerator<Wait> ResolveReferences(GachaDebutView view)
    {
        var figure = Gacha3DManager.Instance.Character.Scenode;
        ResolveReferenceTrack(DrawNames.Tracks.Camera, Scenes.FindNode("Main Camera")?.Get<CameraBrain>());
        ResolveReferenceTrack("Chara Root", figure?.Transform);
        foreach (var track in (string[])["Chara Eye", "Chara Face", "Chara Anim"])
            ResolveReferenceTrack(track, figure?.Children[0].Get<Animator>());
        ResolveReferenceTrack("Rule Transition Track", view.Rule.Node);
        return PrepareResources();
    }
}
