using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The moment of a timeline at which the acting heroine says a line.</summary>
public sealed class VoiceMarker : TrackMarker
{
    [Authored] public BattleVoiceType BattleVoiceType { get; set; } = BattleVoiceType.None;
}

/// <summary>The kinds of a heroine's lines in battle; their numbers are those of the sounds' tags.</summary>
public enum BattleVoiceType
{
    None = -1, Start, End, Down, Damage, GetSupport, Support, NormalAttack, SupportAttack,
    AttackFire, AttackWater, AttackEarth, AttackWind, AttackNormal, SupportRecover, SupportBuf, SupportDebuf,
    Unique00, Unique01, Unique02, Unique03, Unique04, Unique05, Unique06
}

/// <summary>Finds a heroine's line for an occasion.</summary>
public static class BattleVoiceTypeExtensions
{
    public static eSoundTags GetSoundTag(this BattleVoiceType type) =>
        type is >= BattleVoiceType.Start and <= BattleVoiceType.Unique06 ? (eSoundTags)type : eSoundTags.INVALID;

    /// <summary>A random id from the list for this kind; −1 if the list is empty.</summary>
    public static int GetRandom(this BattleVoiceType type, IReadOnlyList<IReadOnlyList<int>>? lists) =>
        lists?[(int)type] is { Count: > 0 } ids ? Chance.Game.Pick(ids) : -1;

    /// <summary>Has a heroine say one of her lines of this tag. Monsters, whose heroine id is below 0, say nothing.</summary>
    public static void Speak(this eSoundTags tag, int heroineId)
    {
        if (heroineId >= 0 && tag != eSoundTags.INVALID)
            SoundUtility.RandomVoicePlay(MasterData.GetMBattleVoiceAll(), tag, heroineId);
    }
}

/// <summary>Plays a line at each voice marker of the timeline on its node.</summary>
public sealed class VoiceMarkerReceiver : Component, IMarkerReceiver
{
    /// <summary>The heroines of whom one speaks. Null if nobody does, as for enemies.</summary>
    public IReadOnlyList<int>? HeroineIds { get; set; }

    public void OnMarker(TrackMarker marker)
    {
        if (marker is VoiceMarker voice && HeroineIds is { Count: > 0 } ids)
            voice.BattleVoiceType.GetSoundTag().Speak(Chance.Game.Pick(ids));
    }
}
