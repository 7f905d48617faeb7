using Nerith.Ebbet;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// Adds a turn to one bone, on top of the animation. A new turn ends a running one where it is, and calls its callback.
/// </summary>
public abstract class CharaBone
{
    readonly EasingSlot animation = new();

    /// <summary>The current turn in degrees, around the axes that scripts use for this bone.</summary>
    public Vector3 Angles { get; private set; }

    /// <summary>The value of <see cref="Angles"/> at the end of the running turn.</summary>
    public Vector3 EndAngles { get; private set; }

    /// <summary><see cref="Angles"/> around the figure's axes, as in <see cref="Goal"/>.</summary>
    public Vector3 Turn => ToFigure(Angles);

    /// <summary><see cref="EndAngles"/> around the figure's axes: degrees down, to her right, and of roll.</summary>
    public Vector3 Goal => ToFigure(EndAngles);

    /// <summary>Small movements on top of the turn, around the same axes as <see cref="Goal"/>.</summary>
    public Vector3 Sway { get; set; }

    /// <summary>
    /// Degrees to her right by which she turns for the camera, on top of all that. They show in the same frame, as that
    /// may begin with a cut.
    /// </summary>
    public float ForCamera
    {
        get;
        set
        {
            field = value;
            Pose();
        }
    }

    /// <summary>A turn in the figure's space that goes before all others.</summary>
    public Quaternion Lean { get; set; } = Quaternion.Identity;

    public bool IsTurning => animation.IsRunning;

    /// <summary>The node whose rotation is added to the bone's; null for a model without such a bone.</summary>
    protected Transform? Pivot { get; private set; }

    public void Set(EasingPattern pattern, float durationSec, Vector3 angles, Action? onEnd = null)
    {
        if (Pivot is null)
        {
            onEnd?.Invoke();
            return;
        }
        Interrupt();
        var start = Angles;
        EndAngles = angles;
        animation.Start(pattern, durationSec, rate => Angles = Vector3.Lerp(start, angles, Math.Clamp(rate, 0, 1)), onEnd);
    }

    /// <summary>Ends a running turn where it is, and calls its callback.</summary>
    public void Interrupt() => animation.Interrupt();

    public virtual void Update()
    {
        animation.Update(Time.Delta);
        Pose();
    }

    void Pose() => Pivot?.LocalRotation = Lean * Engine.Angles.ToRotation(Turn + Sway + new Vector3(0, ForCamera, 0));

    /// <summary>
    /// Converts a script's angles to the figure's axes. For neck and spine, x turns to her left and z turns up.
    /// </summary>
    protected virtual Vector3 ToFigure(Vector3 angles) => new(-angles.Z, -angles.X, angles.Y);

    protected void Attach(Scenode bone, string pivotName)
    {
        if (bone.Get<OffsetConstraint>() is not null)
            return;
        bone.Get<AimConstraint>()?.Enabled = false;
        Pivot = new Scenode(pivotName, bone).Transform;
        bone.Add<OffsetConstraint>().Sources = [new(Pivot)];
    }
}

public sealed class CharaHead : CharaBone
{
    Transform? hair;

    public Transform? HeadParent => Pivot;

    public void Init(ScenarioPcProperties rig)
    {
        var head = rig.SK_Head.Node;
        Attach(head, "HeadRot");
        hair = new Scenode("HairRot", head).Transform;
        foreach (var strand in head.Children.Where(SpringBones.IsSpring))
            strand.GetOrAdd<OffsetConstraint>().Sources = [new(hair)];
    }

    /// <summary>Keeps the hair hanging down while head and neck are tilted.</summary>
    public void LetHairFall(CharaNeck neck)
    {
        if (Pivot is null || neck.NeckParent is not { } below)
            return;
        // What goes back while her trunk leans leaves the hair on her back.
        var tilt = Quaternion.Inverse(neck.Lean) * below.LocalRotation * Pivot.LocalRotation;
        var down = Vector3.Transform(-Vector3.UnitY, Quaternion.Inverse(tilt));
        hair!.LocalRotation = Engine.Angles.Between(-Vector3.UnitY, down);
    }

    /// <summary>Converts a script's angles to the figure's axes. For the head, y turns to her left.</summary>
    protected override Vector3 ToFigure(Vector3 angles) => new(-angles.Z, -angles.Y, angles.X);
}

public sealed class CharaSpine : CharaBone
{
    public Transform? SpineParent => Pivot;

    public void Init(ScenarioPcProperties rig) => Attach(rig.SK_Neck.Node.Parent!.Parent!, "SpineRot");
}

public sealed class CharaNeck : CharaBone
{
    /// <summary>Metres by which a direction word moves the point that the neck aims at.</summary>
    const float LOOK_AT_SCALE = 0.3f;

    readonly EasingSlot looking = new();
    Vector3 rest;

    public Transform? NeckParent => Pivot;

    public void Init(ScenarioPcProperties rig)
    {
        rest = rig.LookAtTarget.LocalPosition;
        Attach(rig.SK_Neck.Node, "NeckRot");
    }

    /// <summary>The position of the neck's aim for a direction word. Any other word gives the rest position.</summary>
    public Vector3 GetParam(string direction) => rest + LOOK_AT_SCALE * direction switch
    {
        "上" => Vector3.UnitY,
        "下" => -Vector3.UnitY,
        "左" => Vector3.UnitX,
        "右" => -Vector3.UnitX,
        _ => Vector3.Zero
    };

    public void Set(Transform target, EasingPattern pattern, float durationSec, string direction, Action? onEnd = null)
    {
        var start = target.LocalPosition;
        var end = GetParam(direction);
        looking.Start(pattern, durationSec,
            rate => target.LocalPosition = Vector3.Lerp(start, end, Math.Clamp(rate, 0, 1)), onEnd);
    }

    public override void Update()
    {
        looking.Update(Time.Delta);
        base.Update();
    }
}
