using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// Makes one frame of all that a blow sets off: the stage stands still, the targets flash, the camera is thrown along the
/// blow, and it is heard. The commands only tell what they know; of several blows in a frame the heaviest decides.
/// </summary>
public sealed class BattleImpact : Component, ILateUpdate
{
    const float FrameSeconds = 1 / 30f;

    /// <summary>Metres that the camera is thrown by a kick of 1.</summary>
    const float Throw = 0.1f;

    /// <summary>The hits before a skill's last have this share of its stillness and kick.</summary>
    const float EarlyShare = 0.5f;

    /// <summary>For each element: resisted, plain, and heavy.</summary>
    static readonly eSoundIDs[][] sounds =
    [
        [eSoundIDs.se_0730_btl_hit_ice_sml, eSoundIDs.se_0001_btl_hit, eSoundIDs.se_0015_btl_hit_ground_big],
        [eSoundIDs.se_0002_btl_hit_fire_sml, eSoundIDs.se_0003_btl_hit_fire_mid, eSoundIDs.se_0004_btl_hit_fire_big],
        [eSoundIDs.se_0005_btl_hit_water_sml, eSoundIDs.se_0006_btl_hit_water_mid, eSoundIDs.se_0007_btl_hit_water_big],
        [eSoundIDs.se_0011_btl_hit_soil_sml, eSoundIDs.se_0012_btl_hit_soil_mid, eSoundIDs.se_0013_btl_hit_soil_big],
        [eSoundIDs.se_0008_btl_hit_wind_sml, eSoundIDs.se_0009_btl_hit_wind_mid, eSoundIDs.se_0010_btl_hit_wind_big],
    ];

    /// <summary>Semitones between blows in a row, so that a fight is not the same recording over and over.</summary>
    static readonly int[] tunings = [0, -2, 1];

    [Authored] readonly List<BlowWeight> weights = [];
    readonly Dictionary<BattleCharacter, BlowWeight> struck = [];
    eElementType element;
    bool isLast;
    int blows;

    public IEnumerable<string> Accents => weights.Select(static weight => weight.Accent).OfType<string>();

    /// <summary>0 for a resisted blow, 1 for a plain one, 2 for a heavy one.</summary>
    public static int LevelOf(Blow blow) => Math.Min((int)blow, 2);

    /// <summary>The target must be seen through a run of hits, and a show's own effects beside its last.</summary>
    public static float SparkSize(bool isLastHit) => isLastHit ? 0.72f : 0.45f;

    /// <summary>What has struck a body in this frame.</summary>
    public Blow BlowOn(BattleCharacter body) => struck.GetValueOrDefault(body)?.Blow ?? Blow.Normal;

    public void Strike(BattleCharacter body, Blow blow, bool isLastHit)
    {
        if (!struck.TryGetValue(body, out var before) || blow > before.Blow)
            struck[body] = weights.Find(weight => weight.Blow == blow)!;
        isLast |= isLastHit;
    }

    /// <summary>Tells what this frame's blows are made of.</summary>
    public void Name(eElementType element) => this.element = element < eElementType.MAX ? element : eElementType.Normal;

    public void LateUpdate()
    {
        if (struck.Count > 0)
            Land();
        struck.Clear();
        element = eElementType.Normal;
        isLast = false;
    }

    void Land()
    {
        var share = isLast ? 1 : EarlyShare;
        var (target, weight) = struck.MaxBy(static one => one.Value.Blow);
        var seconds = MathF.Ceiling(weight.Frames * share) * FrameSeconds / MathF.Max(Time.Scale, 1);
        Time.Freeze(seconds);
        foreach (var (body, own) in struck)
        {
            body.Flash(own.Flash);
            if (own.Accent is { } accent)
                Node.Above<BattleEffects>()!.Burst(body, accent, size: SparkSize(isLast));
        }
        var impulse = Node.Get<ImpulseSource>()!;
        impulse.Amplitude = weight.Kick * share;
        impulse.Generate(-target.Transform.Forward * Throw);
        SoundUtility.PlaySE(sounds[(int)element][LevelOf(weight.Blow)])?.Transpose(tunings[blows % tunings.Length]);
        blows++;
        if (weight.Sound is { } sound)
            SoundUtility.PlaySE(sound);
    }
}

/// <summary>How much a blow matters, from the least to the most.</summary>
public enum Blow { Resist, Normal, Weak, Critical, Break }

[AuthoredRecord]
public sealed class BlowWeight
{
    [Authored] public Blow Blow { get; set; }

    /// <summary>For how many frames the stage stands still, at normal speed.</summary>
    [Authored] public int Frames { get; set; }

    [Authored] public float Kick { get; set; }

    /// <summary>The light that the target gives off.</summary>
    [Authored] public Color Flash { get; set; }

    /// <summary>An effect beside the element's spark.</summary>
    [Authored] public string? Accent { get; set; }

    /// <summary>Heard beside the element's own sound.</summary>
    [Authored] public eSoundIDs? Sound { get; set; }
}
