/*
 * Turns effect cues into nodes and timed clips on the sheet. Effect, Shoot, Beam and WriteTrails
 * each choose a parent node and options, then hand them to Play, which makes the node and its clip
 * and returns the node's path, so that further tracks and constraints can be bound to it. Play
 * also records name and path in the effects list; Kick searches that list, and its count numbers
 * new nodes. WriteTrails works from the collected strokes instead of a call, so they must be
 * complete before it runs.
 */
using static Nerith.Makers.Shows.Sheet;

namespace Nerith.Makers.Shows;

// Particle effects: where they stand, what they follow, and where they fly.
sealed partial class Production
{
    /// <summary>Seconds for which a ribbon is still seen after its stroke.</summary>
    const float TrailLife = 0.3f;

    static readonly Dictionary<string, string> bones = new()
    {
        ["right"] = "ProponentCharacterRHand",
        ["left"] = "ProponentCharacterLHand",
        ["head"] = "ProponentCharacterHead",
    };

    /// <summary>The nodes below which effects may stand still, and take their size from.</summary>
    static readonly Dictionary<string, string[]> anchors = new()
    {
        ["home"] = ["home"],
        ["sky"] = ["home/sky"],
        ["near"] = ["near"],
        ["target"] = ["target"],
        ["chest"] = ["chest"],
        ["field"] = ["field"],
        ["each"] = [.. Enumerable.Range(1, Targets).Select(index => $"each/each{index}")],
        ["camera"] = [Sheet.Camera],
    };

    /// <summary>
    /// In order of time: WriteTrails takes the start from the first entry and the end from the
    /// last.
    /// </summary>
    readonly List<(Cue Cue, float From, float To)> strokes = [];
    readonly List<(string Name, string Node)> effects = [];

    /// <summary>
    /// The second word picks the place. User and weapon need a carrier node that constraints move,
    /// the muzzle is given to the clip as anchor and offset, so "at" has no part there, and other
    /// words are looked up in the anchors.
    /// </summary>
    void Effect(Call call)
    {
        var (cue, end) = (call.Cue, call.End());
        var (at, turn, size) = (cue.Vector("at"), cue.Vector("turn"), cue.Number("size"));
        var (speed, every) = (cue.Number("speed"), cue.Number("every") ?? 0);
        if (call[1] == "user")
        {
            // Three constraints instead of one parent, because place, turning and size come from
            // different nodes: Model, Body and home.
            var carrier = Carrier("PositionConstraint RotationConstraint ScaleConstraint");
            sheet.Constrain(carrier, "PositionConstraint", Model, null, call.Time, end);
            sheet.Constrain(carrier, "RotationConstraint", Body, null, call.Time, end);
            sheet.Constrain(carrier, "ScaleConstraint", "Prefab", "home", call.Time, end);
            Stand(carrier, call.Time);
        }
        else if (call[1] == "weapon")
        {
            var carrier = Carrier("ParentConstraint");
            sheet.Constrain(carrier, "ParentConstraint", SourceOf(cue), null, call.Time, end);
            Stand(carrier, call.Time);
        }
        else if (call[1] == "muzzle")
            Play(call[0], "home", call.Time, end, [("scale", size), ("angles", turn)], [.. AtMuzzle(cue), ("speed", speed)]);
        else
            foreach (var (index, anchor) in anchors.Named(call[1], "place besides user, weapon and muzzle").Index())
                Stand(anchor, call.Time + index * every);

        // Copies at several anchors differ in their start but share one end: with every=.1 the
        // third begins .2 s after the first.
        void Stand(string parent, float start) =>
            Play(call[0], parent, start, end, [("position", at), ("angles", turn), ("scale", size)], ("speed", speed));
    }

    /// <summary>An effect that flies from her weapon to where it hits, with its +z ahead.</summary>
    void Shoot(Call call)
    {
        var end = call.End();
        foreach (var anchor in anchors.Named(call[1], "place"))
        {
            // The effect's node stands below the anchor itself, but for "each" it flies to the
            // heart node beneath.
            var goal = call[1] == "each" ? $"{anchor}/heart" : anchor;
            var node = Play(call[0], anchor, call.Time, end, [("with", "AimConstraint"), ("scale", call.Cue.Number("size"))]);
            var flight = Clip("TransformMoveClip", call.Time, end);
            flight.Add(
                Element("from", ("begin", sheet.Expose(SourceOf(call.Cue))), ("end", goal), ("distanceType", "Meter")),
                Element("to", ("begin", goal)));
            sheet.Track("TransformMoveTrack", $"{node} flight", "Prefab", node).Add(flight);
            sheet.Constrain(node, "AimConstraint", "Prefab", goal, call.Time, end);
        }
    }

    /// <summary>An effect that is drawn five metres long, and is made to reach from her weapon to where it hits.</summary>
    void Beam(Call call)
    {
        // Only the first anchor counts, so a beam at "each" reaches for each1 alone.
        var (end, goal) = (call.End(), anchors.Named(call[1], "place")[0]);
        var node = Play(call[0], "loose", call.Time, end, [], AtMuzzle(call.Cue));
        sheet.Track("TransformLookAtTrack", $"{node} aim", "Prefab", node)
            .Add(Clip("TransformLookAtClip", call.Time, end, ("lookAt", goal)));
        sheet.Track("TransformScaleTrack", $"{node} length", "Prefab", node)
            .Add(Clip("TransformScaleClip", call.Time, end, ("from", SourceOf(call.Cue)), ("to", goal), ("baseDistance", 5)));
    }

    void Kick(Call call)
    {
        // Finds by name what Play has added so far, so the effect's own call must be handled
        // earlier. An effect placed on "each" has one node per target, and all of them get the
        // trigger.
        var playing = effects.FindAll(effect => effect.Name == call[0]);
        if (playing.Count == 0)
            throw new FormatException($"no effect \"{call[0]}\" plays before this");
        foreach (var (_, node) in playing)
            sheet.Track("FyrexTriggerTrack", "Triggers")
                .Add(Clip("FyrexTriggerClip", call.Time, call.Time + 0.03f, ("effect", node), ("trigger", (int)call[1].ToNumber())));
    }

    /// <summary>Where her clips mark a trail, each of her blades draws one.</summary>
    void WriteTrails()
    {
        // The first stroke's cue decides blades, trail and blade ends for all strokes.
        if (strokes is not [var (cue, first, _), ..] || cue.Values["blades"] == "none")
            return;
        cue.Line.Try(() =>
        {
            var ends = cue.Values["blade"].Split("..");
            foreach (var hand in cue.Values["blades"].Split(','))
            {
                // One effect per hand spans all strokes: with strokes at .5 to .7 and 1.1 to 1.4
                // it runs from .5 to 1.7, or to the show's end if that is sooner.
                var node = Play(cue.Values["trail"], "loose", first, MathF.Min(strokes[^1].To + TrailLife, Length), []);
                var track = sheet.Track("TrailTrack", $"Trail {hand}", bones.Named(hand, "hand"));
                track.SetAttributeValue("effect", node);
                track.SetAttributeValue("root", Cue.VectorOf(ends[0]));
                track.SetAttributeValue("tip", Cue.VectorOf(ends[1]));
                track.Add(strokes.Select(stroke => Clip("TrailClip", stroke.From, stroke.To)));
            }
        });
    }

    (string, object?)[] AtMuzzle(Cue cue) =>
        [("anchor", sheet.Expose(SourceOf(cue))), ("offset", Cue.VectorOf(cue.Values["muzzle"])), ("followsRotation", false)];

    /// <summary>
    /// Takes the number that the next Play will give its effect, so a Play must follow before
    /// another carrier is made, or two would share a name.
    /// </summary>
    string Carrier(string constraints) => sheet.Node("loose", "Node", $"carrier{effects.Count}", ("with", constraints));

    /// <summary>
    /// The cue's own "from" goes before its "source" value; either must be right, left or head.
    /// </summary>
    static string SourceOf(Cue cue) => bones.Named(cue["from"] ?? cue.Values["source"], "source");

    /// <summary>Adds an effect's node and its clip, and tells the node's path.</summary>
    string Play(string name, string parent, float start, float end, (string, object?)[] ofNode, params (string, object?)[] ofClip)
    {
        var row = theatre.Effect(name);
        var node = sheet.Node(parent, "ParticleEffect", $"effect{effects.Count}",
            [("path", ShowStock.PathOf(row)), ("loadsOnCreate", false), ("seed", effects.Count), .. ofNode]);
        // Added only after the count has served as name and seed, so the numbers start at 0 and
        // match the places in the list.
        effects.Add((name, node));
        // What lasts to the end lasts a little longer, or rounding might end it a frame early.
        sheet.Track("FyrexTrack", "Effects").Add(Clip("FyrexClip", start, end < Length ? end : MathF.Max(start, end) + 0.01f,
            [("effect", node), ("effectName", row.Name), ("runsOut", true), .. ofClip]));
        return node;
    }
}
