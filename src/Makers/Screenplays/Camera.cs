using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>How a shot is filmed: where the camera stands, who turns to whom, and what is in focus.</summary>
sealed class Camera(Script script, NameResolver names, Room room, Movement movement, Hands hands, ShotHistory history)
{
    /// <summary>For how long the camera drifts: longer than a line is read.</summary>
    public const float DriftSeconds = 15;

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

    const string Gift = "gift", GivingHand = "giving-hand";

    /// <summary>Where a giver stands while only her hand is to be seen.</summary>
    static readonly Vector3 aside = new(30, 0, 0);

    /// <summary>Where the player's palm is that receives something, and from where one sees it.</summary>
    static readonly Vector3 palm = new(0, 1.2f, 2.2f), abovePalm = new(0, 1.335f, 2.785f);

    /// <summary>Gestures that hide the face from above.</summary>
    static readonly HashSet<string?> bowed = [.. "lookDown droop weep bow nodDeep".Words()];

    static readonly HashSet<string?> handMotions = [.. "hold offer point pour drink readStanding pray clap salute".Words()];

    StageState State => script.State;

    /// <summary>Whether the point of a motion is in the hands.</summary>
    public static bool IsOfHands(string? motion) => handMotions.Contains(motion);

    /// <summary>Writes the rows of a picture: the cut hides that bodies and the place turn, and then the camera drifts.</summary>
    /// <param name="toward">Whom the figure in a single looks at, or over whose shoulder the camera looks.</param>
    /// <param name="motion">The figure's gesture.</param>
    /// <param name="isAside">Whether the camera stands further aside of a figure that looks into it than in other shots.</param>
    /// <returns>Where the camera stands.</returns>
    public Vector3 Film(ShotSize size, ImmutableArray<string> subjects, string? toward, string? motion, bool isAside = false)
    {
        PutGiftAway();
        movement.TurnFor(size, subjects, toward);
        var people = subjects.Select(key => size == ShotSize.Hands ? State[key].PlaceOf(GripOf(key)) : State[key].Eyes).ToList();
        var view = ViewOf(size, subjects, people, toward, motion, isAside);
        var (nearer, round) = size == ShotSize.Wide ? (0.1f, 7) : (0.05f, 2);
        var end = view.Drifted(Framing.Middle(people), nearer, -history.Side * round);
        room.TurnFor(view);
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
                : State.EyesOf(toward) ?? actor.Eyes + CastLayout.Direction(side * 90);
            var isFurther = isAside || bystanders.Count == 0 && history.MayStandAside;
            var showsHands = actor.HoldsSmallThing || IsOfHands(motion)
                || size == ShotSize.Medium && actor.Held is not null;
            return Framing.Single(size, actor.Eyes, looksAt, bystanders, crowd,
                turn: side * (isFurther ? FurtherTurn : UsualTurn), LiftFor(actor, motion), showsHands);
        }
    }

    /// <summary>The camera's height: fierce faces are seen from below, and sorrowful ones from above.</summary>
    float LiftFor(CastMember actor, string? motion)
    {
        if (names.Feelings.Fierce.Contains(actor.Face) || bowed.Contains(motion))
            return FromBelow;
        // From above, what is held before the breast would sink behind the text window.
        return names.Feelings.Sorrowful.Contains(actor.Face) && !actor.HoldsSmallThing ? FromAbove : Level;
    }

    Grip GripOf(string key) => names.Things.GripOf(State[key].Held);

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

    /// <summary>Blurs nothing any more.</summary>
    public void Sharpen() => SetLens(SharpLens);

    /// <summary>Notes that a row which is written out has changed the lens.</summary>
    public void ForgetLens() => script.State = State with { Lens = null };

    void SetLens(string lens)
    {
        if (State.Lens != lens)
            script.Add("DOF_ACTIVE", lens);
        script.State = State with { Lens = lens };
    }

    /// <summary>Ends what belongs to the last shot, before one that the author writes out.</summary>
    public void Leave()
    {
        PutGiftAway();
        movement.TurnAllBack();
        SetLens(FigureLens);
    }

    /// <summary>
    /// Shows how somebody lays a small thing into the player's palm. Both hands fill the picture until another shot, and at least for the
    /// next line.
    /// </summary>
    /// <returns>Where the camera stands.</returns>
    public Vector3 FilmGift(string key, string thing)
    {
        var giver = State[key];
        var (between, turned) = names.Things.Given(names.Things.Named(thing, giver));
        hands.Give(key, thing: null);
        Leave();
        // The place is seen behind both hands, and not her whose hand it is with two more.
        if (!giver.IsLed)
            script.Add("MOVE_CHARA_A", giver.Id, 0, aside, Vector3.Zero);
        Show(GivingHand, $"Assets/AssetBundle/Scenario/EventMacro/Prefab/Giving/{key}.prefab", palm, Vector3.Zero);
        Show(Gift, HeldThings.AddressOf(thing), palm + between, turned);
        room.Turn(0);
        script.Add(new Row("MOVE_CAMERA_A", "", 0, abovePalm, new Vector3(9, 180, 0)) { ["fov"] = 30 });
        script.Add("DOF", Vector3.Distance(palm, abovePalm), 1.6f, LensLength);
        SetLens(SoftLens);
        script.State = State with { Giver = key };
        return abovePalm;

        void Show(string name, string address, Vector3 position, Vector3 angles) =>
            script.Add(new Row("SET_PREFAB", address, "", angles) { ["name"] = name, ["position"] = position });
    }

    public void PutGiftAway()
    {
        if (!State.ShowsGift)
            return;
        script.Add(new Row("DEL_PREFAB") { ["name"] = Gift });
        script.Add(new Row("DEL_PREFAB") { ["name"] = GivingHand });
        if (State.Find(State.Giver) is { IsLed: false } giver)
            movement.Return(giver.Key);
        script.State = State with { Giver = null };
    }
}
