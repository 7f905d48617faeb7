namespace Nerith.Figures;

/// <summary>
/// A character standing in a scene: she breathes, blinks, follows the main camera with eyes and head, and plays clips by name.
/// <code>
/// LiveFigure.Load(1, terrace).Subscribe(figure => figure.Play("wave")).AddTo(this);
/// </code>
/// She looks along +z. Destroying her node gives her model back. content/Figures/README.md lists clips and expressions.
/// </summary>
public sealed class LiveFigure : Component, IUpdate
{
    const float FadeSeconds = 0.3f;

    /// <summary>Her head turns this share of the way to what she looks at, which counts up to so many degrees.</summary>
    const float HeadShare = 0.5f, HeadLimit = 40;

    readonly ConstraintSource sight = new();
    Animator animator = null!;
    AimConstraint head = null!;
    Scenode weapon = null!;
    string? passing;

    public FigureFace Face { get; private set; } = null!;

    /// <summary>The clip that she goes back to when another has ended.</summary>
    public string Rest { get; set; } = "idle";

    public bool IsArmed
    {
        get => weapon.ActiveSelf;
        set => weapon.ActiveSelf = value;
    }

    /// <summary>Whether she looks at anything but what her clip has her face.</summary>
    public bool IsAttentive { get; set; } = true;

    /// <summary>What she looks at in place of the main camera.</summary>
    public Transform? LooksAt { get; set; }

    /// <summary>Downloads the model of a character if need be, and puts her, unarmed, below a node.</summary>
    public static Observable<LiveFigure> Load(int characterId, Scenode? parent = null)
    {
        var character = MasterData.GetMCharacter(characterId)
            ?? throw new ArgumentOutOfRangeException(nameof(characterId), characterId, "There is no such character.");
        return ResourceLoader.AssetBundleLoadAsync<Scenode>($"Assets/AssetBundle/Graphics/Prefabs/{character.PrefabName}.prefab")
            .WhereNotNull()
            .Select(model => Stand(model, parent));
    }

    /// <summary>Fades into a clip. One that does not loop is followed by <see cref="Rest"/>, unless she stays in its last pose.</summary>
    public void Play(string clip, bool stays = false)
    {
        animator.CrossFade(clip, FadeSeconds);
        passing = stays || animator.Controller![clip] is not { Loops: false } ? null : clip;
    }

    public void Update()
    {
        if (passing is not null && animator.Next() is null && animator.Current().NormalizedTime >= 1)
            Play(Rest);
        var target = IsAttentive ? LooksAt.Alive() ?? Camera.Main?.Transform : null;
        (Face.LooksAt, sight.Target) = (target, target ?? sight.Target);
        var wanted = target is not null && Transform.ToLocal(target.Position).Z > 0 ? HeadShare : 0;
        head.Weight = float.Lerp(head.Weight, wanted, MathF.Min(1, Time.Delta / FadeSeconds));
    }

    /// <summary>An animator that was switched off starts anew with its first clip.</summary>
    protected override void OnEnable()
    {
        passing = null;
        // Those who come together must not breathe in step.
        Node.Below<Animator>()!.Play(Rest, normalizedTime: Random.Shared.NextSingle());
    }

    static LiveFigure Stand(Scenode model, Scenode? parent)
    {
        var node = model.Instantiate(parent);
        node.WhenDestroyed(() => ResourceLoader.Release(model));
        var figure = node.Add<LiveFigure>();
        (figure.animator, figure.Face, figure.weapon) = (node.Below<Animator>()!, node.Below<FigureFace>()!, node.FindBelow("weapon")!);
        figure.head = node.FindBelow("SK_Head")!.GetOrAdd<AimConstraint>();
        (figure.head.Sources, figure.head.Limit, figure.head.Weight, figure.IsArmed) = ([figure.sight], HeadLimit, 0, false);
        return figure;
    }
}
