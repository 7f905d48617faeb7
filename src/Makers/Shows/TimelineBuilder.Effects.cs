using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Shows;

// Particle effects: where they stand, what they follow, and where they fly.
sealed partial class TimelineBuilder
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
        ["each"] = [.. Enumerable.Range(1, SkillTemplate.Targets).Select(index => $"each/each{index}")],
        ["camera"] = [SkillTemplate.Camera],
    };

    readonly List<(ScriptLine Line, float From, float To)> strokes = [];
    readonly List<(string Name, string Node)> effects = [];

    void Effect(VerbCall call)
    {
        var line = call.Line;
        var end = call.End();
        var at = line.Vector("at");
        var turn = line.Vector("turn");
        var size = line.Number("size");
        var speed = line.Number("speed");
        var every = line.Number("every") ?? 0;
        if (call[1] == "user")
        {
            var carrier = Carrier("PositionConstraint RotationConstraint ScaleConstraint");
            template.Constrain(carrier, "PositionConstraint", Model, null, call.Time, end);
            template.Constrain(carrier, "RotationConstraint", Body, null, call.Time, end);
            template.Constrain(carrier, "ScaleConstraint", "Prefab", "home", call.Time, end);
            Stand(carrier, call.Time);
        }
        else if (call[1] == "weapon")
        {
            var carrier = Carrier("ParentConstraint");
            template.Constrain(carrier, "ParentConstraint", SourceOf(line), null, call.Time, end);
            Stand(carrier, call.Time);
        }
        else if (call[1] == "muzzle")
            Play(call[0], "home", call.Time, end, [("scale", size), ("angles", turn)], [.. AtMuzzle(line), ("speed", speed)]);
        else
            foreach (var (index, anchor) in anchors.Named(call[1], "place besides user, weapon and muzzle").Index())
                Stand(anchor, call.Time + index * every);

        void Stand(string parent, float start) =>
            Play(call[0], parent, start, end, [("position", at), ("angles", turn), ("scale", size)], ("speed", speed));
    }

    /// <summary>Plays an effect that flies from the user's weapon to the target, with its +z ahead.</summary>
    void Shoot(VerbCall call)
    {
        var end = call.End();
        foreach (var anchor in anchors.Named(call[1], "place"))
        {
            var goal = call[1] == "each" ? $"{anchor}/heart" : anchor;
            var node = Play(call[0], anchor, call.Time, end, [("with", "AimConstraint"), ("scale", call.Line.Number("size"))]);
            var flight = Clip("TransformMoveClip", call.Time, end);
            flight.Add(
                Element("from", ("begin", template.Expose(SourceOf(call.Line))), ("end", goal), ("distanceType", "Meter")),
                Element("to", ("begin", goal)));
            template.Track("TransformMoveTrack", $"{node} flight", "Prefab", node).Add(flight);
            template.Constrain(node, "AimConstraint", "Prefab", goal, call.Time, end);
        }
    }

    /// <summary>
    /// Plays an effect that is stretched from the user's weapon to the target. It is drawn five metres long.
    /// </summary>
    void Beam(VerbCall call)
    {
        var end = call.End();
        var goal = anchors.Named(call[1], "place")[0];
        var node = Play(call[0], "loose", call.Time, end, [], AtMuzzle(call.Line));
        template.Track("TransformLookAtTrack", $"{node} aim", "Prefab", node)
            .Add(Clip("TransformLookAtClip", call.Time, end, ("lookAt", goal)));
        template.Track("TransformScaleTrack", $"{node} length", "Prefab", node)
            .Add(Clip("TransformScaleClip", call.Time, end, ("from", SourceOf(call.Line)), ("to", goal), ("baseDistance", 5)));
    }

    void Kick(VerbCall call)
    {
        var playing = effects.FindAll(effect => effect.Name == call[0]);
        if (playing.Count == 0)
            throw new FormatException($"no effect \"{call[0]}\" plays before this");
        foreach (var (_, node) in playing)
            template.Track("FyrexTriggerTrack", "Triggers")
                .Add(Clip("FyrexTriggerClip", call.Time, call.Time + 0.03f, ("effect", node),
                    ("trigger", (int)call[1].ToNumber())));
    }

    /// <summary>Adds the ribbons of the weapons, wherever the user's clips mark a trail.</summary>
    void WriteTrails()
    {
        if (strokes is not [var (line, first, _), ..] || line.Values["blades"] == "none")
            return;
        line.Source.Try(() =>
        {
            var ends = line.Values["blade"].Split("..");
            foreach (var hand in line.Values["blades"].Split(','))
            {
                var node = Play(line.Values["trail"], "loose", first, MathF.Min(strokes[^1].To + TrailLife, Length), []);
                var track = template.Track("TrailTrack", $"Trail {hand}", bones.Named(hand, "hand"));
                track.SetAttributeValue("effect", node);
                track.SetAttributeValue("root", ScriptLine.VectorOf(ends[0]));
                track.SetAttributeValue("tip", ScriptLine.VectorOf(ends[1]));
                track.Add(strokes.Select(stroke => Clip("TrailClip", stroke.From, stroke.To)));
            }
        });
    }

    (string, object?)[] AtMuzzle(ScriptLine line) =>
        [("anchor", template.Expose(SourceOf(line))), ("offset", ScriptLine.VectorOf(line.Values["muzzle"])), ("followsRotation", false)];

    string Carrier(string constraints) => template.Node("loose", "Node", $"carrier{effects.Count}", ("with", constraints));

    static string SourceOf(ScriptLine line) => bones.Named(line["from"] ?? line.Values["source"], "source");

    /// <summary>Adds an effect's node and its clip, and tells the node's path.</summary>
    string Play(string name, string parent, float start, float end, (string, object?)[] ofNode, params (string, object?)[] ofClip)
    {
        var row = timelines.Effect(name);
        var node = template.Node(parent, "ParticleEffect", $"effect{effects.Count}",
            [("path", TimelineAssets.PathOf(row)), ("loadsOnCreate", false), ("seed", effects.Count), .. ofNode]);
        effects.Add((name, node));
        // Effects that last to the end get a little extra time, or rounding could end them a frame early.
        template.Track("FyrexTrack", "Effects").Add(Clip("FyrexClip", start, end < Length ? end : MathF.Max(start, end) + 0.01f,
            [("effect", node), ("effectName", row.Name), ("runsOut", true), .. ofClip]));
        return node;
    }
}
