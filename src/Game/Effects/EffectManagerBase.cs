using Nerith.OvraEx;
using Nerith.UI;

namespace Nerith.Effect;

/// <summary>
/// Plays effects by name and holds them until they end or are stopped. Derived managers decide where an effect is
/// placed.
/// </summary>
public abstract partial class EffectManagerBase : Component
{
    /// <summary>Seconds after which a playback that has not begun has failed.</summary>
    public const int TimeOutSecond = 10;

    const int PlayIDs = short.MaxValue;

    /// <summary>Every playback with its object, which is null while it loads.</summary>
    readonly Dictionary<EffHandle, Scenode?> effectList = [];
    readonly Dictionary<string, EffHandle> effectNameList = [];
    ushort currentPlayID;
    EffectCamera? effectCamera;

    public bool IsPause { get; private set; }

    /// <summary>Loads an effect and plays it. Null if the screen is not in front.</summary>
    /// <param name="onPlay">Called once, when the play has begun or has failed; the handle's status says which.</param>
    /// <param name="onFail">Never called: a failure is told to <paramref name="onPlay"/>.</param>
    /// <param name="onDestroy">Called when the effect has ended by itself.</param>
    /// <param name="view">The effect shows only while nothing covers this screen.</param>
    public abstract EffHandle? Play(string name, Vector3 position, Quaternion rotation, Vector3 scale,
        Transform? parent = null, Action<EffHandle>? onPlay = null, Action? onFail = null, Action? onDestroy = null,
        UIView? view = null);

    /// <summary>
    /// Plays an effect under a name that the caller chooses. What was played under that name is stopped.
    /// </summary>
    public void PlayEvent(string playName, string name, int layer, Vector3 position, Quaternion rotation, Vector3 scale,
        Transform? parent = null, Action<EffHandle>? onPlay = null, Action? onFail = null)
    {
        StopEvent(playName);
        // Registered while it loads, so that <c>StopEvent</c> finds it then too.
        if (Play(name, position, rotation, scale, parent, Begun, onFail) is { } play)
            effectNameList[playName] = play;

        void Begun(EffHandle handle)
        {
            onPlay?.Invoke(handle);
            if (handle.status == EffHandle.Status.Playing)
                handle.effectObject.SetLayerRecursive((LayerType)layer);
        }
    }

    public void StopEvent(string playName)
    {
        if (effectNameList.Remove(playName, out var handle))
            Stop(handle, isHide: false);
    }

    /// <summary>Ends a play and destroys its object at the end of the frame.</summary>
    public void Stop(EffHandle? handle, bool isHide = false)
    {
        if (handle is null || !effectList.TryGetValue(handle, out var node))
            return;
        Forget(handle);
        if (EffectOf(node) is not { } effect)
            return;
        if (isHide)
            effect.ShowAll(false);
        effect.Unload();
        effect.Node.Destroy();
    }

    public void StopAll()
    {
        foreach (var handle in effectList.Keys.ToList())
            Stop(handle, isHide: true);
    }

    public void Pause() => SetPause(true);

    public void Resume() => SetPause(false);

    public Scenode? GetScenode(EffHandle? handle) => handle is null ? null : effectList.GetValueOrDefault(handle);

    public Scenode? GetScenode(string playName) => GetScenode(effectNameList.GetValueOrDefault(playName));

    public float GetCurrentFrame(EffHandle? handle) => 0;

    public void Preload(string name, Action<string>? callback = null) =>
        EffectResourcesManager.Instance.Preload(name, callback);

    public void Preload(IEnumerable<string> names, Action<string>? callback = null) =>
        EffectResourcesManager.Instance.Preload(names, callback);

    protected override void OnDestroy()
    {
        foreach (var (handle, node) in effectList.ToList())
        {
            Forget(handle);
            node?.Destroy();
        }
        effectCamera.Alive()?.Destroy();
    }

    /// <summary>
    /// Finds the manager on the scene's object of this name. Creates what is missing, and makes the camera draw
    /// effects.
    /// </summary>
    protected static T Find<T>(Scene scene, string name, Transform? parent, Camera? camera)
        where T : EffectManagerBase, new()
    {
        var node = scene.Instance(name) ?? new Scenode(name);
        if (node.Get<T>() is { } known)
            return known;
        node.SetParent(parent?.Node);
        var manager = node.Add<T>();
        if (camera.Alive() is { } eye && eye.Node.Below<EffectCamera>(inactive: true) is null)
            manager.effectCamera = eye.Node.Add<EffectCamera>();
        return manager;
    }

    /// <param name="place">Puts the new copy of the template where it belongs.</param>
    protected EffHandle? NormalPlayCore(
        string name, Transform? parent, Action<Transform> place, Action<EffHandle>? onPlay, Action? onDestroy,
            UIView? view)
    {
        if (view is not null && !MainCanvas.Instance.IsCurrentView(view) && !MainCanvas.Instance.IsAddView(view))
            return null;
        var handle = new EffHandle(currentPlayID);
        effectList[handle] = null;
        AdvancePlayID();
        // Not the manager's own routine: the caller hears of the outcome even if the manager goes first.
        Routine.Start(Perform(new Order(handle, name, parent, place, onPlay, onDestroy, view)));
        return handle;
    }

    static ParticleEffect? EffectOf(Scenode? node) => node.Alive()?.Get<ParticleEffect>();

    void Forget(EffHandle handle)
    {
        handle.status = EffHandle.Status.Stopped;
        effectList.Remove(handle);
        if (effectNameList.FirstOrDefault(entry => entry.Value == handle).Key is { } playName)
            effectNameList.Remove(playName);
    }

    void SetPause(bool isPause)
    {
        if (IsPause == isPause)
            return;
        IsPause = isPause;
        foreach (var node in effectList.Values)
            EffectOf(node)?.IsPaused = isPause;
    }

    void AdvancePlayID()
    {
        if (effectList.Count >= PlayIDs)
            currentPlayID++;
        else
            do
                currentPlayID = (ushort)(currentPlayID + 1 < PlayIDs ? currentPlayID + 1 : 0);
            while (effectList.Keys.Any(handle => handle.playID == currentPlayID));
    }
}
