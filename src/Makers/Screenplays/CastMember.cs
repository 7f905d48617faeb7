using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>A figure on the stage, in its state after the rows so far. Above each part stands the class that looks after it.</summary>
/// <param name="Key">The figure's name in screenplays.</param>
/// <param name="Id">The figure's name in rows: a heroine's number, or an extra's key.</param>
/// <param name="Name">The name that the talk window shows.</param>
/// <param name="Height">Metres.</param>
sealed record CastMember(string Key, string Id, string Name, float Height)
{
    public const string Idle = "idle";

    /// <summary>The height of the eyes as a fraction of the body height, standing, seated or kneeling, and bent there.</summary>
    const float Standing = 0.9f, Low = 0.7f, Bent = 0.62f;

    /// <summary>Motions on a seat, besides those that begin with "sit".</summary>
    static readonly string[] seats = ["doze", "read", "readPause", "tea", "teaPause"];

    /// <summary>Where an extra's model lies; null for a heroine.</summary>
    public string? Model { get; init; }

    /// <summary>The sound bank of the figure's voice; null if it has none.</summary>
    public string? Bank { get; init; }

    /// <summary>The style in which a heroine fights, such as "bow"; null for others.</summary>
    public string? Weapon { get; init; }

    // Hands

    /// <summary>What the figure holds, if anything.</summary>
    public string? Held { get; init; }

    /// <summary>Whether she holds something that is only seen if her hands are.</summary>
    public bool HoldsSmallThing => Held is not (null or HeldThings.Weapon);

    // Gestures

    /// <summary>The tag of the present face; null where it depends on the branch that was taken.</summary>
    public string? Face { get; init; } = "Default";

    /// <summary>The face with which she listens, in place of her own, to somebody who feels strongly.</summary>
    public string? Answer { get; init; }

    /// <summary>The motion that the author wants her to return to. While she is idle, she stands in a posture of her own choice.</summary>
    public string Rest { get; init; } = Idle;

    /// <summary>The gesture that the author wants her to make on her seat, whenever she makes no other.</summary>
    public string? Keeps { get; init; }

    /// <summary>Whether the figure is in a pose that lasts until another is set.</summary>
    public bool HoldsPose { get; init; }

    /// <summary>How the figure stands by herself while she is idle; null where it depends on the branch that was taken.</summary>
    public string? Posture { get; init; }

    /// <summary>How many lines have been spoken since she took her posture.</summary>
    public int LinesInPosture { get; init; }

    /// <summary>Whether rows that the author wrote out have posed her, until she moves for another line.</summary>
    public bool IsPosed { get; init; }

    /// <summary>Whether her posture is left to the staging.</summary>
    public bool StandsFreely => Rest == Idle && !IsPosed;

    /// <summary>The motion to which the figure returns after others.</summary>
    public string Stance => Rest == Idle ? Posture ?? Idle : Rest;

    // Gazes

    /// <summary>
    /// The angle between head and body; null where it depends on the branch that was taken.
    /// </summary>
    public float? Gaze { get; init; } = 0;

    /// <summary>Whether her eyes are on what she reads; null where it depends on the branch that was taken.</summary>
    public bool? Reads { get; init; } = false;

    /// <summary>The camera that she looks into, and where she stood as she did; null if the angle between head and body is <see cref="Gaze"/>.</summary>
    public (Vector3 Camera, Vector3 Mark, float Facing)? Met { get; init; }

    /// <summary>What <see cref="Met"/> is where it depends on the branch that was taken.</summary>
    public static readonly (Vector3, Vector3, float) SomeLens = default;

    /// <summary>Whether rows that the author wrote out have turned her head or eyes for her next line.</summary>
    public bool IsGazeLed { get; init; }

    /// <summary>Whether they did so while a line was read, which says nothing of whom she talks with next.</summary>
    public bool IsGazeSpent { get; init; }

    // Movement

    public Vector3 Mark { get; init; }

    /// <summary>The direction of the body.</summary>
    public float Facing => Turned ?? CastLayout.Facing(Mark);

    /// <summary>The direction of a body that is turned to somebody, or stands in a crowd.</summary>
    public float? Turned { get; init; }

    /// <summary>Whether she has turned her back to the others, and looks at them only to speak.</summary>
    public bool IsAway { get; init; }

    /// <summary>Whether her author has turned her body on her mark.</summary>
    public bool IsTurned { get; init; }

    /// <summary>Whether rows that the author wrote out have moved her, so that only the author knows where she stands.</summary>
    public bool IsLed { get; init; }

    /// <summary>Where such a row has put her, and the direction of her body there.</summary>
    public (Vector3 Mark, float Facing)? Place { get; init; }

    /// <summary>Where a walk has led her of which others take no notice, and the direction of her body there.</summary>
    public (Vector3 Mark, float Facing)? Walked { get; init; }

    /// <summary>Where she stands, and the direction of her body; null if only her author knows.</summary>
    public (Vector3 Mark, float Facing)? Stand => IsLed ? Place ?? Walked : (Mark, Facing);

    /// <summary>Where others look for her: she stands there, unless she waits beyond every picture.</summary>
    Vector3 Seen => Stand is { } stand && !CastLayout.IsOutOfSight(stand.Mark) ? stand.Mark : Mark;

    // Crowd

    /// <summary>Whether somebody of a crowd minds her own business, and not the cast.</summary>
    public bool IsBusy { get; init; }

    /// <summary>Where somebody of a crowd goes as soon as the picture is seen.</summary>
    public Vector3? Goal { get; init; }

    // What follows from all this

    /// <summary>Whether shots may turn her body: she neither sits nor walks.</summary>
    public bool CanTurn => !IsLed && !IsAway && !IsTurned && !NeedsSeat(Rest) && Rest is not ("walk" or "run" or "crouch" or "leanBack" or "listenAt");

    /// <summary>Where the left hand has something in this grip.</summary>
    public Vector3 PlaceOf(Grip grip) => Mark + Height * (Vector3.UnitY * (grip.Up - (IsLow ? Standing - Low : 0))
        + CastLayout.Direction(Facing) * grip.Ahead + CastLayout.Direction(Facing - 90) * grip.Left);

    public Vector3 Eyes => Seen + Vector3.UnitY * Height * (Rest is "sitHug" or "kneelOver" or "kneelTouch" ? Bent : IsLow ? Low : Standing);

    /// <summary>The figure where she stands after two branches, if that is the same place.</summary>
    public CastMember JoinPlace(CastMember other) =>
        this with
        {
            IsLed = IsLed || other.IsLed || IsTurned != other.IsTurned, Place = Place == other.Place ? Place : null,
            Walked = Walked == other.Walked ? Walked : null, Met = Met ?? other.Met
        };

    /// <summary>Whether she rests on a seat or on her knees, or leans on something.</summary>
    public bool HasSettled => IsLow || Rest.StartsWith("lean");

    bool IsLow => NeedsSeat(Rest) || Rest.StartsWith("kneel");

    /// <summary>Whether she may underline her words by a gesture that nobody asked for.</summary>
    public bool CanGesture => Rest is Idle or "sit" or "sitBack" or "kneel" or "leanBack" or "leanRail";

    /// <summary>Whether a motion is one for the whole body, which nobody makes on a seat.</summary>
    public static bool NeedsLegs(string motion) =>
        motion is "walk" or "run" or "crouch" or "kneel" or "kneelOver" or "kneelReach" or "kneelTouch" or "kneelEmbrace" or "leanBack" or "leanRail" or "embrace";

    public static bool NeedsSeat(string motion) => motion.StartsWith("sit") || seats.Contains(motion);
}
