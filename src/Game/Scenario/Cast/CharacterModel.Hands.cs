using Nerith.Figures;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Hands that lie on things and people.
public sealed partial class CharacterModel
{
    /// <summary>The ends of the names by which scripts attach and release a character's hand, as in "chara001-left".</summary>
    const string Left = "-left", Right = "-right";

    /// <summary>
    /// Lays a hand on a part of a target. It lies palm down and goes on in the direction of the arm, or as the angles
    /// say from there, as she sees it: fingers down, to her right, and the roll of a left hand.
    /// </summary>
    /// <param name="grip">The most by which the fingers close; null if that is left to what they meet.</param>
    /// <param name="attach">Puts a node where the hand has to go.</param>
    public void Touch(string hand, string angles, float? grip, HandLying lying, bool isAtOnce, Action<Scenode> attach)
    {
        if (ArmsOf(hand) is not var (info, arms))
            return;
        var place = new Scenode(hand, info.Position);
        attach(place);
        var way = info.Position.Transform.ToLocal(place.Transform.Position);
        var turn = angles == "" ? new(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) * 0.6f, 0) : ParseVector(angles);
        if (!hand.EndsWith(Left))
            turn.Z = -turn.Z;
        place.Transform.Rotation = info.Position.Transform.Rotation * Angles.ToRotation(turn);
        arms.Touch(hand.EndsWith(Left), place.Transform, grip, lying, isAtOnce);
    }

    public void LetGo(string hand)
    {
        if (ArmsOf(hand) is var (_, arms))
            arms.LetGo(hand.EndsWith(Left));
    }

    /// <summary>Her trunk goes after her hands, and her head rather stays as it is.</summary>
    static void LeanWithArms(CharaModelInfo info)
    {
        if (info.Model.Get<ReachingArms>() is not { } arms)
            return;
        info.Spine.Lean = arms.Lean;
        info.Neck.Lean = Quaternion.Slerp(Quaternion.Identity, Quaternion.Inverse(arms.Lean), 0.6f);
    }

    /// <summary>Null if a name is not that of a hand, or nobody on the stage has it.</summary>
    (CharaModelInfo Info, ReachingArms Arms)? ArmsOf(string hand) =>
        (hand.EndsWith(Left) || hand.EndsWith(Right)) && Find(GetCharacterCID(hand[..hand.LastIndexOf('-')])) is { Rig: not null } info
            ? (info, info.Model.GetOrAdd<ReachingArms>()) : null;
}
