using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Plays a clip as part of a scene: it ends with its object, and may come from its place.</summary>
public sealed class SoundSource : Component, ILateUpdate
{
    float volume = 1;
    bool isPaused;
    PlayingSound? sound;

    [Authored] public SoundClip? Clip { get; set; }

    [Authored] public SoundBus Bus { get; set; }

    [Authored, DefaultValue(1f)]
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            sound?.Volume = value;
        }
    }

    /// <summary>Repeats the clip even if that has no loop of its own. Heeded when it starts.</summary>
    [Authored, DefaultValue(false)] public bool IsLooping { get; set; }

    /// <summary>Whether it starts by itself as soon as its object is active.</summary>
    [Authored, DefaultValue(false)] public bool StartsByItself { get; set; }

    /// <summary>How far away it can still be heard; 0 for a sound that is everywhere alike.</summary>
    [Authored, DefaultValue(0f)] public float Reach { get; set; }

    public bool IsPlaying => sound is { IsPlaying: true, IsPaused: false };

    /// <summary>Seconds into the clip.</summary>
    public double Position
    {
        get => sound?.Position ?? 0;
        set => sound?.Position = value;
    }

    public bool IsPaused
    {
        get => isPaused;
        set
        {
            isPaused = value;
            sound?.IsPaused = value;
        }
    }

    /// <summary>Starts from the beginning, at once or at a time on the mixer's clock.</summary>
    public void Play(double at = 0)
    {
        sound?.Stop();
        isPaused = false;
        sound = Clip is null ? null : Mixer.Play(Clip, Bus, volume, IsLooping || Clip.IsLooping, at);
        Place();
    }

    public void Stop(double fadeSeconds = 0) => sound?.Stop(fadeSeconds);

    public void LateUpdate() => Place();

    protected override void OnEnable()
    {
        if (StartsByItself)
            Play();
    }

    protected override void OnDisable() => Stop();

    void Place()
    {
        if (Reach <= 0 || sound is not { IsPlaying: true } || SoundListener.Current is not { } listener)
            return;
        var offset = Transform.Position - listener.Transform.Position;
        var distance = offset.Length();
        var side = distance < 0.01f ? 0 : Vector3.Dot(offset / distance, listener.Transform.Right);
        var near = MathF.Max(0, 1 - distance / Reach);
        // Even what stands beside the listener is heard with both ears.
        sound.Place(side * 0.7f, near * near);
    }
}
