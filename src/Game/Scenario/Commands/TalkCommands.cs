using Nerith.Scenario;
using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>Commands that show text to the player: lines, narration, captions, dialogs and choices.</summary>
static class TalkCommands
{
    /// <summary>
    /// Shows a line in the talk window. If the speaker is on the stage, she first turns, walks and takes a pose; unless she is
    /// only heard.
    /// </summary>
    [Command("TALK")]
    static void Talk(ADVCmds host, ScenarioRow row)
    {
        host.ScenarioExecutor.CurrentCid = row.Cid;
        host.ActTalk(EventTextUIArgument.Of(row, host.FlashVariable), row.Eye, row.Position, Acting.Of(row));
    }

    /// <summary>Adds up to four characters whose mouths also move with the next line.</summary>
    [Command("ADD_TALKER")]
    static void AddTalker(ADVCmds host, ScenarioRow row)
    {
        var names = Enumerable.Range(0, 4).Select(row.Param).Where(static name => name.Length > 0);
        host.ActAddTalker(names.Select(Utility.GetCharacterCID));
    }

    /// <summary>
    /// Shows narration on a band across the picture. If the font's name contains Mincho or Serif, a serif font is used.
    /// </summary>
    [Command("SUBTITLE")]
    static void Subtitle(ADVCmds host, ScenarioRow row) => host.ActSubtitle(new EventTextUIArgument
    {
        HeroineID = Utility.Parse(row.LogChara, -1),
        Talker = row.LogChara,
        Message = Text(host, row),
        MSoundData = Utility.ParseVoice(row.Voice),
        FacialTags = Utility.StringToEnum(row.LogIcon, eFacialTags.Default)
    }, row.Param(1), Utility.StringToEnum(row.Param(2), FontStyle.Normal), fadeFrames: row.Int(0));

    /// <summary>Fades in a caption. It is moved by "x,y" from its anchor (MiddleCenter, UpperLeft …).</summary>
    [Command("TELOP")]
    static void Telop(ADVCmds host, ScenarioRow row) =>
        host.ActTelop(Text(host, row), Utility.ParseVector(row.Param(0), 0, 0),
        Utility.ParseNomalizeColor(row.Param(1), Color.Black), fadeFrames: (int)row.Float(2),
        Utility.StringToEnum(row.Anchor, Alignment.MiddleCenter), fontSize: Utility.Parse(row.Fontsize, 45));

    /// <summary>
    /// Shows a notice (INFO, NOTICE, ALEART) or the question of a template. $dialog_response$ receives the number of the
    /// button.
    /// </summary>
    [Command("DIALOG")]
    static void Dialog(ADVCmds host, ScenarioRow row) => host.ActDialog(row.Param(0), Text(host, row));

    /// <summary>
    /// Sets what closes a line: a tap (TAP), a tap or a time limit (LIMIT), or only the limit (AUTO). The limit depends
    /// on the line's length unless frames are given.
    /// </summary>
    [Command("TEXTMODE")]
    static void SetTextMode(ADVCmds host, ScenarioRow row)
    {
        var frames = Utility.Parse(row.Param(1), (float?)null);
        if (row.Param(0) is "TAP" or "LIMIT" or "AUTO")
            host.ActSetTextMode(Enum.Parse<TextMode.Mode>(row.Param(0), ignoreCase: true),
                frames is null ? TextMode.DurationMode.Word : TextMode.DurationMode.Frame, (int)(frames ?? 0));
    }

    /// <summary>
    /// One answer of a choice. The answers are consecutive rows, and the first one shows the whole choice.
    /// </summary>
    [Command("SEL")]
    static Result Select(ADVCmds host, ScenarioRow row)
    {
        if (row.Param(0) == "CANCEL")
            return Result.NextLine;
        var executor = host.ScenarioExecutor;
        var targets = row.Targets is { Count: > 0 } links
            ? links
            : throw new InvalidDataException("A choice needs its targets.");
        var answers = Enumerable.Range(row.Index, targets.Count - 1).Select(index => Text(host, executor.Rows[index]))
            .ToList();
        executor.OpenBlock(BlockTag.SEL);
        if (answers is [] or ["", ..])
        {
            executor.GotoRow(targets[^1]);
            return Result.Continue;
        }
        executor.GotoRow(row.Index + answers.Count);
        host.ActSelect(answers).Subscribe(index => executor.GotoRow(targets[index] + 1)).AddTo(host);
        executor.StartSelectBlock();
        return Result.Continue;
    }

    static string Text(ADVCmds host, ScenarioRow row) => host.ReplaceVariable(row.Param(3));
}
