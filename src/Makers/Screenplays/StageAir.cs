namespace Nerith.Makers.Screenplays;

/// <summary>
/// Decides when sparks and fireflies float over a place. They would cheapen sorrow, anger and fear, so there are none while somebody
/// feels these or the music tells of them, unless the author has decided about the air of the place.
/// </summary>
sealed class StageAir(NameResolver names)
{
    /// <summary>Behind these commands, what has happened depends on the branch that was taken.</summary>
    static readonly HashSet<string> branching = [.. "TAG END IF ELSEIF ELSE ENDIF SEL ACT RAND".Words()];

    readonly HashSet<string> graveMusic = [.. "sorrow tension battle boss".Words().Select(piece => names.Resolve("bgm", piece))];

    /// <summary>The ids of those who have a grave face.</summary>
    readonly HashSet<string> troubled = [];

    string? stage;
    bool isMusicGrave, isDecided, hasChanged;

    /// <summary>Null where it depends on the branch that was taken.</summary>
    bool? isStill;

    /// <summary>Takes note of what a row changes about the mood.</summary>
    public void Follow(Row row)
    {
        switch (row.Command)
        {
            case "STAGE":
                stage = row.Name;
                isStill = isDecided = hasChanged = false;
                troubled.Clear();
                break;
            case "STAGEOUT":
                stage = null;
                break;
            // Another time of day brings its own sparks.
            case "STAGE_TIME":
                isStill = false;
                break;
            // Rain stills the air by itself.
            case "STAGE_ANIM" when Parameter(0).StartsWith("AIR_", StringComparison.Ordinal):
            case "WEATHER" when Parameter(0) == "RAIN":
                isDecided = true;
                break;
            case "PLAY" when Parameter(0) == "BGM":
                isMusicGrave = graveMusic.Contains(Parameter(1));
                break;
            case "TALK" or "CHARA_MOTION" or "CHARA_MOTION_A" when Parameter(1) != "":
                if (names.Feelings.Grave.Contains(Parameter(1)))
                    troubled.Add(row.Name);
                else
                    troubled.Remove(row.Name);
                break;
            case "OUT" or "MEMOUT":
                troubled.Remove(row.Name);
                break;
            case var command when branching.Contains(command) && hasChanged:
                isStill = null;
                break;
        }

        string Parameter(int index) => Row.Text(row.Parameters.ElementAtOrDefault(index) ?? "");
    }

    /// <summary>The row that suits the air to the present mood; null if there is nothing to change.</summary>
    public Row? Change()
    {
        var isGrave = isMusicGrave || troubled.Count > 0;
        if (stage is null || isDecided || isStill == isGrave)
            return null;
        isStill = isGrave;
        hasChanged = true;
        return RowFor(stage, isGrave);
    }

    public static Row RowFor(string stage, bool isStill) => new("STAGE_ANIM", isStill ? "AIR_STILL" : "AIR_MOVES") { ["name"] = stage };
}
