using Nerith.Scenario;
using SkillRootActorbase = Nerith.Battle.NodeFiles.SkillRootActorbase;

namespace Nerith.Battle;

/// <summary>
/// The body of a unit: a copy of its model below a slot of its side. Add the component to the copy's root, call
/// <see cref="Initialize"/>, set the animator's controller, and run <see cref="LoadWeapon"/>.
/// </summary>
public sealed partial class BattleCharacter : Component, IBattleCharacter, IPrefabInstance, ILateUpdate
{
    /// <summary>Height in metres of a heroine's plate. Effects and shots are made for this size.</summary>
    const float HeroineHeight = 1.85f;

    /// <summary>How much a flash covers the body's own colours, and how many seconds of game time it takes to fade.</summary>
    const float FlashCover = 0.7f, FlashSeconds = 0.13f;

    /// <summary>Metres that the chest of a fallen unit may move before the marks on it follow. It is more than a breath.</summary>
    const float Breath = 0.12f;

    static readonly ShaderName flashName = "_Flash";

    readonly VFXPlayground playground = new();
    readonly List<Scenode> specialEffects = [];
    CharacterAnimator animator = null!;
    TeamLocator? rootLocator;
    Vector3 initializePosition, initializeChildPosition, standingMiddle;
    Transform? chest;
    Color flash;
    bool isStill, isAsleep;

    public ICharacterStatus Status { get; private set; } = null!;

    public ICharacterSkill? SelectedSkill { get; set; }

    public CharacterCommon Common => field ??= Node.GetOrAdd<CharacterCommon>();

    public ICharacterLocator Locator => Common;

    public IVFXPlayground Playground => playground;

    /// <summary>The graph that chooses the unit's commands. Null until <see cref="LoadGraph"/> has found one.</summary>
    public SkillRootActorbase? SkillRootActorbase { get; set; }

    public StateMarks Marks { get; private set; } = null!;

    /// <summary>
    /// The body's size as a multiple of a heroine's, never below 1: monsters that are lower than a heroine are longer.
    /// </summary>
    public float Size { get; private set; } = 1;

    /// <summary>The point at which blows land.</summary>
    public Vector3 Middle => Locator.TCursorLocator?.Position ?? Transform.Position + Vector3.UnitY * Size;

    /// <summary>The point at which numbers appear. It is high enough for the blow and a heroine's face to stay visible.</summary>
    public Vector3 Top => Vector3.Lerp(Middle, Locator.TGaugeLocator?.Position ?? Middle, IsHeroine ? 1.2f : 0.8f);

    public bool IsHeroine => animator is PlayerCharacterAnimator;

    bool IsDown => Status.IsDead() || Status.IsBroken() || isAsleep;

    /// <summary>Whether the effects on the body are visible.</summary>
    public bool IsVisible { get; private set; } = true;

    /// <param name="side">The locator of the unit's own team.</param>
    public void Initialize(BattleContext context, ICharacterStatus status, TeamLocator? side, int index)
    {
        Status = status;
        Marks = new(context, this);
        rootLocator = side;
        animator = Node.Name.Contains("MOB") ? Node.Add<EnemyCharacterAnimator>() : Node.Add<PlayerCharacterAnimator>();
        animator.Reset();
        animator.AltAnimator?.Node.ActiveSelf = true;
        Common.Reset();
        Common.Index = index;
        Common.Character = this;
        LeaveScenes();
        initializePosition = Transform.LocalPosition;
        initializeChildPosition = animator.Animator?.Transform.LocalPosition ?? default;
        standingMiddle = Locator.TCursorLocator?.LocalPosition ?? default;
        chest = Node.FindBelow("SK_Chest")?.Transform;
        if (!IsHeroine && Locator.TGaugeLocator is { } plate)
            Size = MathF.Max((plate.Position.Y - Transform.Position.Y) / HeroineHeight, 1);
        (animator as EnemyCharacterAnimator)?.IsBoss = status.IsBoss();
        LoadWings(context);
        if (BattleDevopts.Instance.FollowsGraphs)
            LoadGraph(context);
    }

    /// <summary>Loads the graph that chooses the unit's commands, if its model has one.</summary>
    public void LoadGraph(BattleContext context)
    {
        var address = context.Path.ToAI(Status.Data.PrefabName);
        if (SkillRootActorbase is not null || !address.Exists<SkillGraph>())
            return;
        SkillRootActorbase = new(context, Status);
        context.Loading<SkillGraph>(address).Subscribe(graph => SkillRootActorbase.NodeFile = graph.ToSkillRoot()).AddTo(this);
    }

    /// <summary>The command that the unit's graph chooses now. Null without a graph, or if the graph finds no command.</summary>
    public UseSkillInput? Input()
    {
        SkillRootActorbase?.Evaluate();
        SkillRootActorbase?.Next();
        return SkillRootActorbase?.Current;
    }

    public IEnumerator<Wait>? PlayAnimation(CharacterAnimation motion) => animator.Play(motion);

    public void ResetPosition(bool includeChild)
    {
        Transform.LocalPosition = initializePosition;
        if (includeChild)
            animator.Animator?.Transform.LocalPosition = initializeChildPosition;
    }

    public void ResetPositionAndRotation(bool includeChild)
    {
        ResetPosition(includeChild);
        Transform.LocalRotation = Quaternion.Identity;
        if (includeChild)
            animator.Animator?.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>
    /// Puts the point at which blows land and marks hang where the body is: that of one who stands does not move with her
    /// breath, and that of one who has gone down lies with her.
    /// </summary>
    public void FindMiddle()
    {
        if (Locator.TCursorLocator is not { } middle)
            return;
        if (chest is not null && IsDown)
            middle.Position = chest.Position;
        else
            middle.LocalPosition = standingMiddle;
    }

    public void ResetFacialAnimation() => (animator as PlayerCharacterAnimator)?.ResetFacialAnimation();

    public void SetRendererEnabled(bool isEnabled)
    {
        Common.SetRendererEnabled(isEnabled);
        specialEffects.ForEach(effect => effect.ActiveSelf = isEnabled);
    }

    public void SetVisibility(bool isVisible)
    {
        IsVisible = isVisible;
        playground.SetVisibility(isVisible);
        Marks.Show();
        specialEffects.ForEach(effect => effect.ActiveSelf = isVisible);
        // The aura of a rival goes out when she falls.
        rootLocator?.SetActiveEffect(Common.Index, isVisible && Status.IsAlive());
    }

    public void SetUnscaledTimeEnabled(bool isEnabled) => animator.SetUnscaledTimeEnabled(isEnabled);

    /// <summary>A monster hangs its head while its guard is broken, and while it sleeps.</summary>
    public void SetBroken(bool isBroken) => (animator as EnemyCharacterAnimator)?.SetBroken(isBroken || isAsleep);

    /// <summary>Nothing calls this.</summary>
    public void RemoveEffect()
    {
        specialEffects.ForEach(static effect => effect.Destroy());
        specialEffects.Clear();
    }

    /// <summary>Makes the body flash. The light fades in game time, and so stays while the stage stands still.</summary>
    public void Flash(Color color) => ShowFlash(color.WithAlpha(FlashCover));

    /// <summary>Removes all effects from the body.</summary>
    public void ClearEffects() => playground.Clear();

    public void LateUpdate()
    {
        if (animator?.Animator is { } body)
        {
            HoldInIce(body);
            if (isAsleep != Marks.Has(StateType.Sleep))
            {
                isAsleep = !isAsleep;
                SetBroken(Status.IsBroken());
            }
            // Who goes down just before a turn begins is still falling when the marks appear.
            if (IsDown && chest is not null && Vector3.Distance(Middle, chest.Position) > Breath)
                FindMiddle();
        }
        if (flash.A > 0)
            ShowFlash(flash.WithAlpha(MathF.Max(flash.A - FlashCover * Time.Delta / FlashSeconds, 0)));
    }

    protected override void OnStart()
    {
        // Characters that appear together must not breathe in the same rhythm.
        if (animator?.Animator is { Controller: not null } body && body.Current().Name is "Idle" or null or "")
            body.Play("Idle", normalizedTime: Random.Shared.NextSingle());
    }

    protected override void OnDestroy() => ClearEffects();

    /// <summary>
    /// Stops the idle motion of a frozen unit. The animator's speed is only changed when the unit freezes or thaws, because
    /// skills set it too.
    /// </summary>
    void HoldInIce(Animator body)
    {
        var wasStill = isStill;
        isStill = Marks.Has(StateType.Freeze) && body.Current().Name == "Idle" && body.Next() is null;
        if (isStill || wasStill)
            body.Speed = isStill ? 0 : 1;
    }

    void ShowFlash(Color color)
    {
        flash = color;
        foreach (var renderer in animator.Renderers)
            renderer.Values.Set(flashName, color);
    }

    /// <summary>
    /// Removes the components that stories need on the same model. They would turn the heroine's head in battle.
    /// </summary>
    void LeaveScenes()
    {
        if (Node.Below<ScenarioPcProperties>() is { } properties)
        {
            properties.SK_Head.Enabled = properties.SK_Neck.Enabled = false;
            properties.DestroyNow();
        }
        Node.Below<EyeMaterialChanger>()?.DestroyNow();
    }
}
