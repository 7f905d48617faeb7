using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>
/// Commands for pictures: the background behind the characters, the still in front of them, a card's animated still, and
/// movies.
/// </summary>
static class PictureCommands
{
    const float MovieRatio = 2.16216f;

    /// <summary>Shows a picture behind the characters, at "x,y,percent".</summary>
    [Command("SET_BG")]
    static void SetBackground(ADVCmds host, ScenarioRow row) => Set(host, host.CommonUI.BG_UI, row);

    /// <summary>Shows a picture in front of the stage and behind the windows, at "x,y,percent".</summary>
    [Command("SET_STILL")]
    static void SetStill(ADVCmds host, ScenarioRow row) => Set(host, host.CommonUI.StillUI, row);

    /// <summary>Moves the background to "x,y,percent" or its anchor to "x,y", turns it, or scrolls it.</summary>
    [Command("BG")]
    static void MoveBackground(ADVCmds host, ScenarioRow row) => Move(host, host.CommonUI.BG_UI, row);

    /// <summary>Moves, turns or scrolls the still; the values are those of BG.</summary>
    [Command("STILL")]
    static void MoveStill(ADVCmds host, ScenarioRow row) => Move(host, host.CommonUI.StillUI, row);

    /// <summary>Removes the background.</summary>
    [Command("DEL_BG")]
    static void DeleteBackground(ADVCmds host, ScenarioRow row) => host.CommonUI.BG_UI.DelStill();

    /// <summary>Removes the still.</summary>
    [Command("DEL_STILL")]
    static void DeleteStill(ADVCmds host, ScenarioRow row) => host.CommonUI.StillUI.DelStill();

    /// <summary>Shows the animated still of one of the rarest cards.</summary>
    [Command("SET_SKELETAL_STILL")]
    static void SetSkeletal(ADVCmds host, ScenarioRow row)
    {
        var first = GameDefine.SHOW_SKELETAL_LIST.Where(static id => MasterData.GetMCard(id) is not null).Min();
        var done = host.Hold(WaitKind.ByLoad);
        host.ActSkeletal(row.Int(0, first)).Subscribe(static _ => { }, _ => done());
    }

    /// <summary>
    /// Moves the card's still to "x,y,percent", turns it counter-clockwise, or moves its anchor to "x,y".
    /// </summary>
    [Command("SKELETAL_STILL")]
    static void MoveSkeletal(ADVCmds host, ScenarioRow row)
    {
        if (PictureMove.Read(row.Param(0), row.Param(2)) is not { } move)
            return;
        var change = host.ActSkeletalOperate(move, ConvertFrameToSec(row.Int(1)),
            StringToEnum(row.Param(3), EasingPattern.Linear));
        var done = HoldFor(host, row);
        change.Subscribe(static _ => { }, _ => done());
    }

    /// <summary>Removes the card's still.</summary>
    [Command("DEL_SKELETAL_STILL")]
    static void DeleteSkeletal(ADVCmds host, ScenarioRow row) => host.ActDelSkeletal();

    /// <summary>Plays a movie over everything else, until it ends or the player skips it.</summary>
    [Command("MOVIE")]
    static void Movie(ADVCmds host, ScenarioRow row)
    {
        if (!host.IsCatchingUp)
            host.CommonUI.PlayScenarioMovie(row.Param(0), row.Float(1, MovieRatio), host.Hold(WaitKind.ByAnimation));
    }

    [Preload("MOVIE")]
    static void NoteMovie(ADVCmds host, ScenarioRow row) => host.ActPreloadMovieTarget(row.Param(0));

    static void Set(ADVCmds host, ADVScenarioStillUI layer, ScenarioRow row)
    {
        var position = row.Param(1) == "" ? new Vector3(0, 0, 100) : ParseVector(row.Param(1));
        layer.SetStill(row.Param(0), position.AsVector2(), position.Z, host.Hold(WaitKind.ByLoad));
    }

    static void Move(ADVCmds host, ADVScenarioStillUI layer, ScenarioRow row)
    {
        if (row.Param(0) == "SCROLL")
            layer.SetScroll(new((int)row.Float(1), (int)row.Float(2)));
        else if (PictureMove.Read(row.Param(0), row.Param(2)) is { } move)
            layer.SetMove(move, (int)row.Float(1), StringToAnimationPattern(row.Param(3)), HoldFor(host, row));
    }

    static Action HoldFor(ADVCmds host, ScenarioRow row) =>
        host.Hold(WaitKind.ByAnimation, !row.Param(0).EndsWith(CommandAttribute.TwinEnding, StringComparison.Ordinal));
}
