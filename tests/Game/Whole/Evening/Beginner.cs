using Nerith.ADV;
using Nerith.Game.Tests.Battle;
using Nerith.UI;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Evening;

/// <summary>
/// Plays like somebody who has the game for the first time: it only taps, decides by what stands on the screen, and leaves to the
/// game what that offers to do.
/// </summary>
sealed partial class Beginner(TestPlayer player)
{
    static UIView? Front => MainCanvas.Instance.CurrentView;

    static bool IsInBattle => Fighting.Manager is not null && !Fighting.IsOver;

    static bool IsInScene => ADVCmds.Reference.Alive() is not null && !Story.HasEnded && !Loading.IsShown;

    /// <summary>Nothing moves, speaks or points, and the header can be used.</summary>
    bool IsAtRest => !Loading.IsShown && !IsInBattle && !IsInScene && Dialog.Instance.DialogCount == 0
        && Front is { IsAnimation: false } && player.CanTap("menuButton");

    /// <summary>From the title through the opening and its tutorials to the first look at home.</summary>
    public async Task Begin()
    {
        await player.Tap("btnTapStart");
        await player.AcceptTerms();
        await player.Tap("btnOk");
        await player.Confirm("チュートリアルに使用する", "btnYes");
        await player.Tap("movieSkipButton");
        await player.Confirm("チュートリアル突破後", "btnNo");
        await player.ReadScenario();
        await player.Type("ミナト", "inputField");
        await player.Tap("buttonOk");
        await player.ReadScenario();
        await player.ReadScenario();
        await player.FollowTutorials();
        await player.LeaveBattle();
        await player.ObeyGuide(until: eTutorialIds.ASSETBUNDLE_DOWNLOADED_8);
        await GoOn();
    }

    /// <summary>Buttons that lead on from what has opened by itself, in the order in which they are looked for.</summary>
    static readonly string[] waysOn = ["confirmButton", "buttonEx", "closeButton", "drawControls/skipButton", "btnClose"];

    /// <summary>
    /// Hears the guide out, skips scenes, lets battles play themselves and taps through what is given, until a screen
    /// waits for the player.
    /// </summary>
    async Task GoOn()
    {
        for (var turns = 0; !await Rests(); turns++)
        {
            Assert.True(turns < 400, $"The game does not let the player go on from {Front}.");
            if (IsInBattle)
                await Fight();
            else if (IsInScene)
                await player.SkipScenario();
            else if (!await player.Heed() && !Loading.IsShown)
                await (Array.Find(waysOn, player.CanTap) is { } button ? player.Tap(button) : player.TapAt(1200, 690));
        }

        // What comes next on a screen comes within a moment.
        async Task<bool> Rests()
        {
            await player.Wait(0.4);
            if (!IsAtRest)
                return false;
            await player.Wait(0.4);
            return IsAtRest;
        }
    }

    /// <summary>Presses what opens a screen or a window, and hears what the guide has to say about it.</summary>
    async Task Open(string button)
    {
        var before = Front;
        await player.Tap(button);
        await player.WaitFor(() => Front is { IsAnimation: false } front && front != before && !Loading.IsShown, $"what {button} opens");
        await player.Wait(0.5);
        while (await player.Heed())
            await player.Wait(0.5);
    }

    /// <summary>Presses the one of these buttons that comes.</summary>
    async Task TapEither(params string[] buttons)
    {
        await player.WaitFor(() => buttons.Any(player.CanTap), string.Join(" or ", buttons));
        await player.Tap(buttons.First(player.CanTap));
    }

    /// <summary>Goes to one of the header's sections, from anywhere.</summary>
    async Task GoTo(string section)
    {
        await player.Wait(0.5);
        for (var steps = 0; !player.CanTap($"{section}Toggle"); steps++)
        {
            Assert.True(steps < 10, $"The back key does not lead out of {Front}.");
            await player.Back();
            await player.WaitFor(static () => !Loading.IsShown, "the screen below");
            await player.Wait(0.5);
        }
        await player.Tap($"{section}Toggle");
        await player.Wait(0.5);
        await GoOn();
    }
}
