using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// Gives weight to blows: the stage stands still, the targets flash, the camera is shaken in the direction of the blow, and
/// a sound is played. Commands report their blows with <see cref="Strike"/>; at the end of the frame, the heaviest decides
/// how strong all of it is.
/// </summary>
public sealed class BattleImpact : Component, ILateUpdate
{
    const float FrameSeconds = 1 / 30f;

    /// <summary>Metres by which a kick of 1 moves the camera.</summary>
    const float Throw = 0.1f;

    /// <summary>
    /// How long the stage stands still and how hard the camera is kicked at earlier hits, as a share of the last hit.
    /// </summary>
    const float EarlyShare = 0.5f;

    /// <summary>For each element, the sounds of a resisted, a plain and a heavy blow.</summary>
    static readonly eSoundIDs[][] sounds =
    [
        [eSoundIDs.se_0730_btl_hit_ice_sml, eSoundIDs.se_0001_btl_hit, eSoundIDs.se_0015_btl_hit_ground_big],
        [eSoundIDs.se_0002_btl_hit_fire_sml, eSoundIDs.se_0003_btl_hit_fire_mid, eSoundIDs.se_0004_btl_hit_fire_big],
        [eSoundIDs.se_0005_btl_hit_water_sml, eSoundIDs.se_0006_btl_hit_water_mid, eSoundIDs.se_0007_btl_hit_water_big],
        [eSoundIDs.se_0011_btl_hit_soil_sml, eSoundIDs.se_0012_btl_hit_soil_mid, eSoundIDs.se_0013_btl_hit_soil_big],
        [eSoundIDs.se_0008_btl_hit_wind_sml, eSoundIDs.se_0009_btl_hit_wind_mid, eSoundIDs.se_0010_btl_hit_wind_big],
    ];

    /// <summary>The pitch of successive blows in semitones, so that they don't sound alike.</summary>
    static readonly int[] tunings = [0, -2, 1];

    [Authored] readonly List<BlowWeight> weights = [];
    readonly Dictionary<BattleCharacter, BlowWeight> struck = [];
    eElementType element;
    bool isLast;
    int blows;

    public IEnumerable<string> Accents => weights.Select(static weight => weight.Accent).OfType<string>();

    /// <summary>
    /// How heavy a blow looks and sounds: 0 for a resisted one, 1 for a plain one, 2 for a heavy one.
    /// </summary>
    public static int LevelOf(Blow blow) => Math.Min((int)blow, 2);

    /// <summary>The scale of a spark. Sparks of earlier hits are smaller, so that the target stays visible.</summary>
    public static float SparkSize(bool isLastHit) => isLastHit ? 0.72f : 0.45f;

    /// <summary>The heaviest blow that has struck a body in this frame.</summary>
    public Blow BlowOn(BattleCharacter body) => struck.GetValueOrDefault(body)?.Blow ?? Blow.Normal;

    public void Strike(BattleCharacter body, Blow blow, bool isLastHit)
    {
        if (!struck.TryGetValue(body, out var before) || blow > before.Blow)
            struck[body] = weights.Find(weight => weight.Blow == blow)!;
        isLast |= isLastHit;
    }

    /// <summary>Sets the element of this frame's blows.</summary>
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

/// <summary>The kinds of blows, from the lightest to the heaviest.</summary>
public enum Blow { Resist, Normal, Weak, Critical, Break }

/// <summary>
/// How one kind of blow is felt: how long the stage stands still, how far it shakes, and what flashes and sounds.
/// </summary>
[AuthoredRecord]
public sealed class BlowWeight
{
    [Authored] public Blow Blow { get; set; }

    /// <summary>The number of frames for which the stage stands still at normal speed.</summary>
    [Authored] public int Frames { get; set; }

    [Authored] public float Kick { get; set; }

    /// <summary>The colour in which the target flashes.</summary>
    [Authored] public Color Flash { get; set; }

    /// <summary>An additional effect beside the element's spark.</summary>
    [Authored] public string? Accent { get; set; }

    /// <summary>An additional sound beside the element's own.</summary>
    [Authored] public eSoundIDs? Sound { get; set; }
}
