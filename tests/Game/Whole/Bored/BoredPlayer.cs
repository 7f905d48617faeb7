using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>Presses nothing but Enter, wherever that leads.</summary>
/// <param name="isDouble">Whether each press is a double one, as of somebody who is in a hurry.</param>
sealed class BoredPlayer(TestPlayer player, bool isDouble)
{
    /// <summary>Presses without any effect after which a player is stranded.</summary>
    const int MostInVain = 8;

    readonly List<string> trail = [];
    readonly Purse purse = Purse.Now;
    int inVain, unmarked;

    /// <summary>What went wrong, and how it came to that; null while nothing has.</summary>
    public string? Fault { get; private set; }

    static string Front => $"{Scenes.Active.Name}/{(Selection.Windows?.Front ?? MainCanvas.Instance.CurrentView?.Node)?.Name.Replace("(Clone)", "")}";

    /// <summary>
    /// Whether the game waits for the player in a window, and not for itself. An empty list has nothing but its tabs, of which
    /// the marked one is open already. The mark also stays on a button that has come to its limit and is seen to be off, such as a +:
    /// were it to jump, the next press would undo something or leave.
    /// </summary>
    static bool IsWaited => Selection.Current is not (Toggle { IsOn: true } or { TakesInput: false })
        && Selection.Windows is { IsWaiting: false, Front: not null } && !Networking.API.IsRunning && !Loading.IsShown;

    public async Task Press(int times)
    {
        for (var press = 0; press < times && Fault is null; press++)
        {
            var before = Scene();
            Button.Latest = ("", false);
            trail.Add($"{Front}: {NameOf(Selection.Current)}");
            await player.Press(Key.Enter);
            if (isDouble)
            {
                await player.Wait(0.2);
                await player.Press(Key.Enter);
            }
            await player.Wait(0.8);
            var isInVain = IsWaited && Button.Latest.Name == "" && Scene() == before;
            inVain = isInVain ? inVain + 1 : 0;
            unmarked = IsWaited && !Selection.IsReady ? unmarked + 1 : 0;
            if (Purse.Now.LostSince(purse) is { Length: > 0 } lost)
                Fail($"spent {string.Join(", ", lost)}");
            else if (Scenes.Active.Name == "Title")
                Fail("left the game");
            else if (inVain >= MostInVain)
                Fail($"Enter does nothing at {NameOf(Selection.Current)}");
            else if (unmarked >= MostInVain)
                Fail("no control is marked");
        }
    }

    void Fail(string what) => Fault = $"{what}, in {Front}, after\n  {string.Join("\n  ", trail.TakeLast(12))}";

    /// <summary>What the player sees: the window, the mark, all words, and what is switched on.</summary>
    string Scene() => $"{Front} {NameOf(Selection.IsReady ? Selection.Current : null)} {string.Join(' ', player.Texts())} "
        + string.Join(' ', Scenes.FindAll<Toggle>().Select(static toggle => toggle.IsOn));

    static string NameOf(Control? control) => control.Alive() is { Node: var node } ? $"{node.Parent?.Name}/{node.Name}" : "nothing";
}
