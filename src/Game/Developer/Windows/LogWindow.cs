/*
 * Draws an OFF/ON choice for each LogMode, reading the state from DebugLog in every pass instead
 * of keeping a copy.
 */
namespace Nerith.Developer;

/// <summary>Switches the areas of the developers' log.</summary>
public sealed class LogWindow : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(0, 0, 500, 20);

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Log", Close))
            return;
        foreach (var mode in Enum.GetValues<LogMode>())
        {
            using var row = rw.HorizontalScope();
            rw.LabelField($"{mode}");
            var state = DebugLog.IsValidMode(mode) ? 1 : 0;
            // SwitchLog is told only the mode, not the wanted state, so it is called just when the
            // choice differs from the state.
            if (rw.RadioButton(state, ["OFF", "ON"]) != state)
                DebugLog.SwitchLog(mode);
        }
    }
}
