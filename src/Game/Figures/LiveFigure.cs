using Nerith.Motion;
using Nerith.Scenario;
using Nerith.UI;

namespace Nerith.Figures;

/// <summary>
/// A heroine in a scene. Every model of a heroine has this component on its root. By itself it does nothing, so that battles and
/// scenes can use animator controllers of their own. A figure from <see cref="Load"/> also breathes and looks at the main camera.
/// <code>
/// LiveFigure.Load(1, terrace).Subscribe(figure => figure.Play("wave")).AddTo(this);
/// </code>
/// She looks along +z. content/Figures/README.md lists clips and expressions.
/// </summary>
public sealed class LiveFigure : Component, IUpdate
{
    const float FadeSeconds = 0.3f;

    SimpleAnimatorController? motion;
    Scenode? weapon;
    float attention;

    [Authored] public int HeroineId { get; private set; }

    /// <summary>The character's style of fighting, such as "bow". It decides which shape weapons take in her hands.</summary>
    [Authored] public string Style { get; private set; } = "";

    /// <summary>Body height in metres.</summary>
    [Authored] public float Height { get; private set; }

    /// <summary>The states through which <see cref="Motion"/> plays clips.</summary>
    [Authored] public AnimatorController SharedController { get; private set; } = null!;

    public Animator Animator => field ??= Node.Below<Animator>(inactive: true)!;

    public FigureFace Face => field ??= Animator.Node.Get<FigureFace>()!;

    /// <summary>Null in battles, which remove this component.</summary>
    public ScenarioPcProperties? Properties => Node.Get<ScenarioPcProperties>();

    /// <summary>Plays given clips. The first use replaces the controller of the figure's animator.</summary>
    public SimpleAnimatorController Motion
    {
        get
        {
            motion ??= Animator.Node.GetAll<SimpleAnimatorController>()
                    .FirstOrDefault(found => found is not HomeAnimatorController)
                ?? Animator.Node.Add<SimpleAnimatorController>();
            if (motion.AnimatorOverride is null)
                motion.Initialize(Animator);
            return motion;
        }
    }

    /// <summary>Whether the character turns eyes and head to what she looks at. Otherwise only her clips move them.</summary>
    public bool IsAttentive { get; set; }

    /// <summary>How far the head turns towards what the character looks at, from 0 to 1.</summary>
    public float HeadShare { get; set; } = 0.62f;

    /// <summary>What the character looks at in place of the main camera.</summary>
    public Transform? LooksAt { get; set; }

    public static string AddressOf(MCharacter character) =>
        ADV.AssetPath.ToCharacterModelPath(character.PrefabName);

    /// <summary>
    /// Creates a character below a node, unarmed, after downloading her if need be. Destroying her node releases the model.
    /// </summary>
    public static Observable<LiveFigure> Load(int characterId, Scenode? parent = null) =>
        LoadModel(characterId, parent).Do(static figure =>
        {
            figure.IsAttentive = true;
            figure.Breathe();
        });

    /// <summary>
    /// Creates a character who does nothing by herself, for scenes with an animator controller or a timeline of their own.
    /// </summary>
    public static Observable<LiveFigure> LoadModel(int characterId, Scenode? parent = null)
    {
        var character = MasterData.GetMCharacter(characterId)
            ?? throw new ArgumentOutOfRangeException(nameof(characterId), characterId, "There is no such character.");
        return ResourceLoader.Instantiate(AddressOf(character), parent).Select(static node => node.Get<LiveFigure>()!);
    }

    /// <summary>
    /// Fades into one of the character's clips. After a clip that does not loop, she stands idle again or stays in its last pose.
    /// </summary>
    public void Play(string clip, bool stays = false)
    {
        Motion.CrossFade(SimpleAnimatorController.LAYER_BODY, ClipOf(clip), FadeSeconds);
        if (stays)
            Motion.HoldBody();
    }

    /// <summary>The movement in which the character waits for the player at a place.</summary>
    public AnimationClip IdleClip(IdlePlace place) => ClipOf(IdlePoses.Of(HeroineId, place));

    /// <summary>Downloads a weapon if need be, and gives it to the character in place of the one that she holds.</summary>
    public Observable<Unit> Arm(MWeapon row)
    {
        var hand = Animator.Node.FindBelow("SK_R_Weapon")!;
        return ResourceLoader.Instantiate(AssetPath.ToWeaponModelPath(row.PrefabName), hand).Select(node =>
        {
            Disarm();
            weapon = node;
            node.SetLayer(Node.Layer);
            node.Get<ParentConstraint>()!.Sources = [new(hand.Transform)];
            return Unit.Default;
        });
    }

    public void Disarm() => weapon.Alive()?.Destroy();

    public void Update()
    {
        if (!IsAttentive && attention == 0 || Properties is not { } points)
            return;
        var target = IsAttentive ? LooksAt.Alive() ?? Camera.Main?.Transform : null;
        Face.LooksAt = target;
        if (target is not null)
            points.LookAtTarget.Position = target.Position;
        var wanted = target is not null && Transform.ToLocal(target.Position).Z > 0 ? HeadShare : 0;
        attention = float.Lerp(attention, wanted, MathF.Min(1, Time.Delta / FadeSeconds));
        if (MathF.Abs(attention - wanted) < 0.002f)
            attention = wanted;
        points.SetLookAtWeight(attention);
    }

    /// <summary>An animator that was switched off starts from its first state.</summary>
    protected override void OnEnable()
    {
        if (motion is not null && Animator.Controller == motion.AnimatorOverride)
            Breathe();
    }

    // Heroines who appear together must not breathe in step.
    void Breathe() => Motion.PlayBase(Random.Shared.NextSingle());

    AnimationClip ClipOf(string name) => Animator.OwnClips!.GetValueOrDefault(name)
        ?? throw new ArgumentException($"{Node} has no clip \"{name}\"; there are {string.Join(", ", Animator.OwnClips!.Keys)}.");
}
