namespace Nerith.UI;

/// <summary>
/// Plays sets of tracks by name: <c>&lt;tracks&gt;&lt;ScriptAnimAlphaData key="Enter"
/// loop="false"/&gt;…&lt;/tracks&gt;</c>. A null key means all tracks.
/// </summary>
public sealed class ScriptAnimMulti : ScriptAnimBase
{
    [Authored] readonly bool playOnAwake = false;
    [Authored] readonly List<ScriptAnimData> tracks = [];

    /// <summary>The tracks that are running.</summary>
    readonly HashSet<ScriptAnimData> created = [];

    public void Play(Action? onFinish = null)
    {
        Log.Info("ScriptAnimMulti.Play()");
        Play(null, onFinish);
    }

    /// <summary>Starts the tracks of a set that are not running yet. The action runs at the end of each track.</summary>
    public void Play(string? key, Action? onFinish = null)
    {
        foreach (var track in Named(key))
        {
            if (created.Add(track))
            {
                track.Create(this);
                track.OnDispose += () => created.Remove(track);
            }
            track.OnDispose += onFinish;
        }
    }

    public void Stop(string? key = null) => End(key, static track => track.Dispose());

    public void Complete(string? key = null) => End(key, static track => track.Complete());

    protected override void OnCreate()
    {
        if (playOnAwake)
            Play();
    }

    IEnumerable<ScriptAnimData> Named(string? key) => tracks.Where(track => key is null || track.Key == key);

    void End(string? key, Action<ScriptAnimData> end)
    {
        foreach (var track in Named(key))
        {
            created.Remove(track);
            end(track);
        }
    }
}
