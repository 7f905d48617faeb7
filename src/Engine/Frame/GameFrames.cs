namespace Nerith.Engine;

/// <summary>Counts frames for observables: "next frame", "every frame" and delays in frames.</summary>
public sealed class GameFrames : FrameProvider
{
    readonly List<IFrameRunnerWorkItem?> items = [];

    public static GameFrames Instance { get; } = new();

    /// <summary>One signal in every frame, after the components' updates.</summary>
    public static Observable<Unit> Every => Observable.EveryUpdate(Instance);

    public override long GetFrameCount() => Time.Frame;

    public override void Register(IFrameRunnerWorkItem callback) => items.Add(callback);

    internal void Step()
    {
        // What registers during the pass is called from the next frame on.
        for (int i = 0, count = items.Count; i < count; i++)
        {
            try
            {
                if (items[i]?.MoveNext(Time.Frame) != true)
                    items[i] = null;
            }
            catch (Exception error)
            {
                Log.Error(error);
            }
        }
        items.RemoveAll(static item => item is null);
    }

    internal void Reset() => items.Clear();
}
