using System.Numerics;
using static Nerith.Makers.Figures.Motions.Poser;

namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// Poses an arm, its hand and the weapon. Everyday poses give the joints' angles; fighting poses give the wrist's place
/// and the weapon's direction, and the arm follows. Rotations are relative to a hanging arm: fingers along −y, thumb
/// along +z.
/// </summary>
sealed class Arm(Skeleton bones, Pose pose, Quaternion facing, int side)
{
    const float Length = Body.UpperArm + Body.Forearm, ArrowLength = 0.46f;

    /// <summary>The forearm's share of the hand's roll. Without it the mesh would collapse at the wrist.</summary>
    const float ForearmRoll = 0.45f;

    /// <summary>
    /// Least distance of the wrists from the spine, and of the weapons' ends from the floor.
    /// </summary>
    const float TrunkRoom = 0.088f, FloorRoom = 0.012f;

    /// <summary>Of a hand that lies on the chest: its length without the fingers, half its thickness, and how soft its edges are.</summary>
    const float PalmLength = 0.05f, PalmDepth = 0.006f, Roundness = 0.03f;

    /// <summary>How far a hand that lies on the chest is moved at most.</summary>
    const float ChestReach = 0.035f;

    /// <summary>Iterations until two hands on one weapon agree.</summary>
    const int Tries = 5;

    /// <summary>Bones rest with the arm held out.</summary>
    readonly Quaternion hang = Turn(0, 0, -side * 38);

    Quaternion forearm, hand, weapon;

    Vector3 Shoulder => bones.PositionOf(Bone("UpperArm"));

    Vector3 Wrist => bones.PositionOf(Bone("Hand"));

    Vector3 Grip => bones.PositionOf(Bone("Weapon"));

    Vector3 WristToGrip => (bones.Rest(Bone("Weapon")) - bones.Rest(Bone("Hand"))).Turned(bones.World(Bone("Hand")));

    /// <param name="front">Points of what is worn on the chest.</param>
    public static void PoseBoth(Skeleton bones, Pose pose, Quaternion facing, Vector3[] front)
    {
        var left = new Arm(bones, pose, facing, side: 1);
        var right = new Arm(bones, pose, facing, side: -1);
        var leftWrist = left.Move();
        var rightWrist = right.Move();
        left.LieOn(front);
        right.LieOn(front);
        var haft = pose[Channel.Haft];
        if (haft[0] > 0)
            left.HoldHaft(right, leftWrist, haft);
        var nock = pose[Channel.Nock];
        if (nock[0] > 0)
            right.DrawString(left, rightWrist, nock);
        left.Close(haft[0]);
        right.Close(0);
    }

    void HoldHaft(Arm leader, Vector3 ownWrist, Key haft)
    {
        for (var attempt = 0; attempt < Tries; attempt++)
        {
            var position = leader.Grip + Vector3.UnitZ.Turned(leader.weapon) * haft[1] / 100;
            var missing = Join(ownWrist, position, leader.weapon, haft[0], asShaft: true);
            // If the second hand cannot reach the shaft, the first moves closer.
            if (attempt < Tries - 1)
                leader.Wield(leader.Wrist - missing * haft[0]);
        }
    }

    void DrawString(Arm bow, Vector3 ownWrist, Key nock)
    {
        var back = Vector3.UnitY.Turned(bow.weapon);
        bones.Shift(FigureRig.BowString, back * nock[1] / 100);
        var position = bones.PositionOf(FigureRig.BowString);
        for (var attempt = 0; attempt < Tries; attempt++)
            Join(ownWrist, position, bow.weapon * Turn(0, 0, -25), nock[0], asShaft: false);
        if (nock[0] < 0.95f)
            return;
        // The arrow passes just above the fist.
        var end = position - bow.Grip + Vector3.UnitZ.Turned(bow.weapon) * 0.012f;
        bones.Shift(FigureRig.ArrowNock, end);
        bones.Shift(FigureRig.ArrowHead, end - back * ArrowLength);
    }

    string Bone(string part) => $"SK_{FigureRig.NameOf(side)}_{part}";

    Key Own(Channel left) => pose[side > 0 ? left : left + 1];

    bool Has(Channel left) => pose.Has(side > 0 ? left : left + 1);

    /// <summary>Poses it without regard to the other arm, and tells where its wrist is.</summary>
    Vector3 Move()
    {
        if (Has(Channel.SwingL))
        {
            var swing = Own(Channel.SwingL);
            var chest = bones.World("SK_Spine02");
            var direction = Vector3.UnitZ.Turned(Quaternion.Slerp(facing, chest, swing[4]) * Towards(swing[0], swing[1], 0))
                * swing[2] / 100;
            // The shoulder goes along with a hand that is far up or far ahead.
            var reach = direction.TurnedBack(chest) * (1 - swing[4]);
            Shrug(up: 22 * Easing.Step(0, 0.9f, reach.Y), forwards: 14 * reach.Z);
            Wield(Outside(Shoulder + direction * Length));
        }
        else
        {
            var angles = Own(Channel.ArmL);
            var held = Own(Channel.WeaponL);
            Shrug(0, 0);
            var raise = Turn(-angles[0], 0, 0) * Turn(0, 0, angles[1] * side) * Turn(0, -angles[2] * side, 0);
            bones.Set(Bone("UpperArm"), raise * hang);
            forearm = bones.World(Bone("Shoulder")) * raise * Turn(-angles[3], 0, 0);
            TurnHand(FreeHand());
            Put("Weapon", hand * Turn(held[1], 0, held[0] * side));
        }
        return Wrist;
    }

    /// <summary>
    /// Moves a hand that lies on the chest forwards or back until the palm touches what is worn there. The elbow stays on its side.
    /// </summary>
    void LieOn(Vector3[] front)
    {
        var firmly = Own(Channel.LieL)[0];
        if (firmly == 0 || front.Length == 0)
            return;
        var chest = bones.World("SK_Spine02");
        var wrist = bones.Rest("SK_Spine02") + (Wrist - bones.PositionOf("SK_Spine02")).TurnedBack(chest);
        var palm = -PalmLength * Vector3.UnitY.Turned(hand).TurnedBack(chest);
        var missing = front.Max(Before) + PalmDepth - wrist.Z;
        // On its way to the chest or from there, a hand is let go.
        firmly *= Easing.Step(2 * ChestReach, ChestReach, MathF.Abs(missing));
        var offset = Wrist + Vector3.UnitZ.Turned(chest) * missing * firmly - Shoulder;
        var (upper, lower, hinge) =
            Turning.Bend(offset, bones.PositionOf(Bone("LowerArm")) - Shoulder, Body.UpperArm, Body.Forearm);
        Put("UpperArm", Turning.Hinged(-Vector3.UnitY, upper, -hinge));
        forearm = Turning.Hinged(-Vector3.UnitY, lower, -hinge);
        TurnHand(hand);

        // How far ahead a point keeps the wrist: the less, the farther it is from beneath the palm.
        float Before(Vector3 point)
        {
            var beneath = Turning.Nearest(wrist, wrist + palm, point with { Z = wrist.Z });
            var aside = new Vector2(point.X - beneath.X, point.Y - beneath.Y);
            return point.Z - (beneath.Z - wrist.Z) - aside.LengthSquared() / Roundness;
        }
    }

    void Shrug(float up, float forwards)
    {
        var own = Own(Channel.ShoulderL);
        bones.Set(Bone("Shoulder"), Turn(0, -(own[1] + forwards) * side, (own[0] + up) * side));
    }

    void Wield(Vector3 wrist)
    {
        Reach(wrist);
        var isBlade = Has(Channel.BladeL);
        var held = Own(Channel.WeaponL);
        var aim = Own(isBlade ? Channel.BladeL : Channel.PointL);
        var isArmed = isBlade || Has(Channel.PointL);
        weapon = !isArmed ? FreeHand() : facing * Towards(aim[0], aim[1], aim[2]) * Turn(isBlade ? 0 : -90, 0, 0);
        TurnHand(isBlade ? Around(weapon) : weapon);
        if (isArmed)
        {
            weapon = AboveFloor(weapon, held[2]);
            TurnHand(isBlade ? Around(weapon) : weapon);
        }
        weapon *= Turn(held[1], 0, held[0] * side);
        Put("Weapon", weapon);
        bones.Shifts[bones.Rig[Bone("Weapon")]] = default;
        bones.Shift(Bone("Weapon"), (Vector3.UnitZ.Turned(weapon) * held[2] + Vector3.UnitY * held[3]) / 100);
    }

    /// <summary>
    /// Brings its grip a share of the way to a place on the other hand's weapon, and tells what is missing.
    /// </summary>
    Vector3 Join(Vector3 ownWrist, Vector3 position, Quaternion held, float share, bool asShaft)
    {
        var wrist = Vector3.Lerp(ownWrist, position - WristToGrip, share);
        Reach(wrist);
        TurnHand(Quaternion.Slerp(FreeHand(), asShaft ? Around(held) : held, share));
        return wrist - Wrist;
    }

    void Reach(Vector3 wrist)
    {
        // An arm that is held out has its elbow below; wherever it goes from there, it takes the elbow along.
        var chest = bones.World("SK_Spine02");
        var offset = wrist - Shoulder;
        var elbow = new Vector3(0.35f * side, -1, -0.35f).Turned(chest)
            .Turned(Turning.Arc(new Vector3(0.45f * side, -0.15f, 0.85f).Turned(chest), offset))
            .Turned(Quaternion.CreateFromAxisAngle(Vector3.Normalize(offset),
                float.DegreesToRadians(Own(Channel.SwingL)[3] * side)));
        var (upper, lower, hinge) = Turning.Bend(offset, elbow, Body.UpperArm, Body.Forearm);
        Put("UpperArm", Turning.Hinged(-Vector3.UnitY, upper, -hinge));
        forearm = Turning.Hinged(-Vector3.UnitY, lower, -hinge);
    }

    Quaternion FreeHand()
    {
        var angles = Own(Channel.HandL);
        return forearm * Turn(-angles[1], -angles[2] * side, -angles[0] * side);
    }

    /// <summary>
    /// The hand that holds a shaft with the least strain: it rolls first, and lets the shaft lie aslant in the fist.
    /// </summary>
    Quaternion Around(Quaternion shaft)
    {
        var direction = Vector3.UnitZ.Turned(shaft).TurnedBack(forearm);
        var roll = Turn(0, RollTo(direction), 0);
        direction = direction.TurnedBack(roll);
        var slant = Math.Clamp(Turning.Degrees(-direction.Y, direction.Z) * 0.55f, -20, 45);
        return forearm * roll * Turning.Arc(Vector3.UnitZ.Turned(Turn(slant, 0, 0)), direction);
    }

    // Weapons that point along the forearm, as in a thrust, need no roll.
    static float RollTo(Vector3 thumb) => Turning.Degrees(thumb.X, thumb.Z + 1.5f * MathF.Pow(MathF.Abs(thumb.Y), 4));

    void TurnHand(Quaternion turn)
    {
        hand = turn;
        Put("LowerArm", forearm * Turn(0, RollTo(Vector3.UnitZ.Turned(hand).TurnedBack(forearm)) * ForearmRoll, 0));
        Put("Hand", hand);
    }

    void Close(float firmly)
    {
        var grip = Own(Channel.GripL);
        float Curl(int index, float further = 0)
        {
            var own = grip[index < grip.Values.Length ? index : 0];
            return float.Lerp(own + further * Easing.Step(-0.1f, 0.05f, own) * Easing.Step(0.5f, 0.3f, own), 0.9f, firmly);
        }
        void Set(string bone, Quaternion turn) => bones.Set(Bone(bone), Quaternion.Inverse(hang) * turn * hang);
        // In an open hand the forefinger is the straightest: four in one plane look like a board.
        foreach (var (finger, curl) in (ReadOnlySpan<(string, float)>)[("Index", Curl(2, -0.06f)), ("Fingers", Curl(0, 0.06f))])
        {
            Set($"{finger}1", Turn(0, 0, -curl * 72 * side));
            Set($"{finger}2", Turn(0, 0, -curl * 95 * side));
        }
        var thumb = Curl(1);
        Set("Thumb1", Turn(0, -thumb * 40 * side, -thumb * 18 * side));
        Set("Thumb2", Turn(thumb * 40, 0, -thumb * 30 * side));
    }

    Quaternion AboveFloor(Quaternion turn, float slid)
    {
        var direction = Vector3.UnitZ.Turned(turn);
        var height = Wrist.Y + WristToGrip.Y - FloorRoom;
        foreach (var end in pose[Channel.Span].Values.Select(end => (end + slid) / 100))
            if (height + direction.Y * end < 0)
            {
                var rise = Math.Clamp(-height / end, -1, 1);
                var level = Vector3.Normalize(direction with { Y = 0 }) * MathF.Sqrt(1 - rise * rise);
                return Turning.Arc(direction, level with { Y = rise }) * turn;
            }
        return turn;
    }

    Vector3 Outside(Vector3 wrist)
    {
        var spine = Turning.Nearest(bones.PositionOf("SK_Hips"), bones.PositionOf("Face"), wrist);
        return spine + Vector3.Normalize(wrist - spine) * MathF.Max(TrunkRoom, Vector3.Distance(wrist, spine));
    }

    Quaternion Towards(float outwards, float up, float roll) => Turn(-up, outwards * side, -roll * side);

    void Put(string bone, Quaternion turn) => bones.Put(Bone(bone), turn * hang);
}
