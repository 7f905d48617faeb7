/*
 * Carries out what a script says about one figure. Cast must come first: it makes the Actor, puts
 * its model into the template and registers its name. Act then looks up the first word among the
 * deeds, and hands words that are no deed to Express, which reads them as faces and clips. Body
 * clips end in Move, which writes them to the figure's motion track. Each step also replaces
 * actor.State, from which later lines, the camera and the branches of a choice learn the figure's
 * idle clip, pose and sight.
 */
using System.Numerics;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Figures in place: faces, clips, looks, and what they hold and wear.
public sealed partial class SceneBuilder
{
    /// <summary>Seconds in which one clip passes into the next.</summary>
    const float Blend = 0.3f, QuickBlend = 0.1f;

    const float BlinkSpan = 4;

    /// <summary>How broad a monster is in a shot, against a heroine.</summary>
    const float MonsterSize = 3.5f;

    /// <summary>
    /// Keyed by the first word of a call; each deed returns how long it lasts. Act looks here
    /// before it tries faces and clips, so a clip that shares its name with a deed needs "plays" in
    /// front of it there.
    /// </summary>
    static readonly Dictionary<string, Func<SceneBuilder, Actor, SceneCall, ClipTiming>> deeds = new()
    {
        ["walks"] = (scene, actor, call) => Lasting(scene.Go(actor, call, Gait.Walk)),
        ["runs"] = (scene, actor, call) => Lasting(scene.Go(actor, call, Gait.Run)),
        ["slides"] = (scene, actor, call) => Lasting(scene.Slide(actor, call)),
        ["turns"] = (scene, actor, call) => Lasting(scene.Turn(actor, call)),
        ["plays"] = (scene, actor, call) => scene.PlayClip(actor, call),
        ["stands"] = Instant((scene, actor, call) => scene.Put(actor, scene.Where(call.Next("the place")), call)),
        ["vanishes"] = Instant((_, actor, call) => Show(actor, false, call.Time)),
        ["looks"] = OfPerson((scene, actor, call) => scene.Stare(actor, call)),
        ["draws"] = OfPerson((_, actor, call) => actor.Weapon.Set(call.Time, Element("WeaponClip"))),
        ["holds"] = OfPerson((scene, actor, call) => scene.Hold(actor, call)),
        ["stows"] = OfPerson((_, actor, call) => actor.Weapon.Set(call.Time, null)),
        ["sends"] = OfPerson((scene, actor, call) => scene.Send(actor, call)),
        ["wears"] = OfPerson((_, actor, call) => Wear(actor, call)),
        ["chats"] = OfPerson((_, actor, call) => Keep(actor.Chatter, call, () => Element("ChatterClip", ("repeat", true)))),
        ["glowers"] = OfPerson((_, actor, call) => Keep(actor.Shadow, call, () => Eased("FacialShaderClip", call, ("maskFactor", 1)))),
    };

    /// <summary>
    /// Fits a deed without a length of its own into the table: it counts as lasting 0 seconds.
    /// </summary>
    static Func<SceneBuilder, Actor, SceneCall, ClipTiming> Instant(Action<SceneBuilder, Actor, SceneCall> deed) => (scene, actor, call) =>
    {
        deed(scene, actor, call);
        return Lasting(0);
    };

    /// <summary>
    /// Monsters are refused before the deed writes anything, as Cast gives them no costumes, face
    /// or gaze constraint.
    /// </summary>
    static Func<SceneBuilder, Actor, SceneCall, ClipTiming> OfPerson(Action<SceneBuilder, Actor, SceneCall> deed) =>
        Instant((scene, actor, call) =>
        deed(scene, actor.IsPerson ? actor : throw new FormatException("a monster cannot do this"), call));

    /// <summary>
    /// Numbers are compared as text, so the script must write one just as it prints. Two costumes
    /// with one number make ToDictionary throw.
    /// </summary>
    static Character CostumeOf(Character[] costumes, string number) =>
        costumes.ToDictionary(costume => $"{costume.Number}").Named(number, "costume");

    void Cast(SceneCall call)
    {
        var name = call.Next("who is cast");
        var scale = call.Line.Number("size") ?? 1;
        Actor actor;
        string node, address;
        if (call.Line["as"] is { } monster)
        {
            // Size is what the camera reckons with, Scale the script's own factor: "size" 2 gives
            // a monster Size 7 and Scale 2.
            actor = new(template, name, monster, null, []) { Size = MonsterSize * scale, Scale = scale };
            node = $"MOB_{name}";
            address = assets.Monsters.Named(monster, "monster");
        }
        else
        {
            var costumes = assets.People.Named(name, "heroine or person");
            var worn = CostumeOf(costumes, call.Line["costume"] ?? "1");
            actor = new(template, name, name, assets.NameOf(worn), costumes) { Scale = scale };
            node = $"{SceneAssets.PrefixOf(worn)}_{worn.Name}";
            address = worn.Address;
            // Look later adds its targets to this same Sources element, so it has to hang under
            // the constraint from the start.
            template.Add(Element("PositionConstraint", ("name", actor.GazeNode))).Add(actor.Sources);
            ShowFace(actor, "calm", call.Time);
        }
        Name(name, actor);
        template.Add(Element("Copy", ("name", node), ("of", address)));
        template.Refer(name, node);
        // Must come before Express, because Move clears the pose that a clip on the same line may
        // set.
        Move(actor, "idle", call.Time);
        if (call.Line["at"] is { } position)
            Put(actor, Where(position), call);
        Express(actor, call, isForLine: false);
    }

    ClipTiming Act(Actor actor, SceneCall call)
    {
        // Peek leaves the word in place, so that Express can still read it if it is no deed.
        if (deeds.TryGetValue(call.Peek ?? throw new FormatException($"what does {actor.Node} do?"), out var deed))
        {
            call.Next("the deed");
            return deed(this, actor, call);
        }
        Express(actor, call, isForLine: false);
        return Lasting(0);
    }

    /// <summary>
    /// Plays the line's remaining words as faces and clips. A pose that belongs to a line of talk ends with the
    /// figure's next line.
    /// </summary>
    void Express(Actor actor, SceneCall call, bool isForLine)
    {
        // Taken out before the loop, which would otherwise try to play "stays" as a clip.
        var stays = call.Says("stays");
        var wasPosing = isForLine && actor.State.PosedAt is not null;
        foreach (var word in call.Rest())
            if (actor.IsPerson && assets.Faces.ContainsKey(word))
                ShowFace(actor, word, call.Time);
            else
            {
                // In a line of talk a loop is only a pose. It is passed to Begin as staying, so
                // that it does not become the idle clip.
                var isPose = isForLine && !stays && Timing(actor, word).Loops;
                Begin(actor, word, call.Time, stays || isPose);
                // Has to follow Begin, whose Move resets PosedAt. With "stays" it remains null,
                // and the next line does not end the clip.
                actor.State = actor.State with { PosedAt = isPose ? linesSpoken : null };
                wasPosing = false;
            }
        // The figure still holds the pose of an earlier line and this line brought no clip to
        // replace it, so it goes back to its idle clip.
        if (wasPosing)
            Move(actor, actor.State.Rest, call.Time);
    }

    ClipTiming PlayClip(Actor actor, SceneCall call)
    {
        var stays = call.Says("stays");
        var speed = call.Line.Number("speed") ?? 1;
        var clip = call.Next("the clip");
        var timing = Timing(actor, clip);
        Begin(actor, clip, call.Time, stays, speed);
        // Length and impacts shrink with the speed: a clip of 3 seconds with an impact at 1 lasts
        // 1.5 at speed 2 and hits at 0.5.
        return new(timing.Length / speed, [.. timing.Impacts.Select(impact => impact / speed)], []);
    }

    /// <summary>
    /// For a person the error is extended by the faces and deeds that the script could have meant;
    /// for a monster the filter lets it pass unchanged.
    /// </summary>
    ClipTiming Timing(Actor actor, string clip)
    {
        try
        {
            return assets.Timing(actor.Figure, clip);
        }
        catch (FormatException error) when (actor.IsPerson)
        {
            throw new FormatException(
                $"{error.Message}.\nHer faces are {string.Join(", ", assets.Faces.Keys)}.\nShe also {string.Join(", ", deeds.Keys)}.");
        }
    }

    /// <summary>
    /// Plays a clip. A loop becomes the new idle clip; after any other the figure returns to its idle clip, unless the
    /// clip stays.
    /// </summary>
    void Begin(Actor actor, string clip, float time, bool stays, float speed = 1)
    {
        var timing = Timing(actor, clip);
        var returns = !stays && !timing.Loops;
        // Loops blend slowly, and so do clips longer than 1.4 seconds without impacts. A gesture
        // of 2 seconds gets 0.3, but 0.1 if it has an impact.
        var blend = timing.Loops || timing.Length > 1.4f && timing.Impacts.Count == 0 ? Blend : QuickBlend;
        Move(actor, clip, time, speed, blend, then: returns ? actor.State.Rest : null);
        // Comes after Move, which clears Pose. A loop that stays is kept as the pose and leaves
        // Rest as it was.
        actor.State = actor.State with { Pose = stays ? clip : null, Rest = timing.Loops && !stays ? clip : actor.State.Rest };
        if (speed == 1 || !returns)
            return;
        // At another speed the return also gets a clip of its own at the scaled end: 3 seconds at
        // speed 1.5 end 2 seconds after the start.
        Move(actor, actor.State.Rest, time + timing.Length / speed);
        Occupy(time + timing.Length / speed);
    }

    /// <summary>
    /// Clears Pose and PosedAt, so callers that want them must set them afterwards; Rest is left
    /// alone. At time 0 there is no earlier clip to blend from, hence a blend of 0.
    /// </summary>
    static void Move(Actor actor, string clip, float time, float speed = 1, float blend = Blend, string? then = null)
    {
        actor.State = actor.State with { Pose = null, PosedAt = null };
        actor.Motion.Set(time, Element("AnimationStateClip", ("stateName", clip), ("blendRate", time == 0 ? 0 : blend),
            ("speedMultiplier", speed), ("nextStateName", then), ("nextStateDuration", then is null ? null : Blend),
            ("relationAnimatorName", then is null ? null : actor.Node)));
    }

    void ShowFace(Actor actor, string face, float time)
    {
        // The indexer throws for an unknown face, so Express checks the word first, and Cast
        // relies on the repertoire having "calm".
        var id = assets.Faces[face].Id;
        actor.State = actor.State with { Face = face };
        actor.Face.Set(time, Element("FacialClip", ("eye", id), ("mouth", id), ("span", BlinkSpan), ("emotional", true)));
    }

    void Stare(Actor actor, SceneCall call)
    {
        var word = call.Next("what she looks at");
        Look(actor, word == "ahead" ? null : MarkOf(word), call.Time);
        // Set after Look, which clears it. While it is true, Choose does not turn her to the
        // player.
        actor.State = actor.State with { Stares = true };
    }

    void Look(Actor actor, Mark? sight, float time)
    {
        var before = actor.State.Sight;
        // Stored even for monsters and for an unchanged sight, since the camera reads Sight and a
        // plain Look must end a stare.
        actor.State = actor.State with { Sight = sight, Stares = false };
        if (sight == before || !actor.IsPerson)
            return;
        // Neck and head are switched only when looking begins or ends; from one sight to another
        // the gaze clip alone changes.
        if (sight is null || before is null)
            actor.Attention.Set(time, Element("LookAtActivationClip",
                ("isNeckActive", sight is not null), ("isHeadActive", sight is not null), ("gaze", actor.GazeNode)));
        if (sight is null)
            return;
        if (!actor.Sights.Contains(sight))
        {
            // Sights and Sources grow together, because the clip names its target by the index in
            // Sights. Neither may be reordered or shortened alone.
            actor.Sights.Add(sight);
            actor.Sources.Add(Element("ConstraintSource", ("weight", 0)));
        }
        actor.Gaze.Set(time, Element("LookAtClip", ("target", actor.Sights.IndexOf(sight)), ("at", sight.Node)));
    }

    /// <summary>
    /// "left" is read before the prop, so that Next does not take it for the prop's name. The item
    /// name must match PropMaker.ItemOf.
    /// </summary>
    void Hold(Actor actor, SceneCall call) => actor.Weapon.Set(call.Time, Element("WeaponClip",
        ("hand", call.Says("left") ? "Left" : "Right"),
        ("weaponName", $"ITEM_prop_{assets.Props.Named(call.Next("the prop"), "prop")}"),
        ("localPosition", call.Line.Vector("at")), ("localRotation", call.Line.Vector("turn"))));

    /// <summary>Sends what a figure holds flying to a place; at the end it is back in the hand.</summary>
    void Send(Actor actor, SceneCall call)
    {
        var side = call.Says("left") ? "L" : "R";
        var goal = Where(call.Next("the place"));
        var seconds = call.Line.Number("for") ?? 1.5f;
        // Without "turn" the thing points along the way from the figure to the goal.
        var angles = call.Line.Vector("turn") ?? SceneTemplate.Text(Vector3.UnitY * actor.Position.YawTo(goal));
        // Starts 0.4 metres ahead of the figure at a height of 1 metre. A goal on the ground is
        // raised by 1 metre, one above it is used as it is. The default 1.5 seconds ease in for
        // 0.25 and out for 0.375.
        actor.Flight.Set(call.Time, Element("WeaponTransformTweenClip", ("tweenType", "Deceleration"),
            ($"startLocation{side}", Point(actor.Position + Compass.Ahead(actor.State.Yaw) * 0.4f + Vector3.UnitY)),
            ($"endLocation{side}", Point(goal.Y > 0 ? goal : goal + Vector3.UnitY)),
            ("easeIn", seconds / 6), ("easeOut", seconds / 4)), seconds);

        string Point(Vector3 point)
        {
            var name = template.NameFor("flight");
            template.Add(Element("Node", ("name", name), ("position", SceneTemplate.Text(point)), ("angles", angles)));
            return name;
        }
    }

    static void Wear(Actor actor, SceneCall call)
    {
        var (lane, other, clip) = call.Says("own")
            ? (actor.OwnCostume, actor.Costume, "PrefabLoaderClip")
            : (actor.Costume, actor.OwnCostume, "PrefabActivationClip");
        // Each kind of costume change has its own lane, and a clip in the other lane shows that
        // the scene already uses the other kind.
        if (other.Last is not null)
            throw new FormatException("in one scene she either \"wears\" or \"wears own\"");
        lane.Set(call.Time, Element(clip, ("prefabName", CostumeOf(actor.Costumes, call.Next("the costume's number")).Name)));
        // The timeline waits for a model where a figure appears.
        Show(actor, actor.State.IsOnStage, call.Time);
    }
}
