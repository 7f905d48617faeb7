using System.Collections.Frozen;
using Nerith.ADV;

namespace Nerith.Developer;

/// <summary>
/// Begins a script in its middle. The rows before that still set the stage and bring everybody on, but rows that speak,
/// wait or branch are switched off. All rows keep their places, because they refer to each other by number.
/// </summary>
static class ScriptExcerpt
{
    static readonly FrozenSet<string> passedOver = FrozenSet.Create(
        "TALK", "SUBTITLE", "TELOP", "DIALOG", "WAIT", "MOVIE", "FO", "BLUR", "QUAKE", "CAMERA_SHAKE",
        "SEL", "ACT", "RAND", "IF", "ELSEIF", "ELSE", "ENDIF", "JUMP", "CALL", "EXEC", "END");

    public static string From(IReadOnlyList<JsonCommandElement> script, int first)
    {
        var excerpt = new JsonCommandList();
        var isInScene = false;
        foreach (var (index, element) in script.Index())
        {
            var row = new ScenarioRow(element, index);
            isInScene |= row.Command == "SCENE";
            var isKept = index >= first || !isInScene && !passedOver.Contains(row.Command) && !IsShort(row)
                && !IsEnd(row);
            excerpt.Add(isKept ? element : new JsonCommandElement("cmd", "NOP"));
            isInScene &= row.Command != "END" || row.Param(0) != "SCENE";
        }
        return excerpt.ToString();
    }

    static bool IsShort(ScenarioRow row) => row.Command == "PLAY" && row.Param(0) != "BGM";

    static bool IsEnd(ScenarioRow row) => row.Command == "SCENARIO" && row.Param(0) is "END" or "EXIT";
}
