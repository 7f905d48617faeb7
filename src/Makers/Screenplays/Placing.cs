using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>Short forms of the rows by which an author places people, things and the camera himself.</summary>
/// <param name="writeOut">Adds a row by its command and arguments, as if the author had written it out.</param>
sealed class Placing(Script script, NameResolver names, Room room, Movement movement, Action<string, string[]> writeOut)
{
    const string Prefabs = "Assets/AssetBundle/Scenario/EventMacro/Prefab/";

    /// <summary>Further away than any lens of a story shows, where somebody waits without being taken away.</summary>
    const string Aside = "3000,0,0";

    /// <summary>Beside that of the usual walk; from 3 on she runs.</summary>
    const string WalkingSpeed = "0.85", RunningSpeed = "3.05";

    static readonly string[] hands = ["right", "left"];

    /// <summary>How a hand lies in another one that is open for it, and the part of that one where it has its place.</summary>
    const string InHand = "held", PlaceInHand = "hers";

    /// <summary>How a fist is closed whose middle is the given place, as round the grip of an oar; and how firmly.</summary>
    const string InFist = "round", FistGrip = "0.9";

    /// <summary>How a hand lies on what it touches, as angles from a palm that looks down.</summary>
    static readonly Dictionary<string, string> lying = new()
    {
        ["flat"] = "", ["under"] = "0,0,180", ["beside"] = "0,0,90", ["against"] = "-90,0,0", [InHand] = "", [InFist] = ""
    };

    /// <returns>False if the words are another direction.</returns>
    public bool Take(string[] words)
    {
        switch (words)
        {
            case ["camera", var place, var angles, var lens, .. var drift]:
                Film(place, angles, lens, drift);
                break;
            case ["prop", var name, "off", .. var how]:
                Check("prop that goes off", how, "for");
                writeOut("DEL_PREFAB", [name, .. During(how)]);
                room.Note(name, null);
                break;
            case ["prop", var name, "goes" or "falls", "to", var place, .. var how]:
                MoveProp(name, falls: words[2] == "falls", place, how);
                break;
            case ["prop", var thing, .. var how]:
                SetUp(thing, how);
                break;
            case [var key, "stands", var place, var facing]:
                Put(key, Grounded(place), Round(facing));
                break;
            case [var key, "walks" or "runs", "to", var place, var facing]:
                var (speed, ease) = words[1] == "runs" ? (RunningSpeed, "6,10") : (WalkingSpeed, "12,12");
                writeOut("CHARA_WALK_DETAIL", [key, Grounded(place), Round(facing), speed, ease]);
                movement.NoteWalk(key, StandIn(Grounded(place), Round(facing)));
                break;
            case [var key, "vanishes"]:
                Put(key, Aside, "0,0,0");
                break;
            case [var key, "touches", var what, .. var how]:
                Touch(key, what, how);
                break;
            case [var key, "reaches", var what, .. var how]:
                Touch(key, what, [.. how, "left"], keepsTurn: true);
                break;
            case [var key, "lets", "go"]:
                foreach (var side in hands)
                    writeOut("DEL_PREFAB", [HandOf(key, side)]);
                break;
            default:
                return false;
        }
        return true;

        void Put(string key, string place, string angles) => writeOut("MOVE_CHARA_A", [key, "0", place, angles]);
    }

    /// <summary>A place on the ground may be two numbers.</summary>
    public static string Grounded(string place) => place.Split(',') is [var x, var z] ? $"{x},0,{z}" : place;

    static string Round(string angles) => angles.Contains(',') ? angles : $"0,{angles},0";

    void MoveProp(string name, bool falls, string place, string[] how)
    {
        Check("prop on its way", how, "turn", "for", "over", "size");
        var seconds = Labelled(how, "for")?.ToNumber() ?? 0.6f;
        room.Note(name, new(script.State.Things.GetValueOrDefault(name)?.Model, PointIn(place)));
        writeOut("MOVE_PREFAB_A",
        [
            name, place, Round(Labelled(how, "turn") ?? "0"), $"{Row.Frames(seconds)}", falls ? "BounceOut" : "SineInOut",
            .. Passed("arc", Labelled(how, "over")), .. Passed("scale", Cubic(Labelled(how, "size")))
        ]);
    }

    /// <summary>A command's parameter, if there is a value for it.</summary>
    static string[] Passed(string parameter, string? value) => value is null ? [] : [$"{parameter}={value}"];

    static string? Cubic(string? size) => size is null || size.Contains(',') ? size : $"{size},{size},{size}";

    /// <summary>The frames that a thing takes to appear or to vanish; none if it does so at once.</summary>
    static string[] During(string[] how) => Passed("frames", Labelled(how, "for") is { } seconds ? $"{Row.Frames(seconds.ToNumber())}" : null);

    static void Check(string what, string[] how, params string[] labels)
    {
        if (how.FirstOrDefault(word => !labels.Contains(word.Split('=')[0])) is { } stray)
            throw new FormatException($"\"{stray}\" means nothing here; a {what} takes {string.Join(", ", labels.Select(static label => $"{label}="))}");
    }

    /// <param name="angles">Downwards and round, in degrees; rightwards from +z.</param>
    /// <param name="drift">"in=" metres, or "to" another place with its angles and perhaps its lens; "for=" seconds.</param>
    void Film(string place, string angles, string lens, string[] drift)
    {
        if (Labelled(drift, "room") is { } side)
            room.Turn(side.ToNumber());
        else
            room.TurnFor(new(Numbers(place), Numbers(Turn(angles)).X, Numbers(Turn(angles)).Y, lens.ToNumber()));
        drift = [.. drift.Where(static word => !word.StartsWith("room="))];
        Move(0, place, angles, lens);
        var seconds = drift.FirstOrDefault(word => word.StartsWith("for=")) is { } given ? given[4..].ToNumber() : Camera.DriftSeconds;
        switch (drift.Where(word => !word.StartsWith("for=")).ToArray())
        {
            case []:
                break;
            case [['i', 'n', '=', .. var metres]]:
                var ahead = Numbers(place) + Ahead(Numbers(Turn(angles))) * metres.ToNumber();
                Move(seconds, Row.Text(ahead), angles, lens);
                break;
            case ["to", var end, var turned, .. var zoomed] when zoomed.Length <= 1:
                Move(seconds, end, turned, zoomed.FirstOrDefault(lens));
                break;
            default:
                throw new FormatException("a camera drifts \"in=\" metres, or \"to\" a place with its angles and perhaps its lens");
        }

        void Move(float seconds, string place, string angles, string lens) =>
            writeOut("MOVE_CAMERA_A", ["-", $"{Row.Frames(seconds)}", place, Turn(angles), $"fov={lens}"]);

        static string Turn(string angles) => angles.Count(letter => letter == ',') == 1 ? $"{angles},0" : angles;

        static Vector3 Numbers(string text) => PointIn(text) ?? throw new FormatException($"\"{text}\" should be three numbers");

        static Vector3 Ahead(Vector3 angles) => Vector3.Transform(Vector3.UnitZ,
            Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(angles.Y), float.DegreesToRadians(angles.X), 0));
    }

    /// <summary>Where somebody stands, and the direction of her body; null for other words than numbers.</summary>
    public static (Vector3 Mark, float Facing)? StandIn(string place, string angles) =>
        PointIn(place) is { } mark && PointIn(angles) is { } turned ? (mark, turned.Y) : null;

    /// <summary>Three numbers; null for other words, such as the name of a spot.</summary>
    public static Vector3? PointIn(string text) =>
        text.Split(',') is [_, _, _] words && words.All(static word => float.TryParse(word, out _))
            ? new(words[0].ToNumber(), words[1].ToNumber(), words[2].ToNumber()) : null;

    /// <summary>Lays a hand on a prop, on a part of somebody, on a point of the stage, or on her own brow, to salute.</summary>
    /// <param name="keepsTurn">Whether it stays upright, with what she holds in it.</param>
    void Touch(string key, string what, string[] how, bool keepsTurn = false)
    {
        if (what == "brow")
            (what, how) = (key, [.. how, "part=SK_Head", "at=.135,.06,.09", "turn=-30,-90,0"]);
        string? Given(string label) => Labelled(how, label);
        var (sides, ways) = (how.Intersect(hands).ToArray(), how.Intersect(lying.Keys).ToArray());
        if (how.Except(hands).Except(lying.Keys).FirstOrDefault(static word => word.Split('=')[0] is not ("at" or "part" or "turn" or "grip"))
            is not null || sides.Length > 1 || ways.Length > 1)
            throw new FormatException("a hand touches left or right; flat, under, beside, against, round or held; with at=, part=, turn= and grip=");
        var (isInHand, isFist) = (ways.Contains(InHand), ways.Contains(InFist));
        var kind = PointIn(what) is not null ? "POS" : names.IsCastMember(what) ? "CHARA" : "PREFAB";
        writeOut("ATTACH_PREFAB",
        [
            HandOf(key, sides.FirstOrDefault("right")), kind, what, Given("part") ?? (isInHand ? PlaceInHand : "-"),
            $"position={Given("at") ?? "0,0,0"}", $"angles={Given("turn") ?? lying[ways.FirstOrDefault("flat")]}",
            .. Passed("grip", Given("grip") ?? (isInHand ? "0.2" : isFist ? FistGrip : null)),
            // At her own brow, cheek or mouth she holds a hand in a way of its own, and another hand has room for hers.
            .. Passed("exact", keepsTurn ? "own" : isInHand || isFist || what == key && Given("turn") is not null ? "true" : null)
        ]);
    }

    string HandOf(string key, string side) => $"{names.Resolve("who", key)}-{side}";

    static string? Labelled(string[] how, string label) =>
        how.FirstOrDefault(word => word.StartsWith($"{label}="))?[(label.Length + 1)..];

    void SetUp(string thing, string[] how)
    {
        string? Given(string label) => Labelled(how, label);
        Check("prop", how, "as", "at", "turn", "size", "for");
        var name = Given("as") ?? thing;
        // A name that is taken would keep what it stands for, in the new place.
        if (script.State.Things.TryGetValue(name, out var before) && before.Model != thing)
            writeOut("DEL_PREFAB", [name]);
        writeOut("SET_PREFAB",
        [
            name, $"{Prefabs}{thing}.prefab", .. Passed("position", Given("at")), .. Passed("angles", Given("turn") is { } angles ? Round(angles) : null),
            .. Passed("scale", Cubic(Given("size"))), .. During(how)
        ]);
        room.Note(name, new(thing, Given("at") is { } at ? PointIn(at) : null));
    }
}
