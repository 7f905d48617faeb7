using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// Turns the lines of one scenario into its rows. content/Scenario/README.md tells how they are written.
/// </summary>
sealed class Screenplay
{
    public const string Heading = "scenario";

    readonly IReadOnlyList<TextLine> lines;
    readonly NameResolver names;
    readonly Script script;
    readonly Light light;
    readonly Room room;
    readonly Gazes gazes;
    readonly Gestures gestures;
    readonly Movement movement;
    readonly Hands hands;
    readonly Crowd crowd;
    readonly Camera camera;
    readonly Shots shots;
    readonly Acting acting;
    readonly Entrances entrances;
    readonly Scenery scenery;
    readonly Branches branches;
    readonly Placing placing;
    int index;

    Screenplay(IReadOnlyList<TextLine> lines, NameResolver names)
    {
        this.lines = lines;
        this.names = names;
        script = new(lines[0], new StageAir(names));
        var history = new ShotHistory();
        // All of them add rows to the script, and each uses only those above it.
        light = new(script);
        room = new(script, light);
        gazes = new(script, names);
        gestures = new(script, names);
        movement = new(script, gazes);
        hands = new(script, names, gestures, movement);
        crowd = new(script, names, movement, hands);
        camera = new(script, names, room, movement, hands, history);
        shots = new(script, names, gazes, crowd, camera, history);
        acting = new(script, names, gazes, gestures, movement, hands, crowd, shots);
        entrances = new(script, names, gazes, gestures, movement, hands, shots);
        scenery = new(script, names, light, room, gestures, hands, crowd, camera, shots);
        branches = new(script, names);
        placing = new(script, names, room, movement, (keyword, arguments) => WriteOut(keyword, arguments, text: null));
    }

    /// <summary>Whether another scenario calls this one. It then leaves picture and music alone.</summary>
    bool IsCalled => lines[0].Words is [_, _, "called"];

    /// <summary>The scenarios of a file by their numbers, each with its lines.</summary>
    public static List<(int Id, List<TextLine> Lines)> Split(IEnumerable<TextLine> file)
    {
        var scenarios = new List<(int Id, List<TextLine> Lines)>();
        foreach (var line in file)
            if (line.Words is [Heading, var number, ..] && int.TryParse(number, out var id))
                scenarios.Add((id, [line]));
            else
                (scenarios.Count > 0
                    ? scenarios[^1].Lines : throw line.Fault($"a screenplay begins with \"{Heading} NUMBER\"")).Add(line);
        return scenarios;
    }

    public static string ToJson(IReadOnlyList<TextLine> lines, NameResolver names) => new Screenplay(lines, names.For(lines)).Write();

    string Write()
    {
        lines[0].Try(() => Begin(lines[0].Words[2..]));
        for (index = 1; index < lines.Count; index++)
        {
            script.Line = lines[index];
            script.Line.Try(() => Take(script.Line.Words));
        }
        branches.RequireEnd();
        acting.Answer();
        Finish();
        return script.ToJson();
    }

    /// <param name="words">The kind of loading screen, and whose it is.</param>
    void Begin(string[] words)
    {
        if (IsCalled)
        {
            shots.NoteFade(isDark: false);
            return;
        }
        script.Add("SCENARIO", "START");
        if (words is [var kind, .. var whose])
            script.Add(new Row("LOADING", Picture(kind), names.Resolve("Main|Chara|Dating|Event|Tips", kind))
            {
                ["name"] = whose is [var key] ? names.CastMember(key).Id : "",
            });
        // This row loads the stages and the cast side by side, where each would otherwise wait for its own.
        else if (FirstPlace() != "0")
            script.Add("LOADING", 0, "Tips");
        if (names.OutingStages.TryGetValue(int.Parse(lines[0].Words[1]), out var left))
        {
            if (left != FirstPlace())
                script.Add(new Row("STAGEOUT") { ["name"] = left });
            script.Add("SET_BUC", "Default");
        }

        string Picture(string kind) => kind switch
        {
            "Main" => Case(),
            "Dating" => names.OutingSpots.GetValueOrDefault(FirstPlace(), "0"),
            _ => FirstPlace()
        };

        // The card of the main story shows its chapter, which counts from the prologue's 0.
        string Case() => $"{names.ChapterNumbers.GetValueOrDefault(int.Parse(lines[0].Words[1]))}";

        string FirstPlace() => lines.FirstOrDefault(line => line.Words[0] == "place") is { } line
            ? line.Try(() => names.Resolve("stage", line.Words[1]))
            : "0";
    }

    void Finish()
    {
        if (!IsCalled && !scenery.HasHandedOver)
        {
            script.Add("STOP", "BGM", "", Row.Frames(1));
            scenery.Clear(isOver: true);
            // They would stand in the next story.
            foreach (var guest in script.Left("LOAD_NPC", "MEMOUT", "OUT"))
                script.Add(new Row("MEMOUT") { ["name"] = guest });
            foreach (var thing in script.Left("SET_PREFAB", "DEL_PREFAB"))
                script.Add(new Row("DEL_PREFAB") { ["name"] = thing });
        }
        script.Add("SCENARIO", "END");
    }

    void Take(string[] words)
    {
        if (words is ["after", var seconds, _, ..])
        {
            script.Cue(seconds.ToNumber(), () => TakeOne(words[2..]));
            return;
        }
        acting.Answer();
        script.GoOn();
        TakeOne(words);
    }

    void TakeOne(string[] words)
    {
        var colon = Array.FindIndex(words, word => word.EndsWith(':'));
        var text = colon < 0 ? null : string.Join(' ', words[(colon + 1)..]);
        var head = colon < 0 ? words : [.. words[..colon], .. words[colon][..^1].Words()];
        if (head is [[>= 'A' and <= 'Z', ..] keyword, .. var arguments])
            WriteOut(keyword, arguments, text);
        else if (text is not null)
            Speak(head, text);
        else if (!branches.Take(head) && !placing.Take(head) && !TakeStaging(head) && !TakeActing(head))
            throw new FormatException(
                $"\"{string.Join(' ', head)}\" is not a direction; a line of talk has a colon and a blank before its words");
    }

    /// <summary>Adds a row as its author has written it.</summary>
    void WriteOut(string keyword, string[] arguments, string? text)
    {
        Branches.Refuse(keyword);
        crowd.Require(arguments);
        if (keyword is "MOVE_CAMERA" or "MOVE_CAMERA_A")
            shots.Leave();
        if (keyword is "CHARA_MOTION" or "CHARA_MOTION_A" && arguments is [var who, var motion, var face, .. var rest])
            arguments = [who, gestures.Felt(who, motion, names.Faces.GetValueOrDefault(face)), face, .. rest];
        script.Add(names.Commands.Named(keyword, "command").Fill(arguments, text is null ? null : Lettering.Talk(text), names));
        LeaveToAuthor(keyword, arguments);
    }

    /// <summary>Tells the staging what an author has decided by a row, so that it leaves that to him.</summary>
    void LeaveToAuthor(string keyword, string[] arguments)
    {
        switch (keyword)
        {
            case "MOVE_CHARA" or "MOVE_CHARA_A":
                movement.LeaveToAuthor(arguments);
                if (arguments is [var key, _, var place, var angles])
                    movement.NotePlace(key, Placing.StandIn(place, angles));
                break;
            case "TURN_ABOUT":
                movement.LeaveToAuthor(arguments);
                break;
            case "CHARA_WALK" or "CHARA_WALK_DETAIL" or "STAY":
                movement.LeaveToAuthor(arguments);
                gestures.LeaveToAuthor(arguments);
                break;
            case "CHARA_MOTION" or "CHARA_MOTION_A" or "SET_BASE_ANIM":
                gestures.LeaveToAuthor(arguments);
                break;
            case "SET_BONES" or "LOOK_AT":
                gazes.LeaveToAuthor(arguments, isLook: keyword == "LOOK_AT",
                    turns: arguments.Skip(1).Any(static word => Placing.PointIn(word) != Vector3.Zero));
                break;
            case "EQUIP":
                scenery.HasDressed = true;
                if (arguments is ["COS", var dressed, ..])
                    hands.HoldAgain(dressed);
                break;
            case "MOVE_CAMERA" or "MOVE_CAMERA_A":
                // A second row only drifts.
                shots.NotePlaced(arguments is [_, "0", var spot, ..] ? Placing.PointIn(spot) : script.State.Shot?.Placed);
                break;
            case "DOF_ACTIVE":
                camera.ForgetLens();
                break;
            case "FI" or "FI_A" or "FO":
                shots.NoteFade(isDark: keyword == "FO");
                break;
            case "COLORGRADING_TONE":
                light.NoteTint();
                break;
        }
    }

    void Speak(string[] head, string text)
    {
        switch (head)
        {
            case ["option"]:
                branches.Option(Lettering.Choice(text));
                break;
            case ["caption"]:
                shots.Reveal();
                script.Add("SUBTITLE", Row.Frames(0.4f), "", "", Lettering.Caption(text));
                break;
            case [LineOptions.Player, .. var options]:
                acting.Tell(Lettering.PlayerName, LineOptions.Read(options, names), Lettering.Talk(text));
                break;
            case [['"', .. var name, '"'], .. var options]:
                acting.Tell(name, LineOptions.Read(options, names), Lettering.Talk(text));
                break;
            case [] or ["narrator", ..]:
                acting.Tell("", LineOptions.Read(head.Skip(1), names), Lettering.Talk(text));
                break;
            case [var key, .. var options]:
                acting.Say(names.CastMember(key).Key, LineOptions.Read(options, names), Lettering.Talk(text));
                break;
        }
    }

    /// <summary>Directions for the place, for the picture and for the course of the story.</summary>
    /// <returns>False if the words are another direction.</returns>
    bool TakeStaging(string[] words)
    {
        switch (words)
        {
            case ["place", var place, .. var how] when how.Length <= 2:
                var time = how.Length > 0 ? names.Resolve("time", how[0]) : "";
                scenery.Open(names.Resolve("stage", place), names.Spot(place, how.ElementAtOrDefault(1)), time,
                    WhoAppears());
                break;
            case ["cast", .. var keys]:
                foreach (var key in keys)
                    entrances.Cast(key, ThingFor(key));
                break;
            case ["crowd", var number, .. var how] when int.TryParse(number, out var people):
                crowd.Gather(people, how.Contains("watch"), LineOptions.Read(how.Where(static word => word != "watch"), names));
                break;
            case ["crowd", "watches", .. var how]:
                crowd.Call(LineOptions.Read(how, names));
                break;
            case ["room", "stays"]:
                room.Fix();
                break;
            case ["light", var name]:
                light.Change(name);
                break;
            case ["weather", var sky]:
                light.ChangeWeather(sky);
                break;
            case ["air", "still" or "moves"]:
                light.ChangeAir(isStill: words[1] == "still");
                break;
            case ["shot", .. var options]:
                shots.Show(LineOptions.Read(options, names));
                break;
            case ["fade", .. var colour] when colour.Length <= 1:
                shots.FadeOut(names.Resolve("color", colour.FirstOrDefault("black")));
                break;
            case ["wait", var seconds]:
                shots.Reveal();
                script.Wait(seconds.ToNumber());
                break;
            case ["music", "off"]:
                script.Add("STOP", "BGM", "", Row.Frames(1.2f));
                break;
            case ["music", var piece]:
                script.Add("PLAY", "BGM", names.Resolve("bgm", piece), Row.Frames(1));
                break;
            case ["sound", var sound]:
                script.Add("PLAY", "SE", names.Resolve("se", sound));
                break;
            case ["choose"]:
                shots.Reveal();
                gazes.AttendPlayer();
                branches.Choose(lines.Skip(index + 1).Select(static line => line.Words[0]));
                break;
            case ["exit"]:
                var before = script.State;
                Finish();
                script.State = before;
                break;
            case ["scene", var name]:
                PlayScene(name);
                break;
            case ["outing", var key, var place]:
                // A story that has led home looks back on the place, where the lamps are lit by now.
                if (script.State.Stage != names.Resolve("stage", place))
                {
                    scenery.Open(names.Resolve("stage", place), names.Spot(place, null),
                        names.Resolve("time", "evening"), [key]);
                    entrances.Cast(key);
                }
                scenery.HandOver(key);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>Directions for somebody, whose name stands first.</summary>
    /// <returns>False if the words are another direction.</returns>
    bool TakeActing(string[] words)
    {
        switch (words)
        {
            case [var key, "enters", .. var how] when how is [] or ["running"]:
                if (IsLedIn(key))
                    entrances.Cast(key, ThingFor(key));
                else
                    entrances.Enter(key, runs: how.Length > 0, ThingFor(key));
                break;
            case [var key, "leaves", .. var how] when how is [] or ["running"]:
                entrances.Leave(key, runs: how.Length > 0);
                break;
            case [var key, "returns"]:
                movement.Return(key);
                break;
            case [var key, "turns", "away"]:
                movement.TurnAway(key);
                break;
            case [var key, "turns", "back"]:
                movement.TurnBack(key);
                break;
            case [var key, "turns", "to", var goal]:
                movement.TurnTo(key, goal);
                break;
            case [var key, "holds", var thing]:
                hands.Hold(key, thing);
                break;
            case [var key, "passes", var thing, "to", var other]:
                hands.Pass(key, thing, other);
                break;
            case [var key, "gives", var thing]:
                shots.ShowGift(key, thing);
                break;
            case [var key, "rests", var motion]:
                acting.Rest(key, motion);
                break;
            case [var key, _, ..] when names.IsCastMember(key):
                acting.Act(key, LineOptions.Read(words[1..], names));
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>A scene brings its own stage, cast and words.</summary>
    void PlayScene(string name)
    {
        shots.FadeOut();
        script.Add("SCENE", names.Resolve("scene", name), "FALSE");
        script.Add("END", "SCENE");
    }

    /// <summary>The lines that follow, up to the next place.</summary>
    IEnumerable<string[]> Ahead => lines.Skip(index + 1).Select(static line => line.Words).TakeWhile(static words => words[0] != "place");

    /// <summary>Whether somebody comes the way that her author shows in the next picture, and hasn't to come twice.</summary>
    bool IsLedIn(string key)
    {
        var isSpoken = false;
        foreach (var words in Ahead)
        {
            var isBeside = words[0] == "after";
            if (isSpoken && !isBeside)
                break;
            isSpoken |= !isBeside && words.Any(static word => word.EndsWith(':'));
            if ((isBeside ? words[2..] : words) is [var who, var how, .. var where] && who == key
                && (how is "walks" or "runs" or "vanishes"
                    || how == "stands" && Placing.PointIn(Placing.Grounded(where[0])) is { } place && CastLayout.IsOutOfSight(place)))
                return true;
        }
        return false;
    }

    /// <summary>
    /// What a figure's first motion with a thing needs, unless the author decides before it what she holds. She has it from the
    /// beginning, as it would pop up in her hand otherwise.
    /// </summary>
    string? ThingFor(string key)
    {
        foreach (var words in Ahead)
        {
            if (words[0] != key)
                continue;
            if (words is [_, "holds" or "leaves", ..])
                return null;
            var colon = Array.FindIndex(words, word => word.EndsWith(':'));
            var head = colon < 0 ? words : words[..(colon + 1)];
            var needed = head.Select(word => names.Things.NeededFor(word.TrimEnd(':'), held: null))
                .FirstOrDefault(thing => thing is not null);
            if (needed is not null)
                return needed;
        }
        return null;
    }

    /// <summary>Until the next place: the cast in its order, and those who enter later on either side of it.</summary>
    List<string> WhoAppears()
    {
        var everybody = new List<string>();
        foreach (var words in Ahead)
            if (words is ["cast", .. var keys])
                everybody.AddRange(keys.Where(names.IsCastMember).Except(everybody));
            else if (words is [var key, "enters", ..] && names.IsCastMember(key) && !everybody.Contains(key))
                everybody.Insert(everybody.Count % 2 == 0 ? 0 : everybody.Count, key);
        return everybody;
    }
}
