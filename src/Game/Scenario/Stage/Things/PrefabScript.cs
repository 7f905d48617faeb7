namespace Nerith.EventMacro;

/// <summary>
/// Makes a template available to scripts, and lists the animations, events and pictures that they can use.
/// </summary>
public sealed class PrefabScript : Component
{
    [Authored] readonly Animator? animator = null;
    [Authored] readonly List<AnimInfo> playingAnimInfos = [];
    [Authored] readonly List<EventInfo> eventInfos = [];
    [Authored] readonly List<TextureInfo> textureInfos = [];

    /// <summary>The speed of the animations outside of pauses.</summary>
    public float CurrentSpeed { get; private set; } = 1;

    public bool AnimContainsKey(string state) => GetAnimInfo(state) is not null;

    public AnimInfo? GetAnimInfo(string state) => playingAnimInfos.Find(info => info.Name == state);

    /// <summary>
    /// Plays an animation, if it is listed. <paramref name="onEnd"/> is called when the animator leaves that state.
    /// </summary>
    public void Play(string state, int layer = 0, Action? onEnd = null, bool isOver = false)
    {
        if (animator is null || GetAnimInfo(state) is not { } info)
            return;
        FinishAnimInfo(state);
        animator.Play(state, layer, normalizedTime: isOver ? 1 : 0);
        if (onEnd is not null && IsActive)
            info.Playback = Run(Follow(animator, state, layer, onEnd));
    }

    /// <summary>Cancels the callback for the end of an animation.</summary>
    public void FinishAnimInfo(string state) => GetAnimInfo(state)?.Playback?.Stop();

    public void Trigger(string parameter) => animator?.SetTrigger(parameter);

    public void Int(string parameter, int value) => animator?.SetInt(parameter, value);

    public void Float(string parameter, float value) => animator?.SetFloat(parameter, value);

    public void Bool(string parameter, bool value) => animator?.SetBool(parameter, value);

    public void Pause() => SetSpeed(0, remember: false);

    public void Unpause() => SetSpeed(CurrentSpeed, remember: false);

    public void SetSpeed(float speed, bool remember)
    {
        if (remember)
            CurrentSpeed = speed;
        animator?.Speed = speed;
    }

    public void LoadTexture(string key, string path) =>
        textureInfos.Find(info => info.Name == key)?.Script.Alive()?.Load(path);

    public void CallEvent(string key) => eventInfos.Find(info => info.Name == key)?.Script.Alive()?.Click();

    static IEnumerator<Wait> Follow(Animator animator, string state, int layer, Action onEnd)
    {
        while (animator.Current(layer).Name != state)
            yield return Wait.Frame;
        yield return Wait.Until(() => animator.Current(layer).Name != state);
        onEnd();
    }

    [AuthoredRecord]
    public sealed class AnimInfo
    {
        [Authored] public string Name { get; set; } = "";

        internal Routine? Playback { get; set; }
    }

    [AuthoredRecord]
    public sealed class EventInfo
    {
        [Authored] public string Name { get; set; } = "";

        [Authored] public PrefabButton? Script { get; set; }
    }

    [AuthoredRecord]
    public sealed class TextureInfo
    {
        [Authored] public string Name { get; set; } = "";

        [Authored] public PrefabTexture? Script { get; set; }
    }
}
