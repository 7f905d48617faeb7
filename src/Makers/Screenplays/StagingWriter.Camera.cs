using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

// Camera: when to cut, and to which shot.
sealed partial class StagingWriter
{
    const int LongestShot = 4, CutsBetweenOverviews = 6, MostLooksOver = 2;

    /// <summary>The fewest lines between two that the camera comes nearer for by itself.</summary>
    const int LinesBetweenPeaks = 4;

    /// <summary>For how long the camera drifts: longer than a line is read.</summary>
    public const float DriftSeconds = 15;

    /// <summary>How far those turn to each other whose faces are seen: a little less than all the way.</summary>
    const float Openness = 0.76f;

    /// <summary>The millimetres of the lens that softens the background.</summary>
    const float LensLength = 50;

    /// <summary>
    /// Degrees by which the camera of a single shot stands beside the figure's front; more, now and then, if the figure
    /// is alone.
    /// </summary>
    const float UsualTurn = 8, FurtherTurn = 24;

    /// <summary>The camera's height above the figure's eyes, as a fraction of the picture's height.</summary>
    const float FromBelow = -0.22f, Level = -0.02f, FromAbove = 0.2f;

    /// <summary>Gestures that hide the face from above.</summary>
    static readonly HashSet<string?> bowed = [.. "lookDown droop weep bow nodDeep".Words()];

    readonly HashSet<string?> strong = [.. "angry shout sly scorn".Words().Select(face => names.Faces[face])];
    readonly HashSet<string?> low = [.. "sad gloomy cry pain".Words().Select(face => names.Faces[face])];

    /// <summary>Faces that earn a nearer shot as they come, and motions that do.</summary>
    readonly HashSet<string?> peaks = [.. "cry mourn tearful overjoyed pain afraid shocked".Words().Select(face => names.Faces[face])];
    static readonly HashSet<string?> moving = [.. "moved weep".Words()];

    /// <summary>Motions whose point is in the hands.</summary>
    static readonly HashSet<string?> handy = [.. "hold offer point pour drink readStanding pray clap salute".Words()];

    int cuts, cutsSinceOverview, pairs, looksOver, sides, linesSincePeak = LinesBetweenPeaks;

    /// <summary>Who has just taken something to heart without a word.</summary>
    string? struck;

    /// <summary>
    /// Whether one figure is alone with the player. Without others to cut to, her shots change earlier, and some are from the side.
    /// </summary>
    bool IsAlone => State is { HasPlayer: true, Cast.Count: 1 };

    /// <summary>A shot that the author asks for between two lines.</summary>
    public void Show(LineOptions options)
    {
        if (options is { Shot: null, On: null })
            throw new FormatException("say which shot: wide, group, or medium, near, close or hands \"on\" somebody");
        FrameListeners(options);
        State = State with { Shot = State.Shot! with { Lines = 0 } };
    }

    void ShowAll()
    {
        Cut(ShotSize.Wide, Everybody, toward: null);
        Reveal();
        // The first words after it get a shot of their own.
        CountLines(LongestShot);
    }

    ImmutableArray<string> Everybody => [.. State.Cast.Select(actor => actor.Key)];

    void Frame(string speaker, string? to, LineOptions options, bool feelsAnew)
    {
        linesSincePeak++;
        var isFree = options is { On: null, Shot: null, HoldsShot: false } && linesSincePeak > LinesBetweenPeaks
            && State.Shot is { Subjects.IsEmpty: false };
        var listening = struck != speaker && !feelsAnew && options.Motion is null ? State.Find(struck)?.Key : null;
        struck = null;
        if (options.On is not null)
            Cut(options.Shot ?? ShotSize.Medium, [State[options.On].Key], toward: speaker);
        else if (isFree && (listening is not null || feelsAnew && peaks.Contains(options.Face) || moving.Contains(options.Motion)))
            CutNearer(speaker, to, options.Motion, listening);
        else if ((options.Shot ?? (options.HoldsShot ? null : Fresh(NextShot(speaker, to, options.Motion, feelsAnew), speaker))) is { } size)
            Cut(size, SubjectsOf(size, speaker, to), size == ShotSize.Over ? State.Find(to)?.Key ?? Neighbour(speaker) : to, options.Motion);
        else if (!options.HoldsShot && !feelsAnew && State.Shot is { Lines: >= 2, Subjects: [var shown] }
                 && shown == speaker && State.Find(to) is { } listener)
            Cut(ShotSize.Medium, [listener.Key], toward: speaker);
        else if (!options.HoldsShot && !IsOneBreath())
            CutAnew(speaker, to, options.Motion);
        CountLines(1);

        // She goes on as she began.
        bool IsOneBreath() => State.Last?.Who == speaker && State.Shot is { Lines: 1, Turned: null } && !feelsAnew && options.Motion is null;
    }

    ImmutableArray<string> SubjectsOf(ShotSize size, string speaker, string? to) => size switch
    {
        <= ShotSize.Group => Everybody,
        ShotSize.Profile when State.Cast.Count == 1 => [speaker],
        <= ShotSize.Two => [speaker, State.Find(to)?.Key ?? Neighbour(speaker)],
        _ => [speaker],
    };

    /// <summary>
    /// Shows a strong feeling from nearer than the lines before it: that of the speaker, or of somebody whom her words hit. Later shots
    /// are chosen as if it had been the usual one.
    /// </summary>
    void CutNearer(string speaker, string? to, string? motion, string? listener)
    {
        linesSincePeak = 0;
        var before = State.Shot!;
        var next = Fresh(NextShot(speaker, to, motion, feelsAnew: listener is null), speaker);
        var usual = next is { } other ? new Shot(other, SubjectsOf(other, speaker, to), before.Camera) : before;
        var whom = listener ?? speaker;
        // In the nearest shot there is no room for hands.
        var size = (before.Turned?.Size ?? before.Size) >= ShotSize.Near && motion is null && !HoldsSmallThing(whom) ? ShotSize.Close : ShotSize.Near;
        CutInsteadOf(usual, size, whom, listener is null ? to : speaker, motion);
        if (next is not null)
            CountCut(usual.Size);
    }

    /// <summary>Chooses the next shot for a speaker; null to keep the present one.</summary>
    ShotSize? NextShot(string speaker, string? to, string? motion, bool feelsAnew)
    {
        var toHeroine = State.Find(to) is not null;
        if (State.Shot is not { } shot)
            return State.IsDark ? ShotSize.Wide : ShotSize.Medium;
        if (shot.Subjects is [var shown] && shown == speaker && shot.Size != ShotSize.Wide)
        {
            if (handy.Contains(motion) && shot.Size > ShotSize.Medium)
                return ShotSize.Medium;
            var isLongEnough = shot.Size == ShotSize.Close || shot.Lines >= (feelsAnew || IsAlone ? 2 : LongestShot - 1);
            if (!isLongEnough)
                return null;
            if (shot.Size <= ShotSize.Medium && !handy.Contains(motion))
                return ShotSize.Near;
            return IsAlone && motion is null && sides++ % 2 == 0 ? ShotSize.Profile : ShotSize.Medium;
        }
        // A shot of several serves for the answer too.
        if (shot.Subjects.Contains(speaker) && shot.Lines < (shot.Size == ShotSize.Wide ? 1 : 2))
            return null;
        if (State.Cast.Count > 1 && cutsSinceOverview >= CutsBetweenOverviews && !feelsAnew)
            return ShotSize.Group;
        var isNewPair = toHeroine && State.Last != (to, speaker) && State.Last != (speaker, to) && shot.Size != ShotSize.Two;
        if (isNewPair && Neighbours(speaker).Contains(to))
            return State[speaker].CanTurn && State[to!].CanTurn && pairs++ % 2 == 1 ? ShotSize.Profile : ShotSize.Two;
        return toHeroine && looksOver < MostLooksOver && CanLookOver(State[speaker], State[to!]) ? ShotSize.Over : ShotSize.Medium;
    }

    /// <summary>Whether there is room for the camera behind the listener.</summary>
    bool CanLookOver(CastMember speaker, CastMember listener) =>
        speaker.CanTurn && listener.CanTurn && listener.Height < speaker.Height + 0.12f
        && Neighbours(listener.Key).SequenceEqual([speaker.Key]);

    /// <summary>Chooses a shot while the speaker is not on the stage.</summary>
    /// <param name="answers">Whether it is the player who speaks, so that the camera leaves a view of the whole place for whom he answers.</param>
    void FrameListeners(LineOptions options, bool answers = false)
    {
        if (options.On is not null)
            Cut(options.Shot ?? ShotSize.Medium, [State[options.On].Key], State.HasPlayer ? LineOptions.Player : null);
        else if (options.Shot > ShotSize.Group)
            throw new FormatException("say whom the camera is \"on\"");
        else if (State.Stage is null)
            return;
        else if (options.Shot is { } size)
            Cut(size, Everybody, toward: null);
        else if (answers && !options.HoldsShot && State is { Shot: { Size: ShotSize.Wide, Lines: > 0 }, Cast.IsEmpty: false })
        {
            if (State.Find(State.Last?.Who) is { } asker)
                Cut(ShotSize.Medium, [asker.Key], toward: LineOptions.Player);
            else
                Cut(IsAlone ? ShotSize.Medium : ShotSize.Group, Everybody, toward: LineOptions.Player);
        }
        else if (!options.HoldsShot && (State.Shot is not { } shot || shot.Lines >= (IsAlone ? LongestShot - 1 : LongestShot)))
            Cut(WantsPlace() ? ShotSize.Wide : IsAlone ? ShotSize.Profile : ShotSize.Group, Everybody, toward: null);
        else if (!options.HoldsShot && Listener() is { } listener)
            CutAnew(listener, State.HasPlayer ? LineOptions.Player : null);
        // From the side a face is seen only if it turns to the camera.
        if (IsAlone && State.Shot is { Size: ShotSize.Profile, Lines: 0 })
            AttendPlayer();
        CountLines(1);

        string? Listener() => State.Find(State.Last?.Who)?.Key ?? State.Shot?.Turned?.Whom
            ?? (State.Shot is { Subjects: [var shown] } ? State.Find(shown)?.Key : State.Cast.FirstOrDefault()?.Key);

        bool WantsPlace() => State.IsDark || State.Cast.IsEmpty || State.Shot?.Size is ShotSize.Group or ShotSize.Profile;
    }

    /// <summary>The shot, or the next distance if the last line has just been seen from this one.</summary>
    ShotSize? Fresh(ShotSize? size, string whom) =>
        size is { } next && State.Shot?.Turned == (next, whom) ? next == ShotSize.Near ? ShotSize.Medium : ShotSize.Near : size;

    /// <summary>
    /// Shows somebody from another side and distance where a line would repeat the picture before it. Later shots are chosen as if this
    /// one had not been, so that those which an author names stay as they are.
    /// </summary>
    void CutAnew(string whom, string? toward, string? motion = null)
    {
        // A picture without anybody's name is one that the author has written out.
        if (State.Shot is not { Lines: > 0, Subjects.IsEmpty: false } shot)
            return;
        var size = shot.Shows(ShotSize.Medium, whom) || shot.Shows(ShotSize.Over, whom) ? ShotSize.Near : ShotSize.Medium;
        CutInsteadOf(shot, size, whom, toward, motion, isAside: true);
    }

    /// <summary>Shows somebody, while later shots are chosen as if another picture was seen.</summary>
    void CutInsteadOf(Shot usual, ShotSize size, string whom, string? toward, string? motion, bool isAside = false)
    {
        var counts = (cuts, cutsSinceOverview, looksOver);
        Cut(size, [whom], toward, motion, isAside);
        (cuts, cutsSinceOverview, looksOver) = counts;
        State = State with { Shot = usual with { Camera = State.Shot!.Camera, Turned = (size, whom) } };
    }

    void CountLines(int lines) =>
        State = State with { Shot = State.Shot is { } shot ? shot with { Lines = shot.Lines + lines } : null };

    string Neighbour(string key) => Neighbours(key).FirstOrDefault() ?? throw new FormatException("a shot of two needs two");

    /// <summary>The figures directly beside one.</summary>
    IEnumerable<string> Neighbours(string key)
    {
        var row = State.Cast.OrderBy(actor => actor.Mark.X).Select(actor => actor.Key).ToList();
        return row.Where((_, index) => Math.Abs(index - row.IndexOf(key)) == 1);
    }

    /// <param name="toward">Whom the figure in a single shot looks at.</param>
    /// <param name="motion">The figure's gesture.</param>
    /// <param name="isAside">Whether the camera stands further aside of a figure that looks into it than in other shots.</param>
    void Cut(ShotSize size, ImmutableArray<string> subjects, string? toward, string? motion = null, bool isAside = false)
    {
        PutGiftAway();
        TurnBodies(size, subjects, toward);
        var people = subjects.Select(key => size == ShotSize.Hands ? State[key].PlaceOf(GripOf(key)) : State[key].Eyes).ToList();
        var bystanders = State.Cast.Where(actor => !subjects.Contains(actor.Key)).Select(actor => actor.Eyes).ToList();
        var crowd = State.Crowd.ConvertAll(person => person.Eyes);
        var side = cuts % 2 == 0 ? 1 : -1;
        CountCut(size);
        var view = size switch
        {
            ShotSize.Wide => Framing.Wide(people, side * 14, crowd.Count > 0),
            ShotSize.Profile when people.Count == 1 => Framing.Beside(people[0], State[subjects[0]].Facing, side, crowd),
            <= ShotSize.Two => Framing.Together(people, bystanders, crowd, side * 5),
            ShotSize.Over => Framing.Over(people[0], State[toward!].Eyes, [.. bystanders.Where(eyes => eyes != State[toward!].Eyes)], crowd,
                showsHands: HoldsSmallThing(subjects[0])),
            ShotSize.Hands => Framing.Hands(people[0], State[subjects[0]].Facing, GripOf(subjects[0])),
            _ => Framing.Single(size, people[0], toward == LineOptions.Player ? null : PositionOf(toward)
                ?? Afar(people[0], side), bystanders, crowd,
                turn: side * (!isAside && (bystanders.Count > 0 || cuts % 6 < 3) ? UsualTurn : FurtherTurn),
                    // What is held before the breast would sink behind the window if it was seen from above.
                    lift: MathF.Min(LiftFor(State[subjects[0]].Face, motion), HoldsSmallThing(subjects[0]) ? Level : FromAbove),
                    showsHands: HoldsSmallThing(subjects[0]) || handy.Contains(motion) || size == ShotSize.Medium && State[subjects[0]].Held is not null),
        };
        var (nearer, round) = size == ShotSize.Wide ? (0.1f, 7) : (0.05f, 2);
        var end = view.Drifted(Framing.Middle(people), nearer, -side * round);
        TurnRoomFor(view);
        script.Add(new Row("MOVE_CAMERA_A", "", 0, view.Position, view.Angles) { ["fov"] = view.Fov });
        script.Add(new Row("MOVE_CAMERA_A", "", Row.Frames(DriftSeconds), end.Position, end.Angles) { ["easing"] = "SineOut" });
        Focus(size, people, view);
        State = State with { Shot = new(size, subjects, view.Position) };
    }

    void CountCut(ShotSize size)
    {
        cuts++;
        looksOver = size switch { <= ShotSize.Two => 0, ShotSize.Over => looksOver + 1, _ => looksOver };
        cutsSinceOverview = size <= ShotSize.Two ? 0 : cutsSinceOverview + 1;
    }

    Grip GripOf(string key) => names.Things.GripOf(State[key].Held);

    /// <summary>Whether a figure holds something that is only seen if her hands are.</summary>
    bool HoldsSmallThing(string key) => State[key].Held is not (null or HeldThings.Weapon);

    /// <summary>Turns two to each other for shots that show it, and back again. The cut hides it.</summary>
    void TurnBodies(ShotSize size, ImmutableArray<string> subjects, string? toward)
    {
        var (one, other) = size switch
        {
            ShotSize.Profile when subjects.Length > 1 => (subjects[0], subjects[1]),
            ShotSize.Over => (subjects[0], toward),
            _ => (null, null)
        };
        foreach (var actor in State.Cast.Where(actor => actor.CanTurn))
        {
            var partner = State.Find(actor.Key == one ? other : actor.Key == other ? one : null);
            var openness = size == ShotSize.Over && actor.Key == other ? 1 : Openness;
            var turned = actor with { Turned = partner is null ? null : CastLayout.Yaw(actor.Mark, partner.Mark) * openness };
            if (turned.Turned == actor.Turned)
                continue;
            script.Add("MOVE_CHARA_A", actor.Id, 0, actor.Mark, new Vector3(0, turned.Facing, 0));
            var gaze = GazeOf(turned, partner?.Eyes ?? State.Find(State.Last?.Who == actor.Key ? State.Last?.To : State.Last?.Who)?.Eyes);
            Bend(actor, gaze, frames: 0);
            State = State.With(turned with { Gaze = gaze, Met = null });
        }
    }

    /// <summary>Has the background soften behind those who are shown: the nearer the shot, the more.</summary>
    void Focus(ShotSize size, IReadOnlyCollection<Vector3> people, View view)
    {
        if (size <= ShotSize.Group)
        {
            SetLens("false");
            return;
        }
        var aperture = size switch { <= ShotSize.Two => 9, ShotSize.Over or ShotSize.Medium => 5.6f, ShotSize.Hands => 1.6f, _ => 3.4f };
        script.Add("DOF", size == ShotSize.Hands ? Vector3.Distance(view.Position, people.First()) : people.Average(view.Depth), aperture, LensLength);
        SetLens("affordable");
    }

    /// <summary>Ends what belongs to the last shot, before one that the author writes out.</summary>
    public void LeaveShot()
    {
        struck = null;
        PutGiftAway();
        TurnBodies(ShotSize.Wide, [], toward: null);
        SetLens("figures");
    }

    void SetLens(string lens)
    {
        if (State.Lens != lens)
            script.Add("DOF_ACTIVE", lens);
        State = State with { Lens = lens };
    }

    /// <summary>
    /// The camera's height: strong emotions are seen from below, sad ones from above, unless a bowed head would then
    /// hide the face.
    /// </summary>
    float LiftFor(string? face, string? motion)
    {
        if (strong.Contains(face) || bowed.Contains(motion))
            return FromBelow;
        return low.Contains(face) ? FromAbove : Level;
    }

    /// <summary>A point beside the camera, for a figure that speaks to nobody.</summary>
    static Vector3 Afar(Vector3 eyes, int side) => eyes + CastLayout.Direction(side * 90);
}
