using Nerith.Motion;

namespace Nerith.Figures;

/// <summary>
/// Put it on a thing that figures hold. Once the thing hangs below a figure's hand, the arm keeps the pose in which it
/// lies well there, also while the figure gestures, sits or turns.
/// </summary>
public sealed class HeldThing : Component, IUpdate, ILateUpdate
{
    /// <summary>The clip with the pose of the arms. Those of stories are in Motions/things.txt.</summary>
    [Authored] public string Pose { get; private set; } = "";

    /// <summary>The motions in which figures use the thing, and so move the arm in another way.</summary>
    [Authored] readonly string[] motions = [];

    [Authored] readonly Arms arms = Arms.Left;

    /// <summary>
    /// How many degrees the hand bends towards its small finger, so that one sees what is small between thumb and forefinger.
    /// </summary>
    [Authored] readonly float bend = 0;

    /// <summary>
    /// Whether it lies on the palm and is so large that the fingers close round it, as round a bowl. They would hide what is small.
    /// </summary>
    [Authored] readonly bool fillsHand = false;

    /// <summary>Poses in which a hand closes round a thing. Pages lie between fingers and thumb.</summary>
    static readonly string[] closing = ["holdUpright", "holdHanging"];

    SimpleAnimatorController? holder;
    GraspingFingers? fingers;
    Quaternion bent;

    Arms BusyArms => arms != Arms.Weapon ? arms : Node.Above<LiveFigure>()?.Style switch
    {
        "bow" => Arms.Left,
        "twin" or "gauntlets" => Arms.Both,
        _ => Arms.Right
    };

    /// <summary>The arms that a thing keeps busy. For a weapon, this depends on the style in which its bearer fights.</summary>
    public enum Arms { Left, Right, Both, Weapon }

    /// <param name="arm">0 is the left one.</param>
    public bool Takes(int arm) => BusyArms == Arms.Both || arm == (int)BusyArms;

    /// <summary>Besides its own motions, those that are named after its pose bring it elsewhere, as holdOnPalmOut does.</summary>
    public bool IsUsedIn(AnimationClip? motion) =>
        motion is not null && (motions.Contains(motion.Name) || Pose != "" && motion.Name.StartsWith(Pose, StringComparison.Ordinal));

    public void Update()
    {
        var above = Node.Above<SimpleAnimatorController>();
        if (above == holder)
            return;
        holder.Alive()?.LetGo(this);
        fingers?.LetGo();
        fingers = null;
        holder = above;
        holder?.Hold(this);
        if (holder is not null && bend == 0 && (fillsHand || closing.Contains(Pose)))
            fingers = GraspingFingers.Around(Node, holder.Node, fillsHand);
    }

    public void LateUpdate()
    {
        fingers?.Update();
        // A figure that nobody sees rests, and its hand is still bent.
        if (bend == 0 || holder is null || Node.Parent?.Parent?.Transform is not { } hand || hand.LocalRotation == bent)
            return;
        hand.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitX, float.DegreesToRadians(bend));
        bent = hand.LocalRotation;
    }

    protected override void OnDestroy()
    {
        holder.Alive()?.LetGo(this);
        fingers?.LetGo();
    }
}
