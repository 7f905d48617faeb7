namespace Nerith.Sound;

/// <summary>
/// A sound that plays while it is still being written, and waits whenever it has caught up with what is there.
/// </summary>
public sealed class StreamingClip : Component, IUpdate
{
    SoundSource audioSource = null!;
    SoundClip? clip;
    int setSampleQuantity;

    public float TotalSecond => clip?.Length ?? 0;

    public float PlayingSecond => (float)audioSource.Position;

    /// <summary>How much of the sound has arrived.</summary>
    public float LoadingSecond => clip is null ? 0 : (float)(setSampleQuantity / clip.Channels) / clip.Frequency;

    public void Create(string name, int lengthSamples, int channels, int frequency)
    {
        clip = new SoundClip(name, lengthSamples, channels, frequency);
        Node.Name = name;
    }

    /// <param name="offset">In frames.</param>
    public void SetSamples(float[] samples, int offset)
    {
        if (clip is null)
        {
            Log.Warn("Clipが生成されていません。");
            return;
        }
        if (!clip.Write(samples, offset))
            Log.Info($"clip.SetData( sample[{samples.Length}], offset ) = false ");
        setSampleQuantity += samples.Length;
    }

    public void Play()
    {
        audioSource.Clip = clip;
        audioSource.Play();
    }

    public void Update() => audioSource.IsPaused = LoadingSecond < TotalSecond && PlayingSecond >= LoadingSecond;

    protected override void OnCreate() => audioSource = Node.GetOrAdd<SoundSource>();
}
