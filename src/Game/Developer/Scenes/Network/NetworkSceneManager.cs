using Nerith.Developer;

namespace Nerith.Test.Network;

/// <summary>Sends single requests to the game server, with values that are written here.</summary>
public sealed class NetworkSceneManager : TestSceneManager
{
    protected override void Begin()
    {
        var window = DebugWindow.Open<NetworkAPIManager>();
        WhenDestroyed(() => window.Alive()?.Close());
    }
}

/// <summary>The areas of the server, and the values and operations of the one that is chosen.</summary>
public sealed class NetworkAPIManager : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(24, 76, 1296, 20);

    readonly OptionPage[] pages =
    [
        Page("Battle", new NetworkAPI_Battle()), Page("Card", new NetworkAPI_Card()), Page("Lesson", new NetworkAPI_Lesson()),
        Page("Mission", new NetworkAPI_Mission()), Page("PvP", new NetworkAPI_PvP()), Page("Shop", new NetworkAPI_Shop()),
        Page("User", new NetworkAPI_User()), Page("Weapon", new NetworkAPI_Weapon())
    ];

    int chosen;

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Requests"))
            return;
        chosen = rw.RadioButton(chosen, [.. pages.Select(static page => page.Title)]);
        pages[chosen].Draw(rw);
    }

    static OptionPage Page(string title, NetworkAPIBase area) => new(title, () => area);
}
