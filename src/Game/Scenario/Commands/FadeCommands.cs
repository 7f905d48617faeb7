using Nerith.Auralis;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>
/// Commands that fade, blur and darken the picture. ALL also covers the windows, BG only what lies behind them.
/// </summary>
static class FadeCommands
{
    /// <summary>Fades to a colour. With black the loading sign appears, unless loading is "false".</summary>
    [Command("FO")]
    static void FadeOut(ADVCmds host, ScenarioRow row)
    {
        if (StaysCovered(host, row))
            return;
        var color = ParseNomalizeColor(row.Param(2), Color.Black);
        var done = host.Hold(WaitKind.ByFader);
        if (!IsFalse(row.Param(3)) && SameColor(color, Color.Black, resolution: 255, difference: 5))
            done += () =>
            {
                host.ShowSystemUI(true);
                Loading.Instance.Show(LoadingType.Fake);
            };
        host.CommonUI.FadeOut(row.Param(0) == "ALL", color, row.Int(1), done);
    }

    /// <summary>
    /// Fades in from a colour. Also hides the loading screen and starts music that has waited for this.
    /// </summary>
    [Command("FI", Twin = true)]
    static Result FadeIn(ADVCmds host, ScenarioRow row)
    {
        if (StaysCovered(host, row))
            return Result.NextLine;
        if (!host.IsCatchingUp && !Loading.Instance.HideScenario(waitAnim: true))
            return Result.Continue;
        host.ShowSystemUI(false);
        SoundManager.Instance.AudioPlayer.SetStandbyMode(false);
        host.CommonUI.FadeIn(row.Param(0) == "ALL", ParseNomalizeColor(row.Param(2), Color.Black), row.Int(1),
            host.Hold(WaitKind.ByFader, row.Waits));
        return Result.NextLine;
    }

    /// <summary>Whether everything is covered until the story has come to the line where the player has left it.</summary>
    static bool StaysCovered(ADVCmds host, ScenarioRow row) => host.IsCatchingUp && row.Param(0) == "ALL";

    /// <summary>Fades in a haze along the edges of the screen, as for a memory.</summary>
    [Command("BLUR")]
    static void Blur(ADVCmds host, ScenarioRow row) =>
        host.CommonUI.EdgeBlur.Open(ParseNomalizeColor(row.Param(0), Color.White), row.Int(1));

    /// <summary>Fades out the haze along the edges.</summary>
    [Command("DEL_BLUR")]
    static void Clear(ADVCmds host, ScenarioRow row) =>
        host.CommonUI.EdgeBlur.Close(ParseNomalizeColor(row.Param(0), Color.White), row.Int(1));

    /// <summary>Darkens or brightens the picture: 0 is black, 100 as it is, 200 white.</summary>
    [Command("SET_CONTRAST")]
    static void Contrast(ADVCmds host, ScenarioRow row) => host.CommonUI.Contrast.SetContrastTransition(
        Math.Clamp(row.Float(1, 100), 0, 200) / 100, (int)row.Float(0), host.Hold(WaitKind.ByFader));
}
