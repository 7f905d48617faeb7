using Nerith.Developer;

namespace Nerith.Game.Tests.Developer;

/// <summary>Brings the robot to the developers' tools.</summary>
static class Tools
{
    /// <summary>The menu in an empty scene, or what one of its buttons opens.</summary>
    public static Arrival Open(string? entry = null) => Session.Offline(player => Open(player, entry));

    /// <summary>The same wherever the player is.</summary>
    public static async Task Open(TestPlayer player, string? entry = null)
    {
        DeveloperMenu.Start();
        await player.Press(Key.F12);
        await player.WaitFor(nameof(DeveloperMenu));
        if (entry is not null)
            await player.Tap(entry);
        await player.Frames(2);
    }
}
