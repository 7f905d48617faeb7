using Nerith.UI;

namespace Nerith.Game.Tests.Rewards;

/// <summary>The steps that the roads through presents, exchanges and profiles share.</summary>
static class Errands
{
    /// <summary>Taps a row of the list that is open to touches, or a control in that row.</summary>
    public static async Task TapRow(this TestPlayer player, int index, string? control = null)
    {
        await player.Wait(0.4);
        var list = Scenes.All.SelectMany(static scene => scene.Everything()).Where(static node => node.ActiveInHierarchy)
            .Select(static node => node.Get<CellList>()).OfType<CellList>().Last();
        var row = list.Content.Node.Children.First(cell => cell.ActiveSelf && list.ItemOf(cell) == index);
        var name = row.Name;
        row.Name = "wanted";
        await player.Tap(control is null ? "wanted" : $"wanted/{control}");
        row.Name = name;
    }

    /// <summary>Waits for a celebration to say its words and to go.</summary>
    public static async Task Celebrate(this TestPlayer player, string words, string picture)
    {
        await player.Read(words);
        await player.Screenshot($"social/{picture}", after: 1);
        await player.WaitUntilGone("rewards");
        await player.Wait(0.4);
    }
}
