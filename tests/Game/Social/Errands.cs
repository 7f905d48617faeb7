using Nerith.Robot;
using Nerith.UI;

namespace Nerith.Game.Tests.Social;

/// <summary>The steps that the roads through presents, exchanges and profiles share.</summary>
static class Errands
{
    public static async Task OpenFromMenu(this Player player, string entry)
    {
        await player.Tap("menuButton");
        await player.Wait(0.3);
        await player.Tap(entry);
    }

    /// <summary>Taps a row of the list that is open to touches, or a control in that row.</summary>
    public static async Task TapRow(this Player player, int place, string? control = null)
    {
        await player.Wait(0.4);
        var list = Scenes.All.SelectMany(static scene => scene.Everything()).Where(static node => node.ActiveInHierarchy)
            .Select(static node => node.Get<CellList>()).OfType<CellList>().Last();
        var row = list.Content.Node.Children.First(cell => cell.ActiveSelf && list.ItemOf(cell) == place);
        var name = row.Name;
        row.Name = "wanted";
        await player.Tap(control is null ? "wanted" : $"wanted/{control}");
        row.Name = name;
    }

    /// <summary>Photographs the screen once it is at rest; all its texts must be legible.</summary>
    public static async Task Portray(this Player player, string name, double seconds = 0.6)
    {
        await player.Wait(seconds);
        await player.WaitFor(() => !player.Texts().Any(static text => text.StartsWith("通信中")), "the line to fall silent");
        await player.Picture($"social/{name}");
        Assert.Empty(Legibility.Faults());
    }

    /// <summary>Waits for a celebration to say its words and to go.</summary>
    public static async Task Celebrate(this Player player, string words, string picture)
    {
        await player.Read(words);
        await player.Portray(picture, seconds: 1);
        await player.WaitUntilGone("rewards");
        await player.Wait(0.4);
    }
}
