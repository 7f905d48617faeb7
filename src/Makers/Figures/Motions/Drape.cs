using System.Numerics;
using static Nerith.Makers.Figures.Motions.Turning;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Rest positions of hair and cloth in a pose. In the game a simulation adds the swing.</summary>
static class Drape
{
    /// <summary>The part of a leg's rotation that a skirt follows.</summary>
    const float Slack = 0.8f;

    /// <summary>
    /// Cloth sags between its chains, so these keep above the floor; a wide mantle's one chain and folds by more.
    /// </summary>
    const float FloorRoom = 0.03f, MantleRoom = 0.07f, FoldRoom = 0.05f;

    /// <summary>How far behind the spine hands are behind the back, and how far before them a mantle lies.</summary>
    const float HandsBehind = 0.06f, HandRoom = 0.016f;

    /// <summary>How far beside the spine hands are folded, at most, and from where on they swing past a mantle's edge.</summary>
    const float HandsFolded = 0.07f, HandsBeside = 0.095f;

    /// <summary>How far behind the hips a mantle hangs.</summary>
    const float MantleBehindHips = 0.13f;

    /// <summary>How far before the bones of a lifted leg cloth lies that its knee pushes up.</summary>
    const float LegRoom = 0.056f;

    /// <summary>
    /// In a spin of <c>FastSpin</c> degrees a second, a skirt opens by <c>Flare</c> degrees. Faster spins open it no
    /// further.
    /// </summary>
    const float Flare = 9, FastSpin = 900;

    /// <summary>
    /// On a seated figure: how far cloth lies around the knees, how much further before them if it is short, how far it reaches to
    /// each side, and how far it lies behind the hips: a gown, under which nobody wears trousers, lies closer.
    /// </summary>
    const float KneeRoom = 0.075f, ShortKneeRoom = 0.04f, LapWidth = 0.105f, HipRoom = 0.036f, GownHipRoom = 0.012f;

    /// <summary>How far below the top of the lap cloth is that has reached the front of the knees.</summary>
    const float KneeRound = 0.02f;

    /// <summary>How far above the knees of a seated figure a coat or an apron lies over trousers, and how far it reaches to each side.</summary>
    const float TrousersRoom = 0.052f, TrousersWidth = 0.12f;

    /// <summary>How far above and before the knees of a seated figure a skirt down to the feet lies, which its weight draws over them.</summary>
    const float GownRoom = 0.028f;

    /// <summary>The length of a skirt, in thighs, above which it is a gown down to the feet.</summary>
    const float LongestCoat = 1.35f;

    /// <summary>How much of a skirt's last piece fits beneath the thighs, and how far one to the feet falls behind the knees.</summary>
    const float LongestSeat = 0.22f, FallBehindKnees = 0.08f;

    /// <summary>The share of a tilt of the head that hanging hair makes up for.</summary>
    const float HairWeight = 0.88f;

    static readonly Vector3 Down = -Vector3.UnitY;

    /// <summary>
    /// Lets hair and mantles hang down when the figure bends, but only partly, as they lie on the back.
    /// </summary>
    /// <remarks>In everyday clips the head moves slowly, and long hair hardly follows its nods and tilts.</remarks>
    public static void Hang(Skeleton bones, Pose pose)
    {
        var head = bones.Rig["SK_Head"];
        var chest = bones.Rig["SK_Spine02"];
        // On a back that is bent far down they lie as far as the hips, and hang from there.
        var bowed = pose.Has(Channel.Body) ? 0 : Easing.Step(0.85f, 0.45f, Vector3.UnitY.Turned(bones.World(chest)).Y);
        foreach (var bone in bones.Rig.Bones.Where(bone => bone.Name.StartsWith("spring")
            && (bone.Parent == head || bone.Parent == chest)))
        {
            var carrier = bones.World(bone.Parent);
            if (bowed > 0 && bone.Name.StartsWith("springMantle"))
            {
                var index = bones.Rig[bone.Name];
                var hips = bones.PositionOf("SK_Hips") + (MantleBehindHips * -Vector3.UnitZ).Turned(bones.World("SK_Hips"));
                var atRest = bones.Rest("SK_Hips") - MantleBehindHips * Vector3.UnitZ - bone.Position;
                bones.Set(bone.Name, Arc(atRest, (hips - bones.PositionOf(index)).TurnedBack(carrier), bowed));
                carrier = bones.World(index);
            }
            var turn = bone.Parent == head && !pose.Has(Channel.Body)
                ? Arc(Down, Vector3.Normalize(Down + Down.Turned(bones.World(chest))).TurnedBack(carrier), HairWeight)
                : Arc(Down, Vector3.Lerp(Down, Down.Turned(bones.World("SK_Hips")), bowed).TurnedBack(carrier), float.Lerp(0.5f, 1, bowed));
            // A mantle lies on the back as far as its second joint.
            bones.Set(bone.Parent == head ? bone.Name : bone.Name[..^1] + "2", turn);
        }
        var moved = Vector3.Zero;
        foreach (var (index, bone) in bones.Rig.Bones.Index().Where(bone => bone.Item.Name.StartsWith("springMantle")))
        {
            // The last piece goes on as the one before it, and is longer.
            var next = bones.Rig.Bones.FirstOrDefault(other => other.Parent == index);
            var piece = next is null ? (bone.Position - bones.Rig.Bones[bone.Parent].Position) * 1.6f : next.Position - bone.Position;
            var turn = bones.World(index);
            var backwards = -Vector3.UnitZ.Turned(bones.World(chest));
            // Below the hands it returns to where it would hang without them.
            var hanging = piece.Turned(turn);
            var pressed = backwards * PressedByHands(bones, bones.PositionOf(index), hanging + moved, backwards);
            turn = Arc(hanging, hanging + moved - pressed) * turn;
            moved = pressed;
            bones.Put(bone.Name, Spread(piece.Turned(turn), bones.PositionOf(index).Y - MantleRoom, backwards) * turn);
        }
    }

    /// <summary>
    /// How far the end of a mantle's piece gives way to hands that are folded behind the back, which would reach through it.
    /// </summary>
    static float PressedByHands(Skeleton bones, Vector3 position, Vector3 piece, Vector3 backwards)
    {
        var pressed = 0f;
        foreach (var (_, name) in FigureRig.Sides)
        {
            var hand = bones.PositionOf($"SK_{name}_Weapon");
            var share = (hand.Y - position.Y) / piece.Y;
            var place = (hand - bones.PositionOf("SK_Spine01")).TurnedBack(bones.World("SK_Spine02"));
            if (share is < 0.2f or > 1.2f || -place.Z < HandsBehind)
                continue;
            pressed = MathF.Max(pressed, Easing.Step(HandsBeside, HandsFolded, MathF.Abs(place.X))
                * (Vector3.Dot(position + piece * share - hand, backwards) + HandRoom) / share);
        }
        return pressed;
    }

    /// <summary>
    /// Cloth gives way to the legs: above, each chain swings along with the thigh that pushes it most, below with the
    /// shin. What would reach into the floor spreads out on it.
    /// </summary>
    public static void Skirt(Skeleton bones, Pose pose, FigureRig figure)
    {
        if (!bones.Rig.Has(Joint(0, 1)))
            return;
        var hips = bones.World("SK_Hips");
        var flare = Flare * MathF.Min(1, MathF.Abs(pose.Speed(Channel.Spin, 0)) / FastSpin);
        var seated = pose.Has(Channel.Body) ? 0 : Seated(bones);
        var kneeling = pose.Has(Channel.Body) ? 0 : FigureRig.Sides.Max(side => Kneeling(bones, side.Side));
        var settled = MathF.Max(seated, kneeling);
        for (var chain = 0; chain < FigureRig.SkirtChains; chain++)
        {
            var (sin, cos) = MathF.SinCos(chain * MathF.Tau / FigureRig.SkirtChains);
            var outwards = new Vector3(sin, 0, cos);
            var high = Pushed(bones, outwards, "UpperLeg");
            var low = Pushed(bones, outwards, "LowerLeg");
            var first = bones.Rest(Joint(chain, 1));
            var second = bones.Rest(Joint(chain, 2));
            var aboveKnee = (first.Y - bones.Rest("SK_L_LowerLeg").Y) / (first.Y - second.Y);
            var lap = settled == 0 ? [] : kneeling > seated ? OverKnee(bones, figure, chain) : OverLap(bones, figure, chain, outwards);
            for (var joint = 1; joint <= FigureRig.SkirtJoints; joint++)
            {
                var name = Joint(chain, joint);
                var turn = hips * Arc(Down, outwards, flare / 90)
                    * Quaternion.Slerp(high, low, Math.Clamp(joint - aboveKnee, 0, 1));
                var piece = joint < FigureRig.SkirtJoints
                    ? bones.Rest(Joint(chain, joint + 1)) - bones.Rest(name)
                    : figure.SkirtEnds[chain] - bones.Rest(name);
                if (settled > 0)
                {
                    if (joint > 1)
                        bones.Shift(name, (lap[joint - 2] - bones.PositionOf(name)) * settled);
                    turn = Quaternion.Slerp(turn, Arc(piece, lap[joint - 1] - bones.PositionOf(name)), settled);
                }
                // A seated figure has too long cloth tucked in beneath it. The folds behind a chain then lie below it.
                var away = (outwards + 3 * seated * Vector3.UnitZ).Turned(hips);
                var height = bones.PositionOf(name).Y - seated * MathF.Max(0, -cos) * FoldRoom;
                turn = Quaternion.Slerp(OverKnees(bones, bones.PositionOf(name), piece.Turned(turn), outwards), Quaternion.Identity, settled)
                    * turn;
                bones.Put(name, Spread(piece.Turned(turn), height, away) * turn);
            }
        }
    }

    /// <summary>
    /// Lifts a skirt's piece that would hang through a lifted leg: until it has passed the knee, it leads over that, and
    /// then over the foot.
    /// </summary>
    static Quaternion OverKnees(Skeleton bones, Vector3 position, Vector3 piece, Vector3 outwards)
    {
        var hips = bones.World("SK_Hips");
        var across = Vector3.UnitX.Turned(hips);
        var hanging = piece - across * Vector3.Dot(piece, across);
        var lifted = 0f;
        foreach (var (side, name) in FigureRig.Sides)
        {
            var hip = bones.PositionOf($"SK_{name}_UpperLeg");
            var knee = bones.PositionOf($"SK_{name}_LowerLeg");
            // The chains before the leg go up with it, those beside it and before the other leg only in part.
            var share = Easing.Step(-0.2f, 0.6f, outwards.Z) * Easing.Step(-0.9f, -0.1f, outwards.X * side)
                * Easing.Step(0.2f, 0.45f, Vector3.Dot(Vector3.Normalize(knee - hip), Vector3.UnitZ.Turned(hips)));
            if (share == 0)
                continue;
            var hasPassed = Vector3.Dot(position - knee, knee - hip) > 0;
            var (from, to) = hasPassed ? (knee, bones.PositionOf($"SK_{name}_Foot")) : (hip, knee);
            var over = to + Vector3.Normalize(Vector3.Cross(to - from, across)) * LegRoom - position;
            over -= across * Vector3.Dot(over, across);
            var angle = MathF.Atan2(Vector3.Dot(Vector3.Cross(over, hanging), across), Vector3.Dot(over, hanging));
            lifted = MathF.Max(lifted, angle * share * Easing.Step(0.02f, 0.06f, over.Length()));
        }
        return Quaternion.CreateFromAxisAngle(across, -lifted);
    }

    static string Joint(int chain, int joint) => $"springSkirt{chain}_{joint}";

    /// <summary>How far the figure sits, from 0 to 1. It is measured by how level both thighs are.</summary>
    static float Seated(Skeleton bones) =>
        Easing.Step(0.6f, 0.9f, FigureRig.Sides.Min(side => Down.Turned(bones.World($"SK_{side.Name}_UpperLeg")).Z));

    /// <summary>How far the figure kneels on one knee, from 0 to 1, with the leg of a side before it.</summary>
    static float Kneeling(Skeleton bones, int raised) =>
        Easing.Step(0.6f, 0.9f, Down.Turned(bones.World($"SK_{FigureRig.NameOf(raised)}_UpperLeg")).Z)
            * Easing.Step(0.2f, 0.14f, bones.PositionOf($"SK_{FigureRig.NameOf(-raised)}_LowerLeg").Y);

    /// <summary>
    /// Where a chain of the skirt leads while the figure kneels on one knee: the places of its second and third joint, and of its end.
    /// Cloth lies on the raised thigh and falls from its knee, hangs around the other leg, and what is too long spreads on the floor.
    /// </summary>
    static Vector3[] OverKnee(Skeleton bones, FigureRig figure, int chain)
    {
        var side = Kneeling(bones, 1) > Kneeling(bones, -1) ? 1 : -1;
        var (raised, other) = (FigureRig.NameOf(side), FigureRig.NameOf(-side));
        var thigh = bones.PositionOf($"SK_{raised}_UpperLeg");
        var knee = bones.PositionOf($"SK_{raised}_LowerLeg");
        var seat = bones.PositionOf($"SK_{other}_UpperLeg");
        var rest = bones.PositionOf($"SK_{other}_LowerLeg");
        var heel = bones.PositionOf($"SK_{other}_Foot");
        var isGown = Length(bones) > LongestCoat;
        // Counted from the front towards the raised leg. Each way leads along places that lie beside, above and before a joint (with
        // "beside" towards the side of the raised leg), and ends on the floor.
        Vector3[] way = (side > 0 ? chain : (FigureRig.SkirtChains - chain) % FigureRig.SkirtChains) switch
        {
            0 when isGown => [At(knee, -0.040f, 0.040f, 0.01f), At(knee, -0.036f, 0.012f, 0.054f), Floor(knee, -0.045f, 0.060f)],
            1 when isGown => [At(knee, 0.044f, 0.036f, 0.01f), At(knee, 0.040f, 0.008f, 0.054f), Floor(knee, 0.060f, 0.055f)],
            // The edge of a coat slips off the thigh.
            0 => [At(knee, -0.026f, KneeRoom, 0.01f), At(knee, -0.026f, 0.01f, KneeRoom), Floor(knee, -0.036f, 0.08f)],
            1 => [At(knee, 0.060f, 0.044f, 0), At(knee, 0.066f, -0.01f, 0.05f), Floor(knee, 0.080f, 0.02f)],
            2 => [At(Vector3.Lerp(thigh, knee, 0.45f), 0.062f, -0.01f, 0), Floor(Vector3.Lerp(thigh, knee, 0.55f), 0.095f, 0)],
            3 => [At(thigh, 0.045f, -0.03f, -0.070f), Floor(thigh, 0.075f, -0.120f)],
            4 => [At(seat, 0.040f, -0.03f, -0.100f), At(heel, 0.02f, 0.045f, -0.045f), Floor(heel, 0.02f, -0.130f)],
            5 => [At(seat, -0.045f, -0.03f, -0.075f), At(heel, -0.050f, 0.02f, -0.01f), Floor(heel, -0.075f, -0.04f)],
            6 => [At(seat, -0.062f, -0.05f, 0.01f), At(rest, -0.065f, 0, -0.05f), Floor(rest, -0.09f, -0.05f)],
            _ => [At(Vector3.Lerp(seat, rest, 0.5f), -0.02f, 0, 0.058f), At(rest, -0.025f, 0, 0.055f), Floor(rest, -0.03f, 0.08f)],
        };
        var end = way[^1] + Vector3.Normalize((way[^1] - (thigh + seat) / 2) with { Y = 0 });
        Vector3[] course = [bones.PositionOf(Joint(chain, 1)), .. way, end];
        var second = Piece(bones, chain, 1);
        var third = second + Piece(bones, chain, 2);
        return [Along(second), Along(third), Along(third + Vector3.Distance(bones.Rest(Joint(chain, 3)), figure.SkirtEnds[chain]))];

        Vector3 At(Vector3 joint, float beside, float above, float before) => joint + new Vector3(beside * side, above, before);

        Vector3 Floor(Vector3 joint, float beside, float before) => At(joint, beside, 0, before) with { Y = FloorRoom };

        Vector3 Along(float length)
        {
            for (var corner = 1; ; corner++)
            {
                var part = Vector3.Distance(course[corner - 1], course[corner]);
                if (length <= part || corner == course.Length - 1)
                    return Vector3.Lerp(course[corner - 1], course[corner], length / part);
                length -= part;
            }
        }
    }

    /// <summary>
    /// Where a chain of the skirt leads while the figure sits: the places of its second and third joint, and of its end. Cloth in front
    /// lies on the thighs and falls from the knees; what hangs behind is sat on.
    /// </summary>
    static Vector3[] OverLap(Skeleton bones, FigureRig figure, int chain, Vector3 outwards)
    {
        var waist = bones.PositionOf(Joint(chain, 1));
        var last = Vector3.Distance(bones.Rest(Joint(chain, 3)), figure.SkirtEnds[chain]);
        var length = Length(bones);
        // The last joint of a short skirt has a long way back from the knees, which overtake it when the figure stands up.
        var before = KneeRoom + ShortKneeRoom * Easing.Step(0.75f, 0.5f, length);
        // It is highest between the thighs, and slopes down over them to both sides. A gown lies close all over.
        var above = !figure.HasLap ? TrousersRoom : length > LongestCoat ? KneeRoom : KneeRoom * MathF.Abs(outwards.Z);
        var knee = (bones.PositionOf("SK_L_LowerLeg") + bones.PositionOf("SK_R_LowerLeg")) / 2
            + new Vector3(outwards.X * (figure.HasLap ? LapWidth : TrousersWidth), outwards.Z * above, outwards.Z * before);
        var satOn = Easing.Step(-0.1f, -0.6f, outwards.Z);
        // Over trousers it lies as far as it goes.
        if (!figure.HasLap && satOn == 0)
        {
            var reach = MathF.Min(1, (Piece(bones, chain, 1) + Piece(bones, chain, 2)) / Vector3.Distance(waist, knee));
            var lying = OnTrousers(reach);
            var ahead = knee + 0.02f * Down - lying;
            return [OnTrousers(reach / 2), lying,
                lying + last * Vector3.Normalize(Vector3.Lerp(Down * last, ahead, MathF.Min(1, ahead.Length() / last)))];
        }
        // A skirt down to the feet hangs from the knees all around.
        if (length > LongestCoat)
        {
            var lap = knee - (KneeRoom - GownRoom) * MathF.Max(0, outwards.Z) * new Vector3(0, 1, 1);
            // It ends at the floor: what is longer hangs in folds between the knees and the shins.
            var fall = MathF.Min(Piece(bones, chain, 2), MathF.Max(0, knee.Y - last - FloorRoom));
            var shin = knee + Down * float.Lerp(fall, FallBehindKnees, satOn);
            return [Vector3.Lerp(lap, OnThighs(waist, knee, outwards.Z, GownHipRoom), satOn), shin, shin + Down * last];
        }
        // What is too long to end beneath the thighs hangs down behind the knees.
        var fitting = MathF.Min(last, LongestSeat);
        var beneath = new Vector3(0, -MathF.Sqrt(last * last - fitting * fitting), fitting);
        // Cloth turns downwards in a curve, not at an edge.
        var seat = knee - Vector3.UnitZ * fitting * satOn;
        var edge = seat + KneeRound * MathF.Max(0, outwards.Z) * Down;
        return [OnThighs(waist, seat, outwards.Z, HipRoom), edge, edge + Vector3.Lerp(Down * last, beneath, satOn)];

        Vector3 OnTrousers(float share) => Vector3.Lerp(waist, knee, share) with { Y = float.Lerp(waist.Y, knee.Y, MathF.Sqrt(share)) };
    }

    /// <summary>The length of a skirt in thighs, from the first joint of its front chain to the last.</summary>
    static float Length(Skeleton bones) =>
        (Piece(bones, 0, 1) + Piece(bones, 0, 2)) / Vector3.Distance(bones.Rest("SK_L_UpperLeg"), bones.Rest("SK_L_LowerLeg"));

    static float Piece(Skeleton bones, int chain, int joint) =>
        Vector3.Distance(bones.Rest(Joint(chain, joint)), bones.Rest(Joint(chain, joint + 1)));

    /// <summary>A place on a chain's way from the waist to the knees: down, then along the thighs, and at the back around the hips.</summary>
    static Vector3 OnThighs(Vector3 waist, Vector3 knee, float front, float hipRoom) => new(
        (waist.X + knee.X) * 0.62f,
        float.Lerp(waist.Y, knee.Y, 0.77f - 0.07f * front),
        float.Lerp(waist.Z, knee.Z, 0.2f + (front > 0 ? 0.45f : 0.3f) * front) - hipRoom * MathF.Max(0, -front));

    static Quaternion Spread(Vector3 piece, float height, Vector3 outwards)
    {
        var lowest = MathF.Max(FloorRoom - height, -piece.Length());
        if (piece.Y >= lowest)
            return Quaternion.Identity;
        var level = Vector3.Normalize((piece + outwards * (lowest - piece.Y)) with { Y = 0 })
            * MathF.Sqrt(MathF.Max(0, piece.LengthSquared() - lowest * lowest));
        return Arc(piece, level with { Y = lowest });
    }

    static Quaternion Pushed(Skeleton bones, Vector3 outwards, string leg)
    {
        var hips = bones.World("SK_Hips");
        // Cloth that nothing pushes hangs straight down, whichever way the hips are bent.
        var result = Arc(Down, Down.TurnedBack(hips), 0.7f);
        var most = 0f;
        foreach (var (side, name) in FigureRig.Sides)
        {
            var line = Down.Turned(bones.World($"SK_{name}_{leg}")).TurnedBack(hips);
            var aside = line with { Y = 0 };
            if (aside.Length() < 0.02f)
                continue;
            var share = Easing.Step(-0.35f, 0.5f, Vector3.Dot(Vector3.Normalize(aside), outwards))
                * Math.Clamp(0.8f + 0.6f * outwards.X * side, 0.3f, 1);
            if (share * aside.Length() > most)
            {
                result = Arc(Down, line, share * Slack);
                most = share * aside.Length();
            }
        }
        return result;
    }
}
