namespace Nerith.SkillSystem;

/// <summary>Changes the speed of its own timeline and of all particle effects.</summary>
public sealed class TimeControllerTrack : Track<TimeControllerClip>
{
    protected override void Begin()
    {
        var director = Director!;
        Borrow(() => director.Speed, speed => director.Speed = speed);
        Borrow(static () => ParticleEffect.TimeScale, static scale => ParticleEffect.TimeScale = scale);
    }

    protected override void Process(TrackFrame frame)
    {
        // The weight that is missing to 1 counts as full speed. Without it, a clip that eases out would never reach its end.
        var open = MathF.Max(0, 1 - Clips.Sum(static clip => clip.Weight));
        var scale = Clips.Sum(static clip => clip.Weight * clip.Timescale) + open;
        Director!.Speed = scale;
        ParticleEffect.TimeScale = scale;
    }
}

/// <summary>A time in which the battle runs slower or faster.</summary>
public sealed class TimeControllerClip : TrackClip
{
    public const float TimeScaleLowLimit = 0.01f;

    [Authored] public float Timescale { get => MathF.Max(field, TimeScaleLowLimit); set; } = 1;
}
