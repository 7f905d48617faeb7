using Nerith.ADV;
using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests;

/// <summary>A player who follows the game's guide through the tutorials.</summary>
static class Guide
{
    /// <summary>
    /// Taps through the guide's lines, pages and notices until no dialog is left. These words must be among them.
    /// </summary>
    public static async Task HearGuide(this TestPlayer player, params string[] words)
    {
        var heard = new List<string>();
        for (var taps = 0; ; taps++)
        {
            Assert.True(taps < 100, "The dialogs do not end.");
            await player.Wait(0.7);
            if (Dialog.Instance.DialogCount == 0)
                break;
            heard.AddRange(player.Texts());
            var button = ((string[])["closeButton", "nextButton", "btnOk"]).FirstOrDefault(player.CanTap);
            await (button is null ? player.TapAt(900, 300) : player.Tap(button));
        }
        Assert.All(words, word => Assert.Contains(heard, text => text.Contains(word)));
    }

    public static Task<List<string>> ObeyGuide(this TestPlayer player, eTutorialIds until) =>
        player.ObeyGuide(() => TutorialFlag.Instance.IsFlag(until));

    /// <summary>Reads whatever opens by itself and presses whatever is pointed at. Tells the names of the latter.</summary>
    /// <param name="tapsOn">Whether to tap the place of the main button of results while there is nothing to read or press.</param>
    public static async Task<List<string>> ObeyGuide(this TestPlayer player, Func<bool> until, bool tapsOn = false)
    {
        var pointed = new List<string>();
        for (var turn = 0; !until(); turn++)
        {
            Assert.True(turn < 400, $"The guide leads no further than {pointed.LastOrDefault()}, on {MainCanvas.Instance.CurrentView}.");
            await player.Wait(0.4);
            if (await player.Heed(pointed) || Loading.IsShown)
                continue;
            if (ADVCmds.Reference.Alive() is not null && !Story.HasEnded)
                await player.ReadToEnd();
            else if (MainCanvas.Instance.CurrentView is NoticeView or CampaignView or LoginBonusView or LoginBonusGetView)
                MainCanvas.Instance.CurrentView.Close();
            else if (player.CanTap("UI_sub_ST_CharaStrengtheningResult/closeButton"))
                await player.Tap("closeButton");
            else if (player.CanTap("drawControls/skipButton"))
                await player.Tap("drawControls/skipButton");
            else if (tapsOn)
                await player.TapAt(1200, 690);
        }
        return pointed;
    }

    /// <summary>Presses what the guide points at, or reads on in the dialog in front. False when there is neither.</summary>
    /// <param name="pointed">Gets the name of the control at which the guide has pointed.</param>
    public static async Task<bool> Heed(this TestPlayer player, List<string>? pointed = null)
    {
        var raised = UIManager.Instance.Node.Tree().FirstOrDefault(static node =>
            node is { ActiveInHierarchy: true, Parent.Name: "emphasis_touch_guard" });
        if (Dialog.Instance.DialogCount > 0 && (raised is null || !UIManager.Instance.GetDialogCanvas().IsEmphasisButton()))
            await (((string[])["closeButton", "nextButton", "btnOk", "btnYes"]).FirstOrDefault(player.CanTap) is { } button
                ? player.Tap(button)
                : player.TapAt(900, 20));
        else if (raised?.Transform is Quadnode control && !Loading.IsShown)
        {
            var middle = control.ToScreen(control.Rect.Center);
            if (pointed is not null)
            {
                Assert.True(middle.Y >= 0 && middle.Y <= Canvas.Reference.Y, $"Nobody sees the {raised.Name} at which the guide points.");
                pointed.Add(raised.Name.Replace("(Clone)", ""));
            }
            await player.TapAt(middle.X, Canvas.Reference.Y - middle.Y);
        }
        else
            return false;
        return true;
    }
}
