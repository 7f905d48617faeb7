using Nerith.Ebbet;
using static Nerith.ADV.MapModel;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>Commands for the stage, its time of day, and the speed of time.</summary>
static class StageCommands
{
    /// <summary>Frames that pass after a change within a stage that is already shown, so that it is seen.</summary>
    const int SettleFrames = 3;

    /// <summary>
    /// Shows a stage with one of its spots at the origin. If the stage is already shown, only the spot changes.
    /// </summary>
    [Command("STAGE")]
    static Result Stage(ADVCmds host, ScenarioRow row)
    {
        if (host.Locator.StageID != IdOf(row))
            host.Locator.SetStageID(IdOf(row));
        // The spot is a key of the stage's position file, which has to be loaded first.
        if (!host.Locator.IsReady)
            return Result.Continue;
        var (position, rotation) = GetPosition(host.Locator, row.Param(0), row.Param(1));
        var isThere = host.MapModel.IsAttached(KeyOf(row));
        host.ActStage(KeyOf(row), IdOf(row), position ?? Vector3.Zero, rotation ?? Quaternion.Identity,
            TimeOf(row.Param(2)));
        if (isThere)
            host.ActWaitFrame(SettleFrames);
        return Result.NextLine;
    }

    [Preload("STAGE")]
    static void NoteStage(ADVCmds host, ScenarioRow row) => host.MapModel.AddPreloadStageTarget(KeyOf(row), IdOf(row));

    /// <summary>Changes the time of day on a stage. Without a time it returns to the stage's own.</summary>
    [Command("STAGE_TIME")]
    static void TimeOfDay(ADVCmds host, ScenarioRow row) => host.ActStageTime(KeyOf(row), TimeOf(row.Param(0)));

    /// <summary>
    /// Starts or stops the moving scenery of a stage, which passes by characters who walk on the spot, or what floats in its air; or
    /// turns the stage to another side.
    /// </summary>
    [Command("STAGE_ANIM")]
    static void Walk(ADVCmds host, ScenarioRow row)
    {
        if (row.Param(0) is "WALK_START" or "WALK_SPEED" or "WALK_STOP")
            host.MapModel.SetWalkSpeed(KeyOf(row), row.Param(0) == "WALK_STOP" ? 0 : row.Float(1, 1),
                Even(row.Param(2)), ConvertFrameToSec(row.Int(3, 30)));
        else if (row.Param(0) is "AIR_MOVES" or "AIR_STILL")
            host.MapModel.ShowAir(KeyOf(row), row.Param(0) == "AIR_MOVES");
        else if (row.Param(0) == "TURN")
            host.MapModel.Turn(KeyOf(row), row.Float(1, 0), host.RootPosition);
    }

    /// <summary>Removes a stage.</summary>
    [Command("STAGEOUT")]
    static void Out(ADVCmds host, ScenarioRow row) => host.MapModel.Delete(KeyOf(row), host.CameraSettings);

    /// <summary>Has no effect, because a stage's light only depends on its time of day.</summary>
    [Command("SET_DL", Twin = true)]
    static void Light(ADVCmds host, ScenarioRow row) =>
        host.MapModel.ChangeLight(KeyOf(row), ParseNomalizeColor(row.Param(0)),
        Parse(row.Param(1), (float?)null), Even(row.Param(2)), row.Float(3), host.Hold(WaitKind.ByAnimation, row.Waits));

    /// <summary>Brings a grey sky (GREY) or rain from it (RAIN) to a stage. Any other word clears it up.</summary>
    [Command("WEATHER")]
    static void Weather(ADVCmds host, ScenarioRow row) =>
        host.ActWeather(KeyOf(row), isGrey: row.Param(0) is "GREY" or "RAIN", rains: row.Param(0) == "RAIN");

    [Preload("WEATHER")]
    static void NoteRain(ADVCmds host, ScenarioRow row)
    {
        if (row.Param(0) == "RAIN")
            host.ActPreloadEffectTarget(Rain.Effect);
    }

    /// <summary>Has no effect. Snow and petals are played with SET_EFF.</summary>
    [Command("WEATHER_ACTIVE")]
    static void ActivateWeather(ADVCmds host, ScenarioRow row) { }

    /// <summary>Changes the speed of everything on the stage.</summary>
    [Command("TIME_SCALE", Twin = true)]
    static void TimeScale(ADVCmds host, ScenarioRow row)
    {
        var factor = MathF.Max(row.Float(0, 1), 0);
        var change = host.TimeScale.ChangeCommandTimeScale(factor, ConvertFrameToSec(row.Int(1)),
            Even(row.Param(2)), factor);
        var done = host.Hold(WaitKind.ByAnimation, row.Waits);
        change.Subscribe(_ => done());
    }

    static int IdOf(ScenarioRow row) => Parse(row.Name, 0);

    static string KeyOf(ScenarioRow row) => ScenarioExecutor.MapModel(IdOf(row));

    static StageTime TimeOf(string text) => StringToEnum(text, StageTime.None);

    static EasingPattern Even(string easing) => StringToEnum(easing, EasingPattern.Linear);
}
