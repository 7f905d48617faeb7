namespace Nerith.Game.Tests;

/// <summary>Where the vandal is let loose: honest steps lead there from the home.</summary>
/// <param name="Needs">Gives any account what the way asks for.</param>
sealed record Place(string Name, Func<TestPlayer, Random, Task> Enter, Action<Account>? Needs = null)
{
    /// <summary>Taps that lead to a place, as far as they go for this player. What a guide has to say on the way is heard.</summary>
    public Place(string name, Action<Account>? needs, params string[] controls) : this(name, By(controls), needs) { }

    public static Func<TestPlayer, Random, Task> By(params string[] controls) => async (player, _) =>
    {
        const int Tries = 30, TriesBeforeHeeding = 6;
        foreach (var control in controls)
        {
            for (var wait = 0; wait < Tries && (Loading.IsShown || !player.CanTap(control)); wait++)
                if (wait < TriesBeforeHeeding || Loading.IsShown || !await player.Heed())
                    await player.Wait(0.5);
            if (!player.CanTap(control))
                throw new RobotException($"{control} cannot be tapped.");
            await player.Tap(control);
        }
    };

    /// <summary>One way after the other.</summary>
    public static Func<TestPlayer, Random, Task> Along(params Func<TestPlayer, Random, Task>[] ways) => async (player, luck) =>
    {
        foreach (var way in ways)
            await way(player, luck);
    };

    /// <summary>One of several ways, another each time.</summary>
    public static Func<TestPlayer, Random, Task> AnyOf(params Func<TestPlayer, Random, Task>[] ways) =>
        (player, luck) => ways[luck.Next(ways.Length)](player, luck);
}
