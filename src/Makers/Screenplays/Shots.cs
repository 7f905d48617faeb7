using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>When the camera cuts, to whom, and from how near, in talk for which the author of a story hasn't placed it.</summary>
/// <remarks>
/// A shot goes on for several lines, and by it the next one is chosen. But hardly any two lines should have the same picture: so a cutaway
/// covers the shot, with somebody else or with the same figure from elsewhere. The covered shot goes on unseen until the next one. Only
/// who calmly says a second line keeps her picture. Sizes are ordered from the widest to the nearest.
/// </remarks>
sealed class Shots(Script script, NameResolver names, Gazes gazes, Crowd crowd, Camera camera, ShotHistory history)
{
    const float FadeSeconds = 0.6f;

    /// <summary>
    /// For how many lines a shot goes on at most: a single, which shows one figure; one that speakers share; one of the whole place; and
    /// any while only listeners are seen.
    /// </summary>
    const int LongestSingle = 3, LongestShared = 2, LongestWide = 1, LongestOfListeners = 4;

    /// <summary>
    /// After how many lines of a speaker her listener is seen. So a single goes on longer only if she talks to nobody on the stage.
    /// </summary>
    const int LinesUntilListener = 2;

    /// <summary>Motions for which the camera comes nearer, as for strong faces.</summary>
    static readonly HashSet<string?> strongMotions = [.. "moved weep".Words()];

    /// <summary>Who has just made a strong face without a word. The next line of somebody else may show her as she listens.</summary>
    string? reacting;

    /// <summary>The colour of the dark.</summary>
    string darkness = "black";

    StageState State => script.State;

    ImmutableArray<string> Everybody => [.. State.Cast.Select(actor => actor.Key)];

    string? PlayerIfHere => State.HasPlayer ? LineOptions.Player : null;

    /// <summary>Finds the picture for a line of somebody on the stage.</summary>
    /// <param name="feelsAnew">Whether her face changes with this line.</param>
    public void FrameSpeaker(string speaker, string? to, LineOptions options, bool feelsAnew)
    {
        history.BeginLine();
        if (options.On is not null)
            Cut(options.Shot ?? ShotSize.Medium, [State[options.On].Key], toward: speaker);
        else if (options.Shot is { } size)
            CutToSpeaker(size, speaker, to, options.Motion);
        else if (!options.HoldsShot)
            ChooseShot(speaker, to, options, feelsAnew);
        reacting = null;
        CountLines(1);
    }

    /// <summary>
    /// Shows a strong feeling; otherwise the speaker in her next shot; otherwise, if she has been seen for long, her listener; otherwise
    /// the speaker again, but from elsewhere, unless this is her second calm line.
    /// </summary>
    void ChooseShot(string speaker, string? to, LineOptions options, bool feelsAnew)
    {
        var shot = State.Shot;
        var isCalm = !feelsAnew && options.Motion is null;
        var goesOnInOneBreath = isCalm && State.Last?.Who == speaker && shot is { Lines: 1, Cutaway: null };
        var hasLongBeenSeen = !feelsAnew && shot is { Lines: >= LinesUntilListener } && shot.IsSingleOf(speaker);
        // Where the author has placed the camera, it isn't known whom it shows, and from how near.
        if (history.MayCutNearer && shot is { HasSubjects: true } && WhoIsMoved() is { } moved)
            CoverWithFeeling(moved, speaker, to, options.Motion);
        else if (NextShot(speaker, to, options.Motion, feelsAnew) is { } size)
            CutToSpeaker(size, speaker, to, options.Motion);
        else if (hasLongBeenSeen && State.Find(to) is { } listener)
            // This is no cutaway, so that the speaker's next line comes back to her in a new shot.
            Cut(ShotSize.Medium, [listener.Key], toward: speaker);
        else if (!goesOnInOneBreath)
            CutAwayIfSeen(speaker, to, options.Motion);

        string? WhoIsMoved()
        {
            if (isCalm && reacting != speaker && State.Find(reacting) is { } listener)
                return listener.Key;
            var isMoved = feelsAnew && names.Feelings.Strong.Contains(options.Face) || strongMotions.Contains(options.Motion);
            return isMoved ? speaker : null;
        }
    }

    /// <summary>Chooses the size of the speaker's next shot; null if the present one goes on.</summary>
    ShotSize? NextShot(string speaker, string? to, string? motion, bool feelsAnew)
    {
        // While the screen is still faded out, a scene opens with its place.
        if (State.Shot is not { } shot)
            return State.IsDark ? ShotSize.Wide : ShotSize.Medium;
        var next = shot.IsSingleOf(speaker)
            ? NextAfterOwnSingle(shot, motion, feelsAnew)
            : NextAfterOthers(shot, State[speaker], State.Find(to), feelsAnew);
        // A cutaway may have shown her so in the last line.
        if (next is { } size && shot.Cutaway == (size, speaker))
            return size == ShotSize.Near ? ShotSize.Medium : ShotSize.Near;
        return next;
    }

    /// <summary>Chooses the speaker's next shot after one of nobody but her.</summary>
    ShotSize? NextAfterOwnSingle(Shot shot, string? motion, bool feelsAnew)
    {
        var needsHands = Camera.IsOfHands(motion);
        if (needsHands && shot.Size > ShotSize.Medium)
            return ShotSize.Medium;
        // It ends earlier where the camera won't go to her listener instead.
        var longest = feelsAnew || State.IsAloneWithPlayer ? LongestSingle - 1 : LongestSingle;
        if (shot.Lines < longest && shot.Size != ShotSize.Close)
            return null;
        if (shot.Size <= ShotSize.Medium && !needsHands)
            return ShotSize.Near;
        return State.IsAloneWithPlayer && motion is null ? history.AlternateSingle() : ShotSize.Medium;
    }

    /// <summary>Chooses the speaker's next shot after one of somebody else, or of several.</summary>
    ShotSize? NextAfterOthers(Shot shot, CastMember speaker, CastMember? listener, bool feelsAnew)
    {
        // A shot of several goes on for the answer, though a cutaway covers it then.
        var longest = shot.Size == ShotSize.Wide ? LongestWide : LongestShared;
        if (shot.Subjects.Contains(speaker.Key) && shot.Lines < longest)
            return null;
        if (State.Cast.Count > 1 && history.NeedsEverybody && !feelsAnew)
            return ShotSize.Group;
        if (listener is null)
            return ShotSize.Medium;
        var canTurn = speaker.CanTurn && listener.CanTurn;
        var areTalking = State.Last == (speaker.Key, listener.Key) || State.Last == (listener.Key, speaker.Key);
        if (!areTalking && shot.Size != ShotSize.Two && Neighbours(speaker.Key).Contains(listener.Key))
            return canTurn ? history.AlternateTwoShot() : ShotSize.Two;
        // Behind the listener, there must be room for the camera.
        var canLookOver = canTurn && listener.Height < speaker.Height + 0.12f
            && Neighbours(listener.Key).SequenceEqual([speaker.Key]);
        return canLookOver && history.MayLookOver ? ShotSize.Over : ShotSize.Medium;
    }

    /// <summary>Finds the picture for a line of the player, of the narrator or of somebody who is only heard.</summary>
    /// <param name="isPlayer">Whether it is the player's line.</param>
    public void FrameListeners(LineOptions options, bool isPlayer = false)
    {
        if (options.On is not null)
            Cut(options.Shot ?? ShotSize.Medium, [State[options.On].Key], PlayerIfHere);
        else if (options.Shot > ShotSize.Group)
            throw new FormatException("say whom the camera is \"on\"");
        else if (State.Stage is null)
            return;
        else if (options.Shot is { } size)
            Cut(size, Everybody, toward: null);
        else if (!options.HoldsShot)
            ChooseShotOfListeners(isPlayer);
        // From the side a face is seen only if it turns to the camera.
        if (State is { IsAloneWithPlayer: true, Shot: { Size: ShotSize.Profile, Lines: 0 } })
            gazes.AttendPlayer();
        CountLines(1);
    }

    void ChooseShotOfListeners(bool isPlayer)
    {
        var lastSpeaker = State.Find(State.Last?.Who);
        if (isPlayer && State is { Shot: { Size: ShotSize.Wide, Lines: > 0 }, Cast: [var first, ..] })
        {
            // The player has seen the place, and now looks at whom he answers.
            if (lastSpeaker is null && !State.IsAloneWithPlayer)
                Cut(ShotSize.Group, Everybody, toward: LineOptions.Player);
            else
                Cut(ShotSize.Medium, [(lastSpeaker ?? first).Key], toward: LineOptions.Player);
            return;
        }
        var longest = State.IsAloneWithPlayer ? LongestSingle : LongestOfListeners;
        if (State.Shot is { } shot && shot.Lines < longest)
        {
            var listener = lastSpeaker ?? State.Find(shot.SeenAlone) ?? State.Cast.FirstOrDefault();
            if (listener is not null)
                CutAwayIfSeen(listener.Key, PlayerIfHere);
            return;
        }
        // Views of the place and of those who are there take turns.
        var hasSeenPeople = State.Shot?.Size is ShotSize.Group or ShotSize.Profile;
        if (hasSeenPeople || State.IsDark || State.Cast.IsEmpty)
            Cut(ShotSize.Wide, Everybody, toward: null);
        else
            Cut(State.IsAloneWithPlayer ? ShotSize.Profile : ShotSize.Group, Everybody, toward: null);
    }

    /// <summary>A shot that the author asks for between two lines.</summary>
    public void Show(LineOptions options)
    {
        if (options is { Shot: null, On: null })
            throw new FormatException("say which shot: wide, group, or medium, near, close or hands \"on\" somebody");
        FrameListeners(options);
        var shot = State.Shot ?? throw new FormatException("a place must come first");
        script.State = State with { Shot = shot with { Lines = 0 } };
    }

    /// <summary>Shows everybody, as somebody comes or goes.</summary>
    public void ShowAll()
    {
        Cut(ShotSize.Wide, Everybody, toward: null);
        Reveal();
        // As if it had gone on for long: the first words after it get a shot of their own.
        CountLines(LongestOfListeners);
    }

    /// <summary>Shows those who are left after somebody has gone.</summary>
    public void ShowRest() => Cut(
        State.Cast.Count switch { 0 => ShotSize.Wide, 1 => ShotSize.Medium, _ => ShotSize.Group }, Everybody, toward: null);

    /// <summary>Shows how somebody lays a small thing into the player's palm.</summary>
    public void ShowGift(string key, string thing)
    {
        reacting = null;
        var place = camera.FilmGift(key, thing);
        script.State = State with { Shot = new(ShotSize.Hands, [], place) };
    }

    /// <summary>The first line after something has been given keeps the picture of it.</summary>
    public LineOptions KeepGift(LineOptions options) =>
        State is { ShowsGift: true, Shot.Lines: 0 } && options is { Shot: null, On: null } ? options with { HoldsShot = true } : options;

    public void FadeOut(string colour = "black")
    {
        if (State.IsDark)
            return;
        script.Add("FO", "ALL", Row.Frames(FadeSeconds), colour, "false");
        darkness = colour;
        script.State = State with { IsDark = true, Shot = null };
    }

    /// <summary>Lifts the dark, if it is dark. Where no shot has been asked for, the place comes first.</summary>
    public void Reveal()
    {
        if (!State.IsDark)
            return;
        if (State is { Stage: not null, Shot: null })
            Cut(ShotSize.Wide, Everybody, toward: null);
        crowd.SetOut();
        // The next rows begin while the picture still fades in.
        script.Add("FI_A", "ALL", Row.Frames(FadeSeconds), darkness);
        script.Wait(FadeSeconds / 3);
        script.State = State with { IsDark = false };
    }

    /// <summary>Notes a face that somebody makes without a word.</summary>
    public void NoteFeeling(string key, string? face)
    {
        if (names.Feelings.Strong.Contains(face))
            reacting = key;
    }

    /// <summary>Notes that a row which is written out has faded the picture in or out.</summary>
    public void NoteFade(bool isDark) => script.State = State with { IsDark = isDark };

    /// <summary>Ends the last shot before one that the author writes out.</summary>
    public void Leave()
    {
        reacting = null;
        camera.Leave();
    }

    /// <summary>Notes that the author has placed the camera. Whom it shows, only he knows.</summary>
    /// <param name="place">Null if only he knows that, too.</param>
    public void NotePlaced(Vector3? place) =>
        script.State = State with { Shot = new(ShotSize.Wide, [], CastLayout.Player, Placed: place) };

    void Cut(ShotSize size, ImmutableArray<string> subjects, string? toward, string? motion = null)
    {
        var place = camera.Film(size, subjects, toward, motion);
        history.CountCut(size);
        script.State = State with { Shot = new(size, subjects, place) };
    }

    void CutToSpeaker(ShotSize size, string speaker, string? to, string? motion) =>
        Cut(size, SubjectsOf(size, speaker, to), toward: size == ShotSize.Over ? PartnerOf(speaker, to) : to, motion);

    /// <summary>Covers the present shot, which goes on, with one of somebody.</summary>
    void CutAway(ShotSize size, string whom, string? toward, string? motion, bool isAside = false)
    {
        var place = camera.Film(size, [whom], toward, motion, isAside);
        script.State = State with { Shot = State.Shot! with { Camera = place, Cutaway = (size, whom) } };
    }

    /// <summary>
    /// If the last line has had the present picture, shows somebody from another distance, and from further aside where she looks into the
    /// camera.
    /// </summary>
    void CutAwayIfSeen(string whom, string? toward, string? motion = null)
    {
        if (State.Shot is not { Lines: > 0, HasSubjects: true } shot)
            return;
        var isMedium = shot.SeenAlone == whom && shot.SeenSize is ShotSize.Medium or ShotSize.Over;
        CutAway(isMedium ? ShotSize.Near : ShotSize.Medium, whom, toward, motion, isAside: true);
    }

    /// <summary>
    /// Shows a strong feeling from nearer than the lines before it. The speaker's next shot begins all the same if it is due, but is covered.
    /// </summary>
    /// <param name="whom">The speaker, or a listener whom her words move.</param>
    void CoverWithFeeling(string whom, string speaker, string? to, string? motion)
    {
        history.CountCutNearer();
        // Who is moved feels anew, also where only a gesture shows it.
        var speakersShot = NextShot(speaker, to, motion, feelsAnew: whom == speaker);
        // In the nearest shot there is no room for hands.
        var isClose = State.Shot!.SeenSize >= ShotSize.Near && motion is null && !State[whom].HoldsSmallThing;
        CutAway(isClose ? ShotSize.Close : ShotSize.Near, whom, toward: whom == speaker ? to : speaker, motion);
        if (speakersShot is { } size)
            BeginCovered(size, SubjectsOf(size, speaker, to));
    }

    /// <summary>Begins a shot that the present cutaway covers from its beginning.</summary>
    void BeginCovered(ShotSize size, ImmutableArray<string> subjects)
    {
        history.CountCut(size);
        script.State = State with { Shot = State.Shot! with { Size = size, Subjects = subjects, Lines = 0 } };
    }

    void CountLines(int lines) =>
        script.State = State with { Shot = State.Shot is { } shot ? shot with { Lines = shot.Lines + lines } : null };

    ImmutableArray<string> SubjectsOf(ShotSize size, string speaker, string? to) => size switch
    {
        <= ShotSize.Group => Everybody,
        ShotSize.Profile when State.Cast.Count == 1 => [speaker],
        <= ShotSize.Two => [speaker, PartnerOf(speaker, to)],
        _ => [speaker],
    };

    /// <summary>With whom a speaker shares a shot.</summary>
    string PartnerOf(string speaker, string? to) =>
        State.Find(to)?.Key ?? Neighbours(speaker).FirstOrDefault() ?? throw new FormatException("a shot of two needs two");

    /// <summary>The figures directly beside one.</summary>
    IEnumerable<string> Neighbours(string key)
    {
        var row = State.Cast.OrderBy(actor => actor.Mark.X).Select(actor => actor.Key).ToList();
        return row.Where((_, index) => Math.Abs(index - row.IndexOf(key)) == 1);
    }
}
