using Nerith.Developer;

namespace Nerith.Test.Network;

/// <summary>One operation of the game server: its public properties are what it sends.</summary>
public abstract class NetworkAPITemplate
{
    /// <summary>Sends the request. The action runs when it has ended, even if it has failed.</summary>
    public void OnAwake(Action completed) => Observable.Defer(Send).Do(onDispose: completed).Subscribe();

    protected abstract Observable<Unit> Send();
}

/// <summary>The operations of one area. One request of an area runs at a time; presses meanwhile do nothing.</summary>
public abstract class NetworkAPIBase(params (string Label, NetworkAPITemplate Operation)[] operations)
{
    readonly OptionPage[] values =
        [.. operations.Select(static entry => new OptionPage(entry.Label, () => entry.Operation))];
    bool running;

    public bool IsRunning() => running;

    public void Running() => running = true;

    public void Complete() => running = false;

    public void Exe(int index)
    {
        if (running || index >= operations.Length)
            return;
        Running();
        operations[index].Operation.OnAwake(Complete);
    }

    public IReadOnlyDictionary<int, string> GetAPIDictionary() =>
        operations.Index().ToDictionary(static entry => entry.Index, static entry => entry.Item.Label);

    /// <summary>The values of an operation, to be changed.</summary>
    internal void Draw(DebugRuntimeWindow window, int index) => values[index].Draw(window);
}
