/*
 * Opens a debug window for the server requests and closes it with the scene. OnGUI runs top to
 * bottom in each pass: it reads the chosen area, then the operation, draws that operation's values
 * and finally handles the button. The fields toggle_id and operation carry the choice from one
 * pass to the next.
 */
using Nerith.Developer;

namespace Nerith.Test.Network;

/// <summary>Sends single requests to the game server, with values that are written here.</summary>
public sealed class NetworkSceneManager : TestSceneManager
{
    protected override void Begin()
    {
        var window = DebugWindow.Open<NetworkAPIManager>();
        // The window may have been closed by hand before the scene ends; the null check then skips
        // the second close.
        WhenDestroyed(() => window.Alive()?.Close());
    }
}

/// <summary>The areas of the server, the operations of one, and what the chosen operation will send.</summary>
public sealed class NetworkAPIManager : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(24, 76, 1296, 20);

    /// <summary>
    /// A position in this array is the toggle_id: 0 is Battle, 7 is Weapon. The areas live as long
    /// as the window, so switching between them keeps the entered values.
    /// </summary>
    readonly (string Name, NetworkAPIBase Area)[] networkBattleList =
    [
        ("Battle", new NetworkAPI_Battle()), ("Card", new NetworkAPI_Card()), ("Lesson", new NetworkAPI_Lesson()),
        ("Mission", new NetworkAPI_Mission()), ("PvP", new NetworkAPI_PvP()), ("Shop", new NetworkAPI_Shop()),
        ("User", new NetworkAPI_User()), ("Weapon", new NetworkAPI_Weapon())
    ];

    int toggle_id, operation;

    public IReadOnlyList<string> GetElement() => [.. networkBattleList.Select(static entry => entry.Name)];

    /// <summary>
    /// Beyond the end, such as at index 8, ElementAtOrDefault yields a pair whose Area is null, and
    /// the result is null instead of an exception.
    /// </summary>
    public IReadOnlyDictionary<int, string>? GetAPIDictionary(int index) =>
        networkBattleList.ElementAtOrDefault(index).Area?.GetAPIDictionary();

    public void Exe(int toggle, int api) => networkBattleList.ElementAtOrDefault(toggle).Area?.Exe(api);

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Requests"))
            return;
        var area = rw.RadioButton(toggle_id, GetElement());
        if (area != toggle_id)
        {
            toggle_id = area;
            // Areas differ in length: operation 3 exists in Battle but not in PvP, where drawing
            // its values would run past the array.
            operation = 0;
        }
        rw.LabelField("Operation");
        operation = rw.RadioButton(operation, [.. GetAPIDictionary(toggle_id)!.Values]);
        networkBattleList[toggle_id].Area.Draw(rw, operation);
        using var row = rw.HorizontalScope();
        rw.LabelField("Request");
        if (rw.Button(networkBattleList[toggle_id].Area.IsRunning() ? "…" : "Send"))
            Exe(toggle_id, operation);
    }
}
