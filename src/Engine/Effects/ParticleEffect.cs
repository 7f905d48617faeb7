using System.ComponentModel;
using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// Plays a particle effect at the place of its node. Below an interface element it is drawn in its place among the
/// canvas's elements; elsewhere by every camera that has an <see cref="EffectCamera"/>.
/// </summary>
public sealed class ParticleEffect : Component, IUpdate
{
    /// <summary>The number of parts that can be shown or hidden. They are numbered from 0.</summary>
    public const int Parts = 32;

    /// <summary>The number of triggers. They are numbered from 1.</summary>
    public const int Triggers = 8;

    /// <summary>The frames a second by which effects are measured. They also move between two frames.</summary>
    public const int FrameRate = 30;

    static readonly PerGame<float> timeScale = new(static () => 1);
    static readonly List<ParticleEffect> active = [];
    static readonly List<Particle> living = [];

    /// <summary>The time at which each trigger was set off; infinite if it was not. Number 0 is the beginning.</summary>
    readonly double[] kicks = new double[Triggers + 1];

    double seconds, unseen, stoppedAt;
    uint hidden;
    int loads, placed;
    bool isLoading;

    /// <summary>A factor of the speed of all effects.</summary>
    public static float TimeScale
    {
        get => timeScale.Value;
        set => timeScale.Value = value;
    }

    /// <summary>
    /// The path of the data file, for which the <see cref="EffectLoader"/> is asked. The pictures lie beside it.
    /// </summary>
    [Authored] public string Path { get; set; } = "";

    [Authored, DefaultValue(true)] public bool LoadsOnCreate { get; set; } = true;

    [Authored, DefaultValue(false)] public bool PlaysOnCreate { get; set; }

    /// <summary>
    /// Whether the effect is only decoration over the whole screen. It is left out where speed comes before detail.
    /// </summary>
    [Authored, DefaultValue(false)] public bool IsAmbient { get; set; }

    /// <summary>The frame at which playing begins.</summary>
    [Authored, DefaultValue(0)] public int StartFrame { get; set; }

    [Authored, DefaultValue(1f)] public float Speed { get; set; } = 1;

    /// <summary>The seed of the random numbers. Two plays with the same seed look the same.</summary>
    [Authored, DefaultValue(0)] public int Seed { get; set; }

    /// <summary>Raised when the last particle is gone, but not when the effect is stopped and hidden.</summary>
    public event Action? Ended;

    public EffectData? Data { get; private set; }

    public bool IsLoaded => Data is not null && Pictures is { IsDisposed: false };

    /// <summary>
    /// Whether the effect is between <see cref="Play"/> and its end, also while it is paused or waits for its files.
    /// </summary>
    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; set; }

    /// <summary>The length in frames; 0 before the effect is loaded.</summary>
    public int Length => (int)Math.Ceiling((Data?.Seconds ?? 0) * FrameRate - 1e-3);

    /// <summary>The present frame. Setting it jumps there, forwards or backwards.</summary>
    public float Frame
    {
        get => (float)(seconds * FrameRate);
        set
        {
            seconds = (double)value / FrameRate;
            unseen = 0;
            MarkChanged();
        }
    }

    /// <summary>
    /// The path of a blade for <see cref="Sweeps"/>, the oldest place first, in the effect's own space.
    /// </summary>
    public List<SweepEdge> Sweep { get; } = [];

    internal static IReadOnlyList<ParticleEffect> Active => active;

    internal EffectPictures? Pictures { get; private set; }

    /// <summary>Grows whenever the effect looks different.</summary>
    internal int Version { get; private set; }

    internal bool IsSeen => IsPlaying && IsLoaded && hidden != uint.MaxValue && !IsLeftOut;

    bool IsLeftOut => IsAmbient && RenderQuality.PrefersSpeed;

    internal bool IsInInterface => Node.Above<Canvas>() is not null;

    /// <summary>Loads the effect's files, unless they are loaded or on their way.</summary>
    public void Load()
    {
        if (IsLoaded || isLoading)
            return;
        isLoading = true;
        var load = ++loads;
        var loader = EffectLoader.Current;
        var picturesPath = Path.Replace(EffectLoader.DataEnding, EffectLoader.PicturesEnding);
        loader.Fetch(Node, Path, data =>
            loader.Fetch(Node, picturesPath, pictures =>
            {
                if (load == loads)
                    Take(data as EffectData, pictures as EffectPictures);
            }));
    }

    /// <summary>Stops the effect and releases its files.</summary>
    public void Unload()
    {
        Stop();
        loads++;
        Data = null;
        Pictures = null;
        isLoading = false;
    }

    /// <summary>Starts the effect at <see cref="StartFrame"/>, as soon as it is loaded.</summary>
    public void Play()
    {
        Array.Fill(kicks, double.PositiveInfinity);
        kicks[0] = 0;
        stoppedAt = double.PositiveInfinity;
        IsPlaying = true;
        IsPaused = false;
        Frame = StartFrame;
        Load();
    }

    /// <summary>
    /// Stops the effect. If it is not hidden, no more particles are born, and it ends with the last one.
    /// </summary>
    public void Stop(bool hide = true)
    {
        stoppedAt = Math.Min(stoppedAt, seconds);
        IsPlaying &= !hide;
        MarkChanged();
    }

    /// <summary>
    /// Sets off a trigger: starts the layers that wait for it, also if they have run before, and ends those that last
    /// until it.
    /// </summary>
    public void Kick(int trigger)
    {
        if (trigger is < 1 or > Triggers)
            throw new ArgumentOutOfRangeException(nameof(trigger), trigger, $"Triggers are numbered from 1 to {Triggers}.");
        kicks[trigger] = seconds;
        MarkChanged();
    }

    public bool IsShown(int part) => (hidden & Bit(part)) == 0;

    /// <summary>Shows or hides a part, which goes on in the meantime.</summary>
    public void Show(int part, bool shown)
    {
        hidden = shown ? hidden & ~Bit(part) : hidden | Bit(part);
        MarkChanged();
    }

    public void ShowAll(bool shown)
    {
        hidden = shown ? 0 : uint.MaxValue;
        MarkChanged();
    }

    void IUpdate.Update()
    {
        // The interface notices when its own elements move, but not when an effect does.
        if (placed != Transform.Version)
            MarkChanged();
        placed = Transform.Version;
        if (Pictures is { IsDisposed: true })
            Unload();
        var passed = Time.Delta * Speed * TimeScale;
        if (!IsPlaying || !IsLoaded || IsPaused || IsLeftOut || passed == 0)
            return;
        unseen += passed;
        if (RenderQuality.PrefersSpeed && !Time.IsStep && seconds >= Data!.OpeningSeconds && IsInInterface)
            return;
        seconds += unseen;
        unseen = 0;
        MarkChanged();
        if (!IsOver())
            return;
        IsPlaying = false;
        Guard.Raise(Ended, this);
    }

    /// <summary>
    /// Builds the triangles of the present moment in the effect's own space, for a camera with a given orientation.
    /// </summary>
    internal void Build(EffectMesh mesh, in Basis eye, in EffectSight? sight = null)
    {
        mesh.Clear(eye, sight);
        mesh.Sweep = Sweep;
        var layers = Data!.Layers;
        for (var i = 0; i < layers.Count; i++)
        {
            var layer = layers[i];
            var begun = kicks[layers[i].On];
            if (!IsShown(layer.Part) || begun > seconds)
                continue;
            living.Clear();
            layer.Gather(seconds - begun, EndOf(layer) - begun, (uint)(Seed * layers.Count + i + 1), living);
            layer.Build(CollectionsMarshal.AsSpan(living), Pictures!.Find(layer.Picture), mesh);
        }
    }

    protected override void OnCreate()
    {
        if (PlaysOnCreate)
            Play();
        else if (LoadsOnCreate && Path != "")
            Load();
    }

    protected override void OnEnable()
    {
        active.Add(this);
        MarkChanged();
    }

    protected override void OnDisable()
    {
        active.Remove(this);
        MarkChanged();
    }

    protected override void OnDestroy() => Unload();

    void Take(EffectData? data, EffectPictures? pictures)
    {
        isLoading = false;
        string? fault = null;
        if (data is null || pictures is null)
            fault = "its files are missing";
        else if (data.Layers.Find(layer => pictures.Find(layer.Picture) is null) is { } layer)
            fault = $"its pack has no picture \"{layer.Picture}\"";
        if (fault is null)
        {
            Data = data;
            Pictures = pictures;
            if (IsInInterface)
                pictures!.MakeBrush();
        }
        else
        {
            Log.Warn($"The effect \"{Path}\" cannot be played: {fault}.");
            IsPlaying = false;
        }
        MarkChanged();
    }

    double EndOf(Emitter layer) => layer.Until == 0 ? stoppedAt : Math.Min(stoppedAt, kicks[layer.Until]);

    bool IsOver()
    {
        foreach (var layer in Data!.Layers)
        {
            var begun = kicks[layer.On];
            if (double.IsFinite(begun) && seconds - begun < layer.EndsAt(EndOf(layer) - begun))
                return false;
        }
        return true;
    }

    void MarkChanged()
    {
        Version++;
        if (IsInInterface)
            InterfaceLayer.MarkChanged();
    }

    static uint Bit(int part) => part is >= 0 and < Parts ? 1u << part
        : throw new ArgumentOutOfRangeException(nameof(part), part, $"Parts are numbered from 0 to {Parts - 1}.");
}
