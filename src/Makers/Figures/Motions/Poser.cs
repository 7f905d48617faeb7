using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Turns what poses say into the turns of all bones. Feet stand where the pose puts them; the legs follow.</summary>
sealed class Poser(FigureRig figure)
{
    const float Degree = MathF.PI / 180;

    /// <summary>A skirt flares by itself, and has only this share of a leg's swing to go.</summary>
    const float Slack = 0.76f;

    readonly Rig rig = figure.Rig;
    readonly Bone[] hanging = [.. figure.Rig.Bones.Where(bone =>
        bone.Name.StartsWith("spring") && figure.Rig.Bones[bone.Parent].Name is "SK_Head" or "SK_Spine02")];
    readonly Quaternion[] world = new Quaternion[figure.Rig.Bones.Count];
    readonly Quaternion[] local = new Quaternion[figure.Rig.Bones.Count];
    Vector3 move;

    /// <summary>The turn of every bone against its parent, and where the hips are against their rest.</summary>
    public (Quaternion[] Turns, Vector3 Move) At(Func<Channel, float[]> pose)
    {
        Array.Fill(local, Quaternion.Identity);
        var place = pose(Channel.Move);
        move = new Vector3(Get(place, 0), Get(place, 1), Get(place, 2)) / 100;
        Set("SK_Hips", Trunk(pose(Channel.Hips)));
        Set("SK_Spine01", Trunk(pose(Channel.Waist)));
        Set("SK_Spine02", Trunk(pose(Channel.Chest)));
        Set("SK_Neck", Trunk(pose(Channel.Neck)));
        Set("SK_Head", Trunk(pose(Channel.Head)));
        foreach (var (side, name) in FigureRig.Sides)
        {
            Arm(side, name, pose);
            Leg(side, name, pose(side > 0 ? Channel.FootL : Channel.FootR));
        }
        Hang();
        Skirt();
        return ([.. local], move);
    }

    void Arm(int side, string name, Func<Channel, float[]> pose)
    {
        var shoulder = pose(side > 0 ? Channel.ShoulderL : Channel.ShoulderR);
        var arm = pose(side > 0 ? Channel.ArmL : Channel.ArmR);
        var hand = pose(side > 0 ? Channel.HandL : Channel.HandR);
        var grip = pose(side > 0 ? Channel.GripL : Channel.GripR);
        Set($"SK_{name}_Shoulder", Turn(0, -Get(shoulder, 1) * side, Get(shoulder, 0) * side));
        // Bones rest with the arm held out; angles are meant for an arm that hangs.
        var hang = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -side * 38 * Degree);
        var back = Quaternion.Inverse(hang);
        var raise = Turn(-Get(arm, 0), 0, 0) * Turn(0, 0, Get(arm, 1) * side) * Turn(0, -Get(arm, 2) * side, 0);
        Set($"SK_{name}_UpperArm", raise * hang);
        // The forearm takes a share of the hand's roll, or the wrist would be wrung thin.
        var roll = -Get(hand, 2) * side;
        Set($"SK_{name}_LowerArm", back * Turn(-Get(arm, 3), 0, 0) * Turn(0, roll * 0.45f, 0) * hang);
        Set($"SK_{name}_Hand", back * Turn(-Get(hand, 1), roll * 0.55f, -Get(hand, 0) * side) * hang);
        var weapon = pose(side > 0 ? Channel.WeaponL : Channel.WeaponR);
        Set($"SK_{name}_Weapon", back * Turn(Get(weapon, 1), 0, Get(weapon, 0) * side) * hang);
        foreach (var (finger, curl) in (ReadOnlySpan<(string, float)>)[("Index", grip.Length > 2 ? grip[2] : Get(grip, 0)),
            ("Fingers", Get(grip, 0))])
        {
            Set($"SK_{name}_{finger}1", back * Turn(0, 0, -curl * 72 * side) * hang);
            Set($"SK_{name}_{finger}2", back * Turn(0, 0, -curl * 95 * side) * hang);
        }
        var thumb = grip.Length > 1 ? grip[1] : Get(grip, 0);
        Set($"SK_{name}_Thumb1", back * Turn(0, -thumb * 40 * side, -thumb * 18 * side) * hang);
        Set($"SK_{name}_Thumb2", back * Turn(thumb * 40, 0, -thumb * 30 * side) * hang);
    }

    void Leg(int side, string name, float[] foot)
    {
        var (upper, lower, ankle) = (rig[$"SK_{name}_UpperLeg"], rig[$"SK_{name}_LowerLeg"], rig[$"SK_{name}_Foot"]);
        var hip = Place(upper);
        var turn = Turn(0, Get(foot, 3), 0);
        var pitch = Get(foot, 4);
        // The heel rises over the ball of the foot, which stays on the ground; raised toes turn over the heel.
        var rest = rig.Bones[ankle].Place;
        var ball = pitch >= 0 ? rig.Bones[rig[$"SK_{name}_Toes"]].Place : rest with { Y = 0, Z = rest.Z - 0.018f };
        var tread = turn * Turn(pitch, 0, 0);
        var step = new Vector3(Get(foot, 0), Get(foot, 2), Get(foot, 1)) / 100;
        var target = step + ball with { Z = 0 } + Vector3.Transform(new(0, 0, ball.Z), turn) + Vector3.Transform(rest - ball, tread);

        var (thigh, shin) =
            (Vector3.Distance(rig.Bones[upper].Place, rig.Bones[lower].Place), Vector3.Distance(rig.Bones[lower].Place, rest));
        var reach = target - hip;
        var length = Math.Clamp(reach.Length(), 0.3f * thigh, (thigh + shin) * 0.9995f);
        var line = Vector3.Normalize(reach);
        // Knees point where the toes do, a little less turned, and bend towards the front of the hips.
        var ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, turn) + Vector3.Transform(Vector3.UnitZ, world[rig["SK_Hips"]]));
        ahead = Vector3.Normalize(ahead - line * Vector3.Dot(ahead, line));
        var along = (thigh * thigh + length * length - shin * shin) / (2 * length);
        var knee = hip + line * along + ahead * MathF.Sqrt(MathF.Max(0, thigh * thigh - along * along));
        var hinge = Vector3.Normalize(Vector3.Cross(ahead, line));

        Put(upper, Swing(rig.Bones[lower].Place - rig.Bones[upper].Place, knee - hip, hinge));
        Put(lower, Swing(rest - rig.Bones[lower].Place, hip + line * length - knee, hinge));
        Put(ankle, tread);
        Put(rig[$"SK_{name}_Toes"], turn * Turn(MathF.Min(0, pitch), 0, 0));
    }

    /// <summary>Hair and mantles hang down when she bends, but not as far as they would without a back to lie on.</summary>
    void Hang()
    {
        foreach (var bone in hanging)
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, world[bone.Parent]);
            var upright = Turn(0, MathF.Atan2(ahead.X, ahead.Z) / Degree, 0);
            var turn = Quaternion.Slerp(Quaternion.Identity, Quaternion.Inverse(world[bone.Parent]) * upright, 0.5f);
            // A mantle lies on her back as far as its second joint.
            Set(bone.Parent == rig["SK_Head"] ? bone.Name : bone.Name[..^1] + "2", turn);
        }
    }

    /// <summary>
    /// Cloth gives way to the legs: above, each chain swings along with the thigh that pushes it most, below with the shin.
    /// </summary>
    void Skirt()
    {
        if (!rig.Has("springSkirt0_1"))
            return;
        for (var chain = 0; chain < FigureRig.SkirtChains; chain++)
        {
            var (high, low) = (Pushed(chain, "UpperLeg"), Pushed(chain, "LowerLeg"));
            var above = Quaternion.Identity;
            for (var joint = 1; joint <= FigureRig.SkirtJoints; joint++)
            {
                var turn = Quaternion.Slerp(high, low, Math.Clamp(joint - KneeOf(chain), 0, 1));
                Set($"springSkirt{chain}_{joint}", Quaternion.Inverse(above) * turn);
                above = turn;
            }
        }
    }

    /// <summary>How many pieces of a skirt's chain lie above the knee.</summary>
    float KneeOf(int chain)
    {
        var (first, second) = (rig.Bones[rig[$"springSkirt{chain}_1"]].Place.Y, rig.Bones[rig[$"springSkirt{chain}_2"]].Place.Y);
        return (first - rig.Bones[rig["SK_L_LowerLeg"]].Place.Y) / (first - second);
    }

    Quaternion Pushed(int chain, string leg)
    {
        var (sin, cos) = MathF.SinCos(chain * MathF.Tau / FigureRig.SkirtChains);
        var back = Quaternion.Inverse(world[rig["SK_Hips"]]);
        // Cloth that nothing pushes hangs straight down, whichever way the hips are bent.
        var (result, most) = (Swing(Vector3.Transform(-Vector3.UnitY, back), 0.7f), 0f);
        foreach (var (side, name) in FigureRig.Sides)
        {
            var line = Vector3.Transform(Vector3.Transform(-Vector3.UnitY, world[rig[$"SK_{name}_{leg}"]]), back);
            var aside = new Vector2(line.X, line.Z);
            if (aside.Length() < 0.02f)
                continue;
            var share = Easing.Step(-0.35f, 0.5f, Vector2.Dot(Vector2.Normalize(aside), new(sin, cos)))
                * Math.Clamp(0.8f + 0.6f * sin * side, 0.3f, 1);
            if (share * aside.Length() > most)
                (result, most) = (Swing(line, share * Slack), share * aside.Length());
        }
        return result;
    }

    /// <summary>A share of the shortest turn from straight down to a direction.</summary>
    static Quaternion Swing(Vector3 to, float share)
    {
        var axis = Vector3.Cross(-Vector3.UnitY, to);
        var angle = MathF.Atan2(axis.Length(), -to.Y);
        return angle < 0.001f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), angle * share);
    }

    // The turn that takes a bone's rest to a direction while its joint keeps bending around the hinge.
    static Quaternion Swing(Vector3 rest, Vector3 to, Vector3 hinge) =>
        Quaternion.CreateFromRotationMatrix(Matrix4x4.Transpose(Frame(rest, Vector3.UnitX)) * Frame(to, hinge));

    static Matrix4x4 Frame(Vector3 along, Vector3 hinge)
    {
        var y = Vector3.Normalize(along);
        var x = Vector3.Normalize(hinge - y * Vector3.Dot(hinge, y));
        var z = Vector3.Cross(x, y);
        return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1);
    }

    void Set(string name, Quaternion turn)
    {
        var bone = rig[name];
        local[bone] = turn;
        world[bone] = rig.Bones[bone].Parent is var parent and >= 0 ? world[parent] * turn : turn;
    }

    void Put(int bone, Quaternion turn)
    {
        world[bone] = turn;
        local[bone] = Quaternion.Normalize(Quaternion.Inverse(world[rig.Bones[bone].Parent]) * turn);
    }

    Vector3 Place(int bone)
    {
        var (place, parent) = (rig.Bones[bone].Place, rig.Bones[bone].Parent);
        return parent < 0 ? place + move : Place(parent) + Vector3.Transform(place - rig.Bones[parent].Place, world[parent]);
    }

    static Quaternion Trunk(float[] values) => Turn(0, Get(values, 1), 0) * Turn(Get(values, 0), 0, -Get(values, 2));

    /// <summary>Degrees around z first, then x, then y.</summary>
    public static Quaternion Turn(float x, float y, float z) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, y * Degree) * Quaternion.CreateFromAxisAngle(Vector3.UnitX, x * Degree)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, z * Degree);

    static float Get(float[] values, int index) => index < values.Length ? values[index] : 0;
}
