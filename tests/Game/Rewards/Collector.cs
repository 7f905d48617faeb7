using Nerith.UI;

namespace Nerith.Game.Tests.Rewards;

/// <summary>What a player does about rewards.</summary>
static class Collector
{
    public static UIView? Front => MainCanvas.Instance.CurrentView;

    /// <summary>Waits until the screen of this template is the front one and stands still.</summary>
    public static Task WaitForScreen(this TestPlayer player, string template) =>
        player.WaitFor(() => Front is { IsAnimation: false } front
            && front.Node.Name == $"{template}(Clone)" && !Loading.IsShown, template);

    /// <summary>Watches a celebration until all is there, perhaps takes its picture, and taps it away.</summary>
    public static async Task Admire(this TestPlayer player, string template, string? picture = null, string button = "buttonEx")
    {
        await player.WaitForScreen(template);
        var screen = Front!;
        await player.Wait(template == AssetPath.VIEW_MISSION_ALL_CLEAR ? 2.5 : 2);
        // It closes by itself, so the picture waits for nothing else.
        if (picture is not null)
        {
            await player.Picture($"missions/{picture}");
            Assert.Empty(Legibility.Faults());
        }
        await player.Tap($"{screen.Node.Name}/{button}");
        await player.WaitFor(() => !screen.IsAlive, $"{template} to close");
    }

    /// <summary>Waits until a screen has shown all that a receipt has brought, and takes taps again.</summary>
    public static Task WaitUntilFree(this TestPlayer player, string control) =>
        player.WaitFor(() => player.CanTap(control), $"{control} to be free");
}
