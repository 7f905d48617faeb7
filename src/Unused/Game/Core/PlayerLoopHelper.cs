namespace Nerith.General;

/// <summary>Actions that run once in every frame, in the order in which they were added.</summary>
public static class PlayerLoopHelper
{
    static readonly PerGame<List<Action>> actions = new(static () =>
    {
        List<Action> list = [];
        GameFrames.Every.Subscribe(_ => Run(list));
        return list;
    });

    public static void Add(Action action) => actions.Value.Add(action);

    public static void Remove(Action action) => actions.Value.Remove(action);

    static void Run(List<Action> list)
    {
        // An action that fails must not keep the others from running.
        foreach (var action in list)
            Guard.Run(action);
    }
}
