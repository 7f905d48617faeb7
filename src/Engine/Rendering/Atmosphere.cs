namespace Nerith.Engine;

/// <summary>
/// The sky, light and air of a stage, in one of its moods. It sets the key light and the shaders' global values for fog
/// once, when it is switched on or changed; later changes by others stay. The atmosphere that was switched on last
/// shows its sky.
/// </summary>
public sealed class Atmosphere : Component
{
    static readonly List<Atmosphere> active = [];

    [Authored] public List<Mood> Moods { get; set; } = [];

    /// <summary>The key light, which gets its colour and direction from the mood.</summary>
    [Authored] public Light? Sun { get; set; }

    /// <summary>The name of the present mood. Setting an unknown one changes nothing.</summary>
    [Authored]
    public string Mood
    {
        get => Now.Name;
        set
        {
            if (Moods.Find(mood => mood.Name == value) is not { } found)
                return;
            now = found;
            Apply();
        }
    }

    /// <summary>
    /// How far the air has come on its way through its moods, in their order, so that an animation can change it slowly: 1.5 is halfway
    /// between the second and the third.
    /// </summary>
    public float Passage
    {
        get;
        set
        {
            field = value;
            var last = Moods.Count - 1;
            var from = Math.Clamp((int)value, 0, last);
            now = Moods[from].Towards(Moods[Math.Min(from + 1, last)], Math.Clamp(value - from, 0, 1));
            Apply();
        }
    }

    /// <summary>Whether grey clouds have closed over the present mood and all that follow.</summary>
    public bool IsOvercast
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public Mood Now
    {
        get
        {
            var clear = now ?? (Moods.Count > 0 ? Moods[0] : neutral);
            if (!IsOvercast)
                return clear;
            if (overcast.Of != clear)
                overcast = (clear, clear.Overcast());
            return overcast.Grey!;
        }
    }

    /// <summary>The material of the sky; its "_Exposure" makes it brighter or darker.</summary>
    public Material Sky { get; } = new("Sky");

    public static Atmosphere? Current => active.Count > 0 ? active[^1] : null;

    static readonly Mood neutral = new();
    Mood? now;
    (Mood? Of, Mood? Grey) overcast;

    protected override void OnEnable()
    {
        active.Add(this);
        Apply();
    }

    protected override void OnDisable() => active.Remove(this);

    void Apply()
    {
        // A template that is only being read must not change the air of the visible stage.
        if (!active.Contains(this))
            return;
        var mood = Now;
        if (Sun.Alive() is { } sun)
        {
            sun.Color = mood.Sun;
            sun.Transform.LocalAngles = new(mood.SunPlace.X, mood.SunPlace.Y + 180, 0);
        }
        Sky.Set("_Top", mood.SkyTop);
        Sky.Set("_Middle", mood.SkyMiddle);
        Sky.Set("_Low", mood.SkyLow);
        Sky.Set("_Disc", mood.Disc);
        Sky.Set("_DiscSize", mood.DiscSize);
        Sky.Set("_Clouds", mood.Clouds);
        Sky.Set("_Streaks", mood.Streaks);
        Sky.Set("_CloudTurn", mood.CloudTurn);
        Sky.Set("_CloudLight", mood.CloudLight);
        Sky.Set("_CloudShade", mood.CloudShade);
        Sky.Set("_Stars", mood.Stars);

        Sky.Set("_Rays", mood.Rays);
        Sky.Set("_Aurora", mood.Aurora);

        var all = Shader.Globals;
        all.Set("_ToDisc", mood.ToDisc);
        all.Set("_Glare", mood.Glare);
        all.Set("_Land", mood.Land);
        all.Set("_LandShade", mood.LandShade);
        all.Set("_CloudLight", mood.CloudLight);
        all.Set("_CloudShade", mood.CloudShade);
        all.Set("_CloudShadows", mood.CloudShadows);
        all.Set("_Lamps", mood.Lamps);
        all.Set("_Mist", mood.Mist);
        all.Set("_FogRate", mood.Fog);
        all.Set("_AtmosphereScatteringFogStartDepth", mood.FogReach.X);
        all.Set("_AtmosphereScatteringFogEndDepth", mood.FogReach.Y);
        all.Set("_AtmosphereScatteringFogScatterBorderOffset", mood.FogHeight.X);
        all.Set("_AtmosphereScatteringFogScatterBorderWidth", mood.FogHeight.Y);
        all.Set("_AtmosphereScatteringFogColorScattered", mood.FogLow);
        all.Set("_AtmosphereScatteringFogColorDirect", mood.FogHigh);
    }
}
