using System.Xml.Linq;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Shows;

/// <summary>
/// Builds the timeline of a skill or attack from its show. content/Shows/README.md explains the verbs.
/// </summary>
sealed partial class TimelineBuilder(SkillTimelines timelines, RequestedTimeline request)
{
    const string Body = "ProponentCharacterParent", Model = "ProponentCharacterMainAnimator";

    /// <summary>Seconds in which one clip passes into the next.</summary>
    const float Blend = 0.08f;

    static readonly Dictionary<string, Action<TimelineBuilder, VerbCall>> verbs = new()
    {
        ["hit"] = (show, call) => show.raises.Add((0, call)),
        ["then"] = (show, call) => show.raises.Add((1, call)),
        ["move"] = (show, call) => show.Move(call),
        ["state"] = (show, call) => show.State(call),
        ["shot"] = (show, call) => show.Shot(call),
        ["hold"] = (show, call) => show.shots.LastOrDefault().Clip?.SetAttributeValue("holdsFrom", call.Time),
        ["effect"] = (show, call) => show.Effect(call),
        ["shoot"] = (show, call) => show.Shoot(call),
        ["beam"] = (show, call) => show.Beam(call),
        ["kick"] = (show, call) => show.Kick(call),
        ["sound"] = (show, call) => show.Mark("SoundMarker", call.Time, ("sound", TimelineAssets.Sound(call[0]))),
        ["voice"] = (show, call) => show.Mark("VoiceMarker", call.Time, ("battleVoiceType", voices!.Named(call[0], "voice"))),
        ["cutin"] = (show, call) => show.Mark("CutInMarker", call.Time),
        ["glitch"] = (show, call) => show.Glitch(call),
    };

    static readonly Dictionary<string, string> voices =
        ("NormalAttack SupportAttack AttackFire AttackWater AttackEarth AttackWind AttackNormal Support SupportRecover SupportBuf "
            + "SupportDebuf Unique00 Unique01 Unique02 Unique03").Words().ToDictionary(name => name);

    /// <summary>
    /// The places that a show may name. Each has the attributes of the elements <c>from</c> and <c>to</c> in a clip
    /// that moves the skill's user: an anchor, or a point between two anchors.
    /// </summary>
    static readonly Dictionary<string, (string, object?)[]> places = new()
    {
        ["home"] = [("begin", "home")],
        ["ahead"] = [("begin", "home"), ("end", "home/ahead"), ("distanceType", "Meter"), ("distance", 1.3f)],
        ["halfway"] = [("begin", "home"), ("end", "near"), ("distance", 0.55f)],
        ["near"] = [("begin", "near")],
        ["behind"] = [("begin", "behind")],
    };

    readonly SkillTemplate template = new();
    readonly List<Beat> beats = [];
    readonly List<(int Event, VerbCall Call)> raises = [];
    string place = "home";

    float Length => beats[^1].End;

    public XElement Write()
    {
        var (heading, lines) = timelines.Library.Read(request);
        var timed = new List<(ScriptLine Line, Beat Beat)>();
        foreach (var line in lines)
            if (line.Words is ["play", ..])
                line.Read(() => Play(line));
            else
                timed.Add((line, beats.LastOrDefault() ?? throw line.Source.Fault("a show begins with \"play\"")));
        if (beats.Count == 0)
            throw heading.Source.Fault("this show plays no clip");

        WriteBeats();
        var calls = timed.SelectMany(entry => entry.Line.Source.Try(() => entry.Beat.Moments(entry.Line.Words[0], Length)
            .Select(time => new VerbCall(entry.Line, entry.Beat, time, Length)).ToList()));
        foreach (var call in calls.OrderBy(call => call.Time))
            call.Line.Read(() => Do(call));
        WriteShots();
        return heading.Source.Try(() =>
        {
            WriteRaises();
            return template.Write(request.IsNormalAttack ? "NormalObject" : "SkillObject", Length, heading.Values["reach"]);
        });
    }

    void Do(VerbCall call)
    {
        if (call.Time > Length)
            throw new FormatException(FormattableString.Invariant(
                $"{request.User.Figure} is done {call.Time - Length:0.00} s before this"));
        if (LookKind.All.TryGetValue(call.Verb, out var look))
            Look(call, look);
        else if (verbs.TryGetValue(call.Verb, out var verb))
            verb(this, call);
        else
            throw call.IsNoneOf(verbs.Keys.Concat(LookKind.All.Keys));
    }

    void Play(ScriptLine line)
    {
        var beat = Beat.Read(line, timelines.Timing(request.User.Figure, line.Words[1]), beats.LastOrDefault()?.End ?? 0);
        beats.Add(beat);
        strokes.AddRange(beat.Trails.Select(trail => (line, trail.From, trail.To)));
    }

    void WriteBeats()
    {
        template.Track("TransformLookAtTrack", "Facing", Body)
            .Add(Clip("TransformLookAtClip", 0, Length, ("lookForward", "home")));
        // This track must come before those that follow the user, so that they see the new position.
        template.Track("TransformMoveTrack", "Way", Body);
        foreach (var (index, beat) in beats.Index())
        {
            var isLast = index == beats.Count - 1;
            // Clips that overlap cross; one that goes on from where the other was left needs no crossing.
            var goesOn = !isLast && beats[index + 1].Clip == beat.Clip && MathF.Abs(beats[index + 1].From - beat.Until) < 1e-3f;
            var overlap = goesOn ? 1e-3f : Blend;
            if (isLast)
                overlap = 0;
            template.Track("AnimationTrack", "Clips", Model).Add(Clip("AnimationTrackClip", beat.Start, beat.End + overlap,
                ("clip", beat.Clip), ("clipIn", beat.From), ("speed", beat.Speed),
                ("easeIn", index == 0 ? Blend : null), ("easeOut", isLast ? Blend : null)));
        }
        WriteTrails();
    }

    void Move(VerbCall call)
    {
        var pace = new Dictionary<string, string> { ["even"] = "Linear", ["braking"] = "Deceleration", ["smooth"] = "Harmonic" };
        var clip = Clip("TransformMoveClip", call.Time, call.End(),
            ("tweenType", pace.Named(call.Line["pace"] ?? "braking", "pace")));
        clip.Add(Element("from", places[place]), Element("to", places.Named(call[0], "place")));
        template.Track("TransformMoveTrack", "Way").Add(clip);
        place = call[0];
    }

    void State(VerbCall call) => template.Track("AnimationStateTrack", "States", Model)
        .Add(Clip("AnimationStateClip", call.Time, call.End(), ("stateName", call[0]), ("blendRate", call.Line.Number("in"))));

    void Mark(string kind, float time, params (string, object?)[] attributes)
    {
        template.Need(kind + "Receiver");
        template.Track("MarkerTrack", "Markers").Add(Element(kind, [("time", time), .. attributes]));
    }

    void WriteRaises()
    {
        if (place != "home")
            throw new FormatException($"{request.User.Figure} is left at \"{place}\"; lead her home");
        for (var id = 0; id < request.Events; id++)
            if (!raises.Exists(raise => raise.Event == id))
                throw new FormatException($"effect {id + 1} of {request.Name} is never shown; add a line \"{(id == 0 ? "hit" : "then")}\"");
        foreach (var (id, call) in raises)
        {
            // The last of several blows is worth two.
            var same = raises.FindAll(raise => raise.Event == id);
            var isLast = same[^1].Call == call;
            var weight = isLast ? 2000 : 1000;
            var share = same.Count == 1 ? 0 : weight / (same.Count + 1);
            template.Track("RaiseEventTrack", "Raise Event Track")
                .Add(Clip("RaiseEventClip", call.Time, MathF.Min(call.Time + 0.03f, Length),
                ("eventID", id), ("value", share), ("isLastEvent", isLast)));
        }
    }
}
