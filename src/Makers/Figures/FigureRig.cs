using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// The bones of a heroine, and the weights with which they move a vertex. Chains whose names begin with "spring" are
/// simulated; the last bone of each only marks the tip.
/// </summary>
sealed class FigureRig
{
    public const int SkirtChains = 8;
    public const int SkirtJoints = 3;

    /// <summary>How far above and below a joint it shares a skirt with the one above.</summary>
    const float SoftBend = 0.03f;

    /// <summary>
    /// The bone at the middle of a bow's string, which clips pull back, and its distance from the grip at rest.
    /// </summary>
    public const string BowString = "BowString";
    public const float BraceHeight = 0.054f;

    /// <summary>The bones at both ends of the arrow. While no arrow is shown, both are in the grip.</summary>
    public const string ArrowNock = "ArrowNock", ArrowHead = "ArrowHead";

    /// <summary>How far above and below the joint a bent elbow is round, and where the forearm has taken on the turn of the hand.</summary>
    const float Elbow = 0.045f, Turned = 0.25f;

    readonly Body body;

    /// <summary>Whether a skirt covers the lap, and not only a coat or an apron over trousers.</summary>
    public bool HasLap { get; set; }

    /// <summary>Points of what is worn on the chest, where hands lie.</summary>
    public Vector3[] Front { get; set; } = [];

    /// <summary>Degrees by which the back bends forwards in every movement.</summary>
    public float Stoop { get; init; }

    public Rig Rig { get; } = new() { Roots = Rig.OfFigures };

    public FigureRig(Body body, Face face)
    {
        this.body = body;
        Rig.Add("SK_Hips", null, new(0, 0.53f, 0), 0.068f);
        Rig.Add("SK_Spine01", "SK_Hips", new(0, 0.605f, 0.004f), 0.045f);
        Rig.Add("SK_Spine02", "SK_Spine01", new(0, 0.69f, 0), 0.046f);
        Rig.Add("SK_Neck", "SK_Spine02", new(0, 0.812f, -0.010f));
        Rig.Add("SK_Head", "SK_Neck", new(0, 0.852f, -0.002f));
        // The middle of the face, for cameras to aim at.
        Rig.Add("Face", "SK_Head", HeadPosition(new(0, 0.45f, 0.1f)));
        // The centre of the sphere from which the face takes its normals.
        Rig.Add("F_Snm_Target", "SK_Head", HeadPosition(Face.ShadingCentre));
        foreach (var (side, name) in Sides)
        {
            // Glances turn the eye itself; scenes turn its offset, which rests at zero in its socket.
            var eye = HeadPosition(face.EyeBall(side));
            Rig.Add($"F_{name}_Socket", "SK_Head", eye);
            Rig.Add($"Offset_F_{name}_EYE", $"F_{name}_Socket", eye);
            Rig.Add($"F_{name}_EYE", $"Offset_F_{name}_EYE", eye);
            Rig.Add($"SK_{name}_Shoulder", "SK_Spine02", Side(new(0.018f, 0.780f, -0.006f), side));
            Rig.Add($"SK_{name}_UpperArm", $"SK_{name}_Shoulder", Side(body.LeftArm.Joints[0], side));
            Rig.Add($"SK_{name}_LowerArm", $"SK_{name}_UpperArm", Side(body.LeftArm.Joints[1], side));
            Rig.Add($"SK_{name}_Hand", $"SK_{name}_LowerArm", Side(body.LeftArm.Joints[2], side));
            // The game has them follow the forearm: they keep the elbow round.
            Rig.Add($"SK_{name}_LowerArm_Half", $"SK_{name}_UpperArm", Side(body.LeftArm.Joints[1], side));
            Rig.Add($"SK_{name}_LowerArm_Bent", $"SK_{name}_UpperArm", Side(body.LeftArm.Joints[1], side));
            foreach (var (finger, knuckle, joint) in Hand.Bones)
            {
                Rig.Add($"SK_{name}_{finger}1", $"SK_{name}_Hand", Side(HandPosition(knuckle), side));
                Rig.Add($"SK_{name}_{finger}2", $"SK_{name}_{finger}1", Side(HandPosition(joint), side));
            }
            Rig.Add($"SK_{name}_Weapon", $"SK_{name}_Hand", Side(HandPosition(GripPosition), side));
            Rig.Add($"SK_{name}_UpperLeg", "SK_Hips", Side(body.LeftLeg.Joints[0], side), 0.050f);
            Rig.Add($"SK_{name}_LowerLeg", $"SK_{name}_UpperLeg", Side(body.LeftLeg.Joints[1], side), 0.038f);
            Rig.Add($"SK_{name}_Foot", $"SK_{name}_LowerLeg", Side(body.LeftLeg.Joints[2], side));
            Rig.Add($"SK_{name}_Toes", $"SK_{name}_Foot", Side(new(body.LeftLeg.Joints[2].X, 0.008f, 0.048f), side));
        }
        Rig.Add(BowString, "SK_L_Weapon", HandPosition(GripPosition + Vector3.UnitY * BraceHeight));
        Rig.Add(ArrowNock, "SK_L_Weapon", HandPosition(GripPosition));
        Rig.Add(ArrowHead, "SK_L_Weapon", HandPosition(GripPosition));
        Rig.Add("F_Attach_Effect_WING", "SK_Spine02", new(0, 0.76f, -0.06f));
    }

    /// <summary>Where a hand holds things, in its own space.</summary>
    public static readonly Vector3 GripPosition = new(-0.0105f, -0.030f, 0.002f);

    public static readonly (int Side, string Name)[] Sides = [(1, "L"), (-1, "R")];

    public static string NameOf(int side) => Sides[side > 0 ? 0 : 1].Name;

    /// <summary>Converts a point from the head's own measure (chin 0, crown 1) to the figure's.</summary>
    public static Vector3 HeadPosition(Vector3 position) => new Vector3(0, Body.Chin, 0.006f) + position * Body.HeadHeight;

    /// <summary>From the left hand's own space to where it hangs at the end of the arm.</summary>
    public Vector3 HandPosition(Vector3 position) => Vector3.Transform(position, HandMatrix);

    public Matrix4x4 HandMatrix
    {
        get
        {
            var arm = Vector3.Normalize(body.LeftArm.Joints[2] - body.LeftArm.Joints[1]);
            var front = Vector3.Normalize(Vector3.UnitZ - arm * arm.Z);
            var back = Vector3.Cross(-arm, front);
            var wrist = body.LeftArm.Joints[2] - arm * 0.002f;
            return new(back.X, back.Y, back.Z, 0, -arm.X, -arm.Y, -arm.Z, 0, front.X, front.Y, front.Z, 0, wrist.X,
                wrist.Y, wrist.Z, 1);
        }
    }

    /// <summary>
    /// Adds chains of bones below a parent, and returns a function that gives the bone weights of a point. Chains are
    /// placed at angles, in degrees; joints at falls.
    /// </summary>
    public Func<float, float, Influences> AddChains(
        string name, string parent, float[] angles, float[] falls, Func<float, float, Vector3> position)
    {
        for (var chain = 0; chain < angles.Length; chain++)
            for (var joint = 0; joint < falls.Length; joint++)
                Rig.Add($"spring{name}{chain}_{joint + 1}",
                    joint == 0 ? parent : $"spring{name}{chain}_{joint}", position(angles[chain], falls[joint]));
        var root = Influences.Of(Rig[parent]);
        var first = Rig[$"spring{name}0_1"];
        return (angle, fall) =>
        {
            // The two nearest chains share a place by its distance from them.
            var ranked = Enumerable.Range(0, angles.Length)
                .Select(chain => (Chain: chain, Distance: MathF.Abs(MathF.IEEERemainder(angle - angles[chain], 360))))
                .OrderBy(pair => pair.Distance).Take(2).ToArray();
            var near = Level(ranked[0].Chain);
            return ranked.Length == 1 ? near : Influences.Blend(near, Level(ranked[1].Chain),
                ranked[0].Distance / (ranked[0].Distance + ranked[1].Distance + 0.01f));

            Influences Level(int chain)
            {
                var result = root;
                for (var joint = 0; joint < falls.Length; joint++)
                {
                    var soft = (joint + 1 < falls.Length
                        ? falls[joint + 1] - falls[joint] : falls[joint] - falls[joint - 1]) * 0.5f;
                    result = Influences.Blend(result, Influences.Of(first + chain * falls.Length + joint),
                        Easing.Step(falls[joint] - soft * 0.4f, falls[joint] + soft, fall));
                }
                return result;
            }
        };
    }

    /// <summary>Where the cloth ends below each chain of the skirt.</summary>
    public Vector3[] SkirtEnds { get; } = new Vector3[SkirtChains];

    /// <summary>Adds the chains that a skirt hangs on, spread around the hips.</summary>
    public void AddSkirt(Func<float, float, Vector3> hang, float top, float bottom, Func<float, Vector3> edge)
    {
        for (var chain = 0; chain < SkirtChains; chain++)
            SkirtEnds[chain] = edge(chain * MathF.Tau / SkirtChains);
        for (var chain = 0; chain < SkirtChains; chain++)
            for (var joint = 1; joint <= SkirtJoints; joint++)
                Rig.Add($"springSkirt{chain}_{joint}", joint == 1 ? "SK_Hips" : $"springSkirt{chain}_{joint - 1}",
                    hang(chain * MathF.Tau / SkirtChains, SkirtHeight(joint, top, bottom)));
    }

    static float SkirtHeight(int joint, float top, float bottom) => float.Lerp(top, bottom, (joint - 0.7f) / SkirtJoints);

    /// <summary>The heights at which each joint below the first begins to bend a skirt, and has bent it, from above.</summary>
    public static IEnumerable<float> SkirtBends(float top, float bottom) => Enumerable.Range(2, SkirtJoints - 1)
        .Select(joint => SkirtHeight(joint, top, bottom)).SelectMany(static height => (float[])[height + SoftBend, height - SoftBend]);

    /// <summary>The lower end of chains whose last joint is at a height.</summary>
    public static float SkirtBottom(float top, float lastJoint) => top - (top - lastJoint) * SkirtJoints / (SkirtJoints - 0.7f);

    public Influences Trunk(Vector3 position)
    {
        (string Bone, float From)[] levels =
            [("SK_Hips", 0), ("SK_Spine01", 0.600f), ("SK_Spine02", 0.685f), ("SK_Neck", 0.815f), ("SK_Head", 0.850f)];
        var result = Influences.Of(Rig["SK_Hips"]);
        for (var level = 1; level < levels.Length; level++)
        {
            var soft = level < 3 ? 0.030f : 0.012f;
            result = Influences.Blend(result, Influences.Of(Rig[levels[level].Bone]),
                Easing.Step(levels[level].From - soft, levels[level].From + soft, position.Y));
        }
        var shoulder = 0.75f * Easing.Step(0.030f, 0.070f, MathF.Abs(position.X)) * Easing.Step(0.735f, 0.775f, position.Y)
            * (1 - Easing.Step(0.80f, 0.83f, position.Y));
        return Influences.Blend(result, Influences.Of(Rig[position.X > 0 ? "SK_L_Shoulder" : "SK_R_Shoulder"]), shoulder);
    }

    public Influences UpperArm(int side) => Influences.Of(Rig[$"SK_{NameOf(side)}_UpperArm"]);

    /// <summary>Adds the bones that carry a cape before, outside and behind each shoulder. The game has them follow the arm.</summary>
    public void AddCape()
    {
        const float FromJoint = 0.01f;
        foreach (var (side, name) in Sides)
            foreach (var (index, towards) in ((Vector3[])[Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitZ]).Index())
                Rig.Add($"SK_{name}_UpperArm_Cape{index}", $"SK_{name}_Shoulder", Side(body.LeftArm.Joints[0] + towards * FromJoint, side));
    }

    /// <summary>What lies around a shoulder: a quarter turn leads from one of its bones to the next.</summary>
    public Influences Cape(Vector3 position, int side)
    {
        // Over the shoulder itself, what is before it and what is behind it meet softly.
        const float Soft = 0.01f;
        var from = Side(position, side) - body.LeftArm.Joints[0];
        var quarters = MathF.Atan2(MathF.Max(0, from.X) + Soft, from.Z) / (MathF.PI / 2);
        var first = Math.Min(1, (int)quarters);
        return Influences.Blend(Part(first), Part(first + 1), quarters - first);

        Influences Part(int index) => Influences.Of(Rig[$"SK_{NameOf(side)}_UpperArm_Cape{index}"]);
    }

    public Influences Arm(Vector3 position, int side)
    {
        var name = NameOf(side);
        var t = Along(body.LeftArm, Side(position, side));
        var fromElbow = t - body.LeftArm.Bend;
        var result = Influences.Blend(Influences.Of(Rig[$"SK_{name}_Shoulder"]), UpperArm(side), Easing.Step(-0.16f, -0.02f, t));
        result = Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_LowerArm_Half"]), Math.Clamp(1 + fromElbow / Elbow, 0, 1));
        result = Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_LowerArm_Bent"]), Math.Clamp(fromElbow / Elbow, 0, 1));
        result = Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_LowerArm"]), Easing.Step(Elbow, Turned, fromElbow));
        return Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_Hand"]), Easing.Step(0.97f, 1.03f, t));
    }

    /// <summary>Cuffs and plates below the elbow, which keep their form in a bent arm.</summary>
    public Influences Forearm(Vector3 position, int side) => Influences.Blend(Influences.Of(Rig[$"SK_{NameOf(side)}_LowerArm"]),
        Influences.Of(Rig[$"SK_{NameOf(side)}_Hand"]), Easing.Step(0.97f, 1.03f, Along(body.LeftArm, Side(position, side))));

    public Influences Leg(Vector3 position, int side)
    {
        var name = NameOf(side);
        var t = Along(body.LeftLeg, Side(position, side));
        var bend = body.LeftLeg.Bend;
        var result =
            Influences.Blend(Influences.Of(Rig["SK_Hips"]), Influences.Of(Rig[$"SK_{name}_UpperLeg"]),
                Easing.Step(-0.10f, 0.08f, t));
        result = Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_LowerLeg"]), Easing.Step(bend - 0.05f, bend + 0.05f, t));
        return Influences.Blend(result, Influences.Of(Rig[$"SK_{name}_Foot"]), Easing.Step(0.95f, 1.03f, t));
    }

    /// <summary>Cloth that spans between the thighs: each half goes with its own.</summary>
    public Influences BetweenLegs(Vector3 position) => Influences.Blend(Influences.Of(Rig["SK_R_UpperLeg"]),
        Influences.Of(Rig["SK_L_UpperLeg"]), Easing.Step(-0.03f, 0.03f, position.X));

    public Influences Shoe(Vector3 position, int side)
    {
        var name = NameOf(side);
        var foot = Influences.Blend(Influences.Of(Rig[$"SK_{name}_LowerLeg"]), Influences.Of(Rig[$"SK_{name}_Foot"]),
            1 - Easing.Step(0.050f, 0.075f, position.Y) * 0.6f);
        return Influences.Blend(foot, Influences.Of(Rig[$"SK_{name}_Toes"]), Easing.Step(0.035f, 0.062f, position.Z));
    }

    public Influences Finger(string finger, float along, int side)
    {
        var name = NameOf(side);
        var hand = Influences.Of(Rig[$"SK_{name}_Hand"]);
        if (finger == "")
            return hand;
        var first = Influences.Blend(hand, Influences.Of(Rig[$"SK_{name}_{finger}1"]), Easing.Step(-0.15f, 0.15f, along));
        return Influences.Blend(first, Influences.Of(Rig[$"SK_{name}_{finger}2"]), Easing.Step(0.35f, 0.55f, along));
    }

    public Influences Skirt(Vector3 position, float top, float bottom)
    {
        var around = MathF.Atan2(position.X, position.Z) / MathF.Tau * SkirtChains + SkirtChains;
        var chain = (int)around;
        var result = Influences.Blend(Level(chain), Level(chain + 1), around - chain);
        return Influences.Blend(Trunk(position), result, Easing.Step(top - 0.005f, top - 0.075f, position.Y));

        Influences Level(int index)
        {
            var bone = Influences.Of(Rig["SK_Hips"]);
            for (var joint = 1; joint <= SkirtJoints; joint++)
            {
                var height = SkirtHeight(joint, top, bottom);
                bone = Influences.Blend(bone, Influences.Of(Rig[$"springSkirt{index % SkirtChains}_{joint}"]),
                    Easing.Step(height + SoftBend, height - SoftBend, position.Y));
            }
            return bone;
        }
    }

    static float Along(Limb limb, Vector3 position)
    {
        var first = Vector3.Distance(limb.Joints[0], limb.Joints[1]);
        var second = Vector3.Distance(limb.Joints[1], limb.Joints[2]);
        var upper = Vector3.Dot(position - limb.Joints[0], (limb.Joints[1] - limb.Joints[0]) / first);
        return upper < first
            ? upper / (first + second)
            : (first + MathF.Max(0, Vector3.Dot(position - limb.Joints[1], (limb.Joints[2] - limb.Joints[1]) / second)))
                / (first + second);
    }

    static Vector3 Side(Vector3 position, int side) => position with { X = position.X * side };
}
