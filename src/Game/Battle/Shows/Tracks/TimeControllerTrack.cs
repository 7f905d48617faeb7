namespace Nerith.SkillSystem;

/// <summary>Slows or hastens its own timeline and all particle effects.</summary>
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
        // What the clips' weights leave open runs at full speed; else a clip that eases out would never reach its end.
        var open = MathF.Max(0, 1 - Clips.Sum(static clip => clip.Weight));
        var scale = Clips.Sum(static clip => clip.Weight * clip.Timescale) + open;
        Director!.Speed = scale;
        ParticleEffect.TimeScale = scale;
    }
}

public sealed class TimeControllerClip : TrackClip
{
    public const float TimeScaleLowLimit = 0.01f;

    [Authored] public float Timescale { get => MathF.Max(field, TimeScaleLowLimit); set; } = 1;
}
