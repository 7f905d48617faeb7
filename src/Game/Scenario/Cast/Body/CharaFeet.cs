namespace Nerith.ADV;

/// <summary>
/// Keeps a character's feet planted while she is turned or fades into another pose, and lets them catch up in steps, one
/// after the other. Movements of the feet within a clip are not affected.
/// </summary>
public sealed class CharaFeet : Component, ILateUpdate
{
    /// <summary>
    /// Metres and degrees of displacement from which a foot steps, and the largest ones; beyond those the foot is dragged
    /// along.
    /// </summary>
    const float StepLength = 0.03f, StepTurn = 14, LongestStep = 0.2f, WidestTurn = 50;

    const float StepSeconds = 0.22f, StepHeight = 0.035f;

    /// <summary>Metres above the ground from which toes count as lifted.</summary>
    const float Floor = 0.022f;

    /// <summary>Metres in one frame from which a movement counts as a jump to another place.</summary>
    const float Leap = 0.4f;

    CharaModelInfo info = null!;
    Foot[] feet = [];
    Pose before;
    bool isKnown;

    public void Init(CharaModelInfo character)
    {
        info = character;
        feet = [new(Node, "L"), new(Node, "R")];
    }

    /// <summary>Drops all displacement, after the character was put in another place.</summary>
    public void Reset() => isKnown = false;

    public void LateUpdate()
    {
        if (info.Animator is not { } animator)
            return;
        var stage = info.Top.Transform;
        var pose = info.Position.Transform.LocalPose;
        isKnown &= !info.Move.IsSliding && Vector3.Distance(pose.Position, before.Position) < Leap;
        var holds = pose != before || animator.Next() is not null;
        var seconds = animator.Speed == 0 ? 0 : Time.Delta;
        foreach (var foot in feet)
            foot.Follow(stage, pose.Position.Y + Floor, holds, seconds, isKnown);
        if (info.WalkMove.GroundSpeed is null && Array.TrueForAll(feet, static foot => foot.Stands))
        {
            var behind = feet[0].Strain > feet[1].Strain ? feet[0] : feet[1];
            if (behind.Strain > 1)
                behind.Step();
        }
        foreach (var foot in feet)
            foot.Show(stage);
        before = pose;
        isKnown = true;
    }

    protected override void OnEnable() => Reset();

    sealed class Foot(Scenode figure, string side)
    {
        readonly Transform hip = Bone(figure, side, "UpperLeg"), knee = Bone(figure, side, "LowerLeg"),
            ankle = Bone(figure, side, "Foot"), toes = Bone(figure, side, "Toes");

        /// <summary>Position of the toes in the clip, and the displacement at which they are held.</summary>
        Vector3 posed, offset;
        float posedTurn, turn;

        /// <summary>Progress of the current step; 1 while the foot stands.</summary>
        float step = 1;
        bool isLifted;

        public bool Stands => step >= 1 && !isLifted;

        /// <summary>Displacement relative to the limit. The foot steps when this exceeds 1.</summary>
        public float Strain => MathF.Max(offset.Length() / StepLength, MathF.Abs(turn) / StepTurn);

        public void Step() => step = 0;

        public void Follow(Transform stage, float floor, bool holds, float seconds, bool isKnown)
        {
            var position = stage.ToLocal(toes.Position);
            var across = Vector3.Transform(ankle.Right, Quaternion.Inverse(stage.Rotation));
            var facing = float.RadiansToDegrees(MathF.Atan2(-across.Z, across.X));
            isLifted = position.Y > floor;
            if (!isKnown)
            {
                offset = default;
                turn = 0;
                step = 1;
            }
            else if (!Stands)
                CatchUp(seconds);
            else if (holds)
            {
                offset += (posed - position) with { Y = 0 };
                offset *= MathF.Min(1, LongestStep / offset.Length());
                turn = Math.Clamp(turn + MathF.IEEERemainder(posedTurn - facing, 360), -WidestTurn, WidestTurn);
            }
            posed = position;
            posedTurn = facing;
        }

        public void Show(Transform stage)
        {
            if (step >= 1 && Strain < 0.01f)
                return;
            var twist = Quaternion.CreateFromAxisAngle(stage.Up, float.DegreesToRadians(turn));
            var lift = Vector3.UnitY * StepHeight * MathF.Sin(step * MathF.PI);
            var goal = stage.ToWorld(posed + offset + lift) + Vector3.Transform(ankle.Position - toes.Position, twist);
            var sole = twist * ankle.Rotation;
            hip.Rotation = Quaternion.Slerp(Quaternion.Identity, twist, 0.6f) * hip.Rotation;
            Reach(goal);
            ankle.Rotation = sole;
        }

        static Transform Bone(Scenode figure, string side, string name) => figure.FindBelow($"SK_{side}_{name}")!.Transform;

        void CatchUp(float seconds)
        {
            var left = 1 - step;
            step = MathF.Min(1, step + seconds / StepSeconds);
            var kept = left > 0 ? (1 - step) / left : MathF.Max(0, 1 - 2 * seconds / StepSeconds);
            offset *= kept;
            turn *= kept;
        }

        /// <summary>
        /// Moves the foot to the goal: bends the knee until the leg has the right length, then turns the hip.
        /// </summary>
        void Reach(Vector3 goal)
        {
            var thigh = knee.Position - hip.Position;
            var shin = ankle.Position - knee.Position;
            var a = thigh.Length();
            var b = shin.Length();
            var wanted = (Vector3.DistanceSquared(goal, hip.Position) - a * a - b * b) / (2 * a * b);
            var present = Vector3.Dot(thigh, shin) / (a * b);
            var bend = MathF.Acos(Math.Clamp(wanted, -1, 0.9999f)) - MathF.Acos(Math.Clamp(present, -1, 1));
            knee.Rotation = Quaternion.CreateFromAxisAngle(knee.Right, bend) * knee.Rotation;
            hip.Rotation = Angles.Between(ankle.Position - hip.Position, goal - hip.Position) * hip.Rotation;
        }
    }
}
