using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

// How a shot is filmed: where the camera stands, who turns to whom, and what is in focus.
sealed partial class StagingWriter
{
    /// <summary>For how long the camera drifts: longer than a line is read.</summary>
    public const float DriftSeconds = 15;

    /// <summary>How far two who talk turn to each other: a little less than all the way, so that their faces are seen.</summary>
    const float Openness = 0.76f;

    /// <summary>
    /// A lens that blurs nothing; one that softens the background, if the player's quality level includes it; and one that also follows
    /// whoever is in the picture.
    /// </summary>
    const string SharpLens = "false", SoftLens = "affordable", FigureLens = "figures";

    /// <summary>The millimetres of the lens that softens the background.</summary>
    const float LensLength = 50;

    /// <summary>Degrees by which the camera stands beside a figure that looks into it.</summary>
    const float UsualTurn = 8, FurtherTurn = 24;

    /// <summary>The camera's height above the figure's eyes, as a fraction of the picture's height.</summary>
    const float FromBelow = -0.22f, Level = -0.02f, FromAbove = 0.2f;

    readonly HashSet<string?> fierce = [.. "angry shout sly scorn".Words().Select(face => names.Faces[face])];
    readonly HashSet<string?> sorrowful = [.. "sad gloomy cry pain".Words().Select(face => names.Faces[face])];

    /// <summary>Gestures that hide the face from above.</summary>
    static readonly HashSet<string?> bowed = [.. "lookDown droop weep bow nodDeep".Words()];

    /// <summary>Motions whose point is in the hands.</summary>
    static readonly HashSet<string?> handMotions = [.. "hold offer point pour drink readStanding pray clap salute".Words()];

    /// <summary>Writes the rows of a picture: the cut hides that bodies and the place turn, and then the camera drifts.</summary>
    /// <param name="toward">Whom the figure in a single looks at, or over whose shoulder the camera looks.</param>
    /// <param name="motion">The figure's gesture.</param>
    /// <param name="isAside">Whether the camera stands further aside of a figure that looks into it than in other shots.</param>
    /// <returns>Where the camera stands.</returns>
    Vector3 Film(ShotSize size, ImmutableArray<string> subjects, string? toward, string? motion, bool isAside = false)
    {
        PutGiftAway();
        TurnBodies(size, subjects, toward);
        var people = subjects.Select(key => size == ShotSize.Hands ? State[key].PlaceOf(GripOf(key)) : State[key].Eyes).ToList();
        var view = ViewOf(size, subjects, people, toward, motion, isAside);
        var (nearer, round) = size == ShotSize.Wide ? (0.1f, 7) : (0.05f, 2);
        var end = view.Drifted(Framing.Middle(people), nearer, -history.Side * round);
        TurnRoomFor(view);
        script.Add(new Row("MOVE_CAMERA_A", "", 0, view.Position, view.Angles) { ["fov"] = view.Fov });
        script.Add(new Row("MOVE_CAMERA_A", "", Row.Frames(DriftSeconds), end.Position, end.Angles) { ["easing"] = "SineOut" });
        Focus(size, people, view);
        return view.Position;
    }

    /// <param name="people">Where the subjects' eyes are, or what one of them holds.</param>
    View ViewOf(ShotSize size, ImmutableArray<string> subjects, List<Vector3> people, string? toward, string? motion, bool isAside)
    {
        var side = history.Side;
        var bystanders = EyesOfAllBut(subjects);
        var crowd = State.Crowd.ConvertAll(person => person.Eyes);
        return size switch
        {
            ShotSize.Wide => Framing.Wide(people, side * 14, hasCrowd: crowd.Count > 0),
            ShotSize.Profile when subjects is [var one] => Framing.Beside(people[0], State[one].Facing, side, crowd),
            // In a profile of two, they have turned to each other, and the camera stands as for any two.
            <= ShotSize.Two => Framing.Together(people, bystanders, crowd, side * 5),
            ShotSize.Over => Framing.Over(people[0], State[toward!].Eyes, EyesOfAllBut([subjects[0], toward!]), crowd,
                showsHands: State[subjects[0]].HoldsSmallThing),
            ShotSize.Hands => Framing.Hands(people[0], State[subjects[0]].Facing, GripOf(subjects[0])),
            _ => Single(State[subjects[0]]),
        };

        List<Vector3> EyesOfAllBut(ImmutableArray<string> keys) =>
            [.. State.Cast.Where(actor => !keys.Contains(actor.Key)).Select(actor => actor.Eyes)];

        View Single(CastMember actor)
        {
            // Who speaks to the player looks into the camera, which null stands for, and who speaks to nobody looks past it.
            Vector3? looksAt = toward == LineOptions.Player ? null
                : PositionOf(toward) ?? actor.Eyes + CastLayout.Direction(side * 90);
            var isFurther = isAside || bystanders.Count == 0 && history.MayStandAside;
            var showsHands = actor.HoldsSmallThing || handMotions.Contains(motion)
                || size == ShotSize.Medium && actor.Held is not null;
            return Framing.Single(size, actor.Eyes, looksAt, bystanders, crowd,
                turn: side * (isFurther ? FurtherTurn : UsualTurn), LiftFor(actor, motion), showsHands);
        }
    }

    /// <summary>The camera's height: fierce faces are seen from below, and sorrowful ones from above.</summary>
    float LiftFor(CastMember actor, string? motion)
    {
        if (fierce.Contains(actor.Face) || bowed.Contains(motion))
            return FromBelow;
        // From above, what is held before the breast would sink behind the text window.
        return sorrowful.Contains(actor.Face) && !actor.HoldsSmallThing ? FromAbove : Level;
    }

    Grip GripOf(string key) => names.Things.GripOf(State[key].Held);

    /// <summary>Turns two to each other for shots that show it, and everybody else back. The cut hides it.</summary>
    void TurnBodies(ShotSize size, ImmutableArray<string> subjects, string? toward)
    {
        var (speaker, listener) = size switch
        {
            ShotSize.Profile when subjects is [var one, var other, ..] => (one, other),
            ShotSize.Over => (subjects[0], toward),
            _ => (null, null),
        };
        foreach (var actor in State.Cast.Where(actor => actor.CanTurn))
        {
            var partner = State.Find(actor.Key == speaker ? listener : actor.Key == listener ? speaker : null);
            // A listener over whose shoulder the camera looks shows no face.
            var openness = size == ShotSize.Over && actor.Key == listener ? 1 : Openness;
            float? body = partner is null ? null : CastLayout.Yaw(actor.Mark, partner.Mark) * openness;
            if (body == actor.Turned)
                continue;
            var turned = actor with { Turned = body };
            script.Add("MOVE_CHARA_A", actor.Id, 0, actor.Mark, new Vector3(0, turned.Facing, 0));
            var talksWith = State.Last?.Who == actor.Key ? State.Last?.To : State.Last?.Who;
            var gaze = GazeOf(turned, (partner ?? State.Find(talksWith))?.Eyes);
            Bend(actor, gaze, frames: 0);
            // If she looked into the camera before, she no longer does.
            State = State.With(turned with { Gaze = gaze, Met = null });
        }
    }

    void TurnBodiesBack() => TurnBodies(ShotSize.Wide, [], toward: null);

    /// <summary>Has the background soften behind those who are shown: the nearer the shot, the more.</summary>
    void Focus(ShotSize size, List<Vector3> people, View view)
    {
        if (size <= ShotSize.Group)
        {
            SetLens(SharpLens);
            return;
        }
        var distance = size == ShotSize.Hands ? Vector3.Distance(view.Position, people[0]) : people.Average(view.Depth);
        var aperture = size switch { <= ShotSize.Two => 9, <= ShotSize.Medium => 5.6f, ShotSize.Hands => 1.6f, _ => 3.4f };
        script.Add("DOF", distance, aperture, LensLength);
        SetLens(SoftLens);
    }

    void SetLens(string lens)
    {
        if (State.Lens != lens)
            script.Add("DOF_ACTIVE", lens);
        State = State with { Lens = lens };
    }

    /// <summary>Ends what belongs to the last shot, before one that the author writes out.</summary>
    public void LeaveShot()
    {
        reacting = null;
        PutGiftAway();
        TurnBodiesBack();
        SetLens(FigureLens);
    }
}
