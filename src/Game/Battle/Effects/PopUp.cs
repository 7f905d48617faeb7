namespace Nerith.Battle;

/// <summary>A number or a sign that pops up over a unit.</summary>
public abstract class PopUp : VFXObjectBase
{
    [Authored] readonly TrackTargetCanvas trackTarget = new();

    [Authored] readonly Transform pop = null!;

    /// <summary>Seconds for which a pop-up with <see cref="IsDelay"/> stays hidden.</summary>
    [Authored] readonly float delay = 0.3f;

    Animator animator = null!;
    float waited;
    bool isBegun;

    /// <summary>The point of the stage to which the pop-up belongs.</summary>
    public Vector3 Anchor { get; protected set; }

    /// <summary>The size of the pop-up on the interface. It grows while the pop-up is animated.</summary>
    public Vector2 Size { get => field * MathF.Max(pop.LocalScale.X, 1); protected set; }

    public bool IsDelay { get; set; }

    /// <summary>Places the pop-up over a point of the stage.</summary>
    public void StandAt(Vector3 point, IVFXContext context)
    {
        trackTarget.Init((Quadnode)Transform, point);
        trackTarget.OnTick(context);
    }

    public override void SetVisibility(bool isVisible) => Node.Get<CanvasGroup>()!.Alpha = isVisible && isBegun ? 1 : 0;

    protected override void OnCreate()
    {
        animator = Node.Get<Animator>()!;
        AddFunction(trackTarget);
    }

    protected override void OnInit(IVFXContext context)
    {
        animator.Enabled = isBegun = false;
        waited = 0;
        SetVisibility(false);
        if (!IsDelay)
            Begin(context);
    }

    protected override bool OnDelay() => IsDelay && (waited += Time.Delta) < delay;

    protected override void OnPlay(IVFXContext context)
    {
        if (!isBegun)
            Begin(context);
    }

    protected override bool OnTick(IVFXContext context) => animator.Current().NormalizedTime < 1;

    void Begin(IVFXContext context)
    {
        animator.Enabled = isBegun = true;
        animator.Play("Animation");
        animator.Update(0);
        SetVisibility(true);
        context.PopUps.Add(this, context);
    }
}
