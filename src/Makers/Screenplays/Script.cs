using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Makers.Screenplays;

/// <summary>Collects the rows and labels of a scenario, with the stage as they leave it, and writes them as JSON.</summary>
sealed class Script(TextLine heading, StageAir air)
{
    static readonly JsonSerializerOptions readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>What a line of text can't go on beside.</summary>
    static readonly HashSet<string> inTurn =
    [
        .. "TALK SUBTITLE TELOP DIALOG FO FI STAGE STAGEOUT LOAD_NPC MEMLOAD LOADING SCENE SCENARIO EXEC MOVIE".Words(),
        .. "TAG END IF ELSEIF ELSE ENDIF JUMP CALL SEL ACT RAND".Words()
    ];

    /// <summary>Further rows during which time passes.</summary>
    static readonly HashSet<string> lasting = [.. "WAIT FI FI_A CHARA_MOTION MOVE_CHARA MOVE_CAMERA MOVE_PREFAB CHARA_WALK CHARA_WALK_DETAIL".Words()];

    /// <summary>What a picture doesn't need to be tidied up for, and may go on beside it while it fades out.</summary>
    static readonly HashSet<string> indifferent = [.. "PLAY STOP CHARA_MOTION_A SET_BASE_ANIM SET_BONES LOOK_AT DOF DOF_ACTIVE OUT".Words()];

    readonly List<(Row Row, TextLine Origin)> rows = [];

    /// <summary>Poses that have been taken, and hands that have been laid on something, since time has last passed.</summary>
    readonly List<Row> poses = [];
    readonly Dictionary<string, int> labels = [];
    readonly List<(Row Row, string Label, TextLine Origin)> jumps = [];

    /// <summary>Where the last line of text stands, as long as directions may still happen while it is read; below 0 otherwise.</summary>
    int read = -1;

    /// <summary>Frames after the beginning of the last line in which new rows run; null if they follow it.</summary>
    int? cue;

    /// <summary>Whether the picture is dark, and whether it has changed since time has last passed.</summary>
    bool isDark, isCut;

    /// <summary>Whether the dark has begun to lift, and nobody has spoken since.</summary>
    bool isLifting;

    /// <summary>The number of the scenario.</summary>
    public int Number { get; } = int.Parse(heading.Words[1]);

    /// <summary>Whether new rows run while the last line is read.</summary>
    public bool IsBesideLine => cue is not null;

    /// <summary>The line of the screenplay that new rows come from.</summary>
    public TextLine Line { get; set; } = heading;

    /// <summary>The number that the next row gets.</summary>
    public int Next => rows.Count;

    /// <summary>The stage as the rows so far leave it.</summary>
    public StageState State { get; set; } = new();

    public Row Add(Row row)
    {
        if (cue is not null)
            AddCue(row);
        else
        {
            air.Follow(row);
            if (row.Command is "TALK" or "SUBTITLE" or "FI_A")
                ClearAir();
            if (row.Command is "TALK" or "SUBTITLE")
                read = Next;
            var late = row.Command == "FO" ? TakeTidying() : [];
            rows.Add((row, Line));
            rows.AddRange(late);
            Settle(row);
        }
        return row;
    }

    public Row Add(string command, params object[] parameters) => Add(new Row(command, parameters));

    /// <summary>Adds a row about somebody on the stage.</summary>
    public Row Add(string command, CastMember actor, params object[] parameters) =>
        Add(new Row(command, parameters) { ["name"] = actor.Id });

    /// <summary>Notes what has become of somebody on the stage.</summary>
    public void Note(CastMember actor) => State = State.With(actor);

    /// <summary>Has the next line begin with a cut, which hides what changes before it.</summary>
    public void EndShot() => State = State with { Shot = null };

    public void Wait(float seconds) => Add("WAIT", Row.Frames(seconds));

    public void Label(string name)
    {
        Add("TAG", name);
        if (!labels.TryAdd(name, Next))
            throw new FormatException($"the label \"{name}\" is there already");
    }

    /// <summary>Has everything that an action adds happen while the last line is read.</summary>
    public void Cue(float seconds, Action add)
    {
        if (read < 0 || seconds <= 0)
            throw new FormatException("\"after\" and its seconds stand below the line of text in which something happens");
        cue = Row.Frames(seconds);
        add();
        cue = null;
    }

    /// <summary>Leaves the last line alone: what comes now, comes after it.</summary>
    public void GoOn() => read = -1;

    /// <summary>Adds a row that leads to a label, which may be set further down.</summary>
    public void Add(Row row, string label) => jumps.Add((Add(row), label, Line));

    /// <summary>
    /// Takes back what has only tidied up since the last line: a picture fades out with everything in it, and what is put away goes in the dark.
    /// </summary>
    List<(Row, TextLine)> TakeTidying()
    {
        var taken = new List<(Row, TextLine)>();
        for (var index = rows.Count - 1; index >= 0; index--)
            if (Tidies(rows[index].Row))
            {
                taken.Insert(0, rows[index]);
                rows.RemoveAt(index);
            }
            else if (!indifferent.Contains(rows[index].Row.Command))
                break;
        return taken;
    }

    static bool Tidies(Row row) => row.Command switch
    {
        "MEMOUT" or "DEL_EFF" => true,
        "DEL_PREFAB" => row.Parameters.All(static value => Row.Text(value) is "" or "0"),
        "MOVE_CHARA_A" => Row.Text(row.Parameters[1]) == "0",
        "COLORGRADING_TONE" => !row.Has("anim"),
        _ => false,
    };

    /// <summary>Has a picture begin with everybody in her pose: nobody is seen as she slides into it behind a cut.</summary>
    void Settle(Row row)
    {
        if (row.Command.StartsWith("CHARA_MOTION") && row.Parameters is [var pose, ..] && Row.Text(pose) != "" && !row.Has("anim")
            || row.Command == "ATTACH_PREFAB")
            poses.Add(row);
        isCut |= row.IsCut;
        if (!inTurn.Contains(row.Command) && !lasting.Contains(row.Command))
            return;
        if (isCut || isDark)
            foreach (var taken in poses)
                taken["anim"] = 0;
        poses.Clear();
        isCut = false;
        isDark = row.Command == "FO" || isDark && !row.Command.StartsWith("FI");
        isLifting = row.Command == "FI_A" || isLifting && row.Command == "WAIT";
    }

    /// <summary>Has a new picture begin with air that suits it. In one that goes on, sparks would be seen to vanish.</summary>
    void ClearAir()
    {
        if ((isCut || isDark || isLifting) && air.Change() is { } change)
            rows.Add((change, Line));
    }

    /// <summary>The game has to know of it before the line, which it doesn't leave until it has been read.</summary>
    void AddCue(Row row)
    {
        // A line doesn't stop for what happens in it, and so the rest of a deed comes later.
        if (row is { Command: "WAIT", Parameters: [int frames] })
        {
            cue += frames;
            return;
        }
        if (inTurn.Contains(row.Command))
            throw new FormatException($"this needs {row.Command}, which nothing can happen beside; write it without \"after\"");
        row["cue"] = cue!;
        air.Follow(row);
        rows.Insert(read++, (row, Line));
        SettleHands(row.Cue);
        // Whoever speaks can change only her eyes, so her mouth has to come to rest as she will look in the end.
        if (row.Command.StartsWith("CHARA_MOTION") && rows[read].Row is { Command: "TALK" } line && line.Name == row.Name
            && row.Parameters.ElementAtOrDefault(1) is string { Length: > 0 } face)
            line.Parameters[2] = face;
    }

    /// <summary>Has a picture that comes while a line is read begin with hands where they lie.</summary>
    void SettleHands(string cue)
    {
        var moment = rows.Take(read).Select(static entry => entry.Row).Reverse().TakeWhile(row => row.Cue == cue).ToList();
        if (moment.Exists(static row => row.IsCut))
            foreach (var hand in moment.Where(static row => row.Command == "ATTACH_PREFAB"))
                hand["anim"] = 0;
    }

    /// <summary>What one command has brought onto the stage, and none has taken away.</summary>
    public List<string> Left(string brings, params string[] takes)
    {
        var left = new List<string>();
        foreach (var (row, _) in rows)
            if (takes.Contains(row.Command))
                left.Remove(row.Name);
            else if (row.Command == brings && !left.Contains(row.Name))
                left.Add(row.Name);
        return left;
    }

    /// <summary>A row to a line, for whoever has to look into the result.</summary>
    public string ToJson()
    {
        foreach (var (row, label, origin) in jumps)
            row.Targets = [origin.Try(() => labels.Named(label, "label"))];
        return $"[\n{string.Join(",\n", rows.Select(entry => entry.Row.ToJson(entry.Origin).ToJsonString(readable)))}\n]\n";
    }
}
