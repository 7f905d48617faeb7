/*
 * Fits the timeline to the result of a draw, either by muting one of two rival tracks or by
 * putting a spare effect into an effect clip. Colours serve as indexes into the arrays of Spares;
 * for shine, charge and flash the entry at 0 is also the name of the clip to fill, whichever
 * colour goes into it. ChangeFragment takes the prizes slot by slot, and ChangeSlot gives each its
 * own copies of the spares.
 */
using Nerith.Timeline;
using static Nerith.Gacha.GachaProduction;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

// Puts the effects into the teasers and the shards that were chosen by chance.
public sealed partial class ResolveReferenceGacha
{
    /// <summary>The aspect ratio below which the camera must stand further back to show ten shards.</summary>
    const double NarrowScreen = 1.6;

    /// <summary>
    /// Indexed by the shard's first colour, so the order must match that of the colours: 0 is
    /// white, 1 gold, 2 rainbow.
    /// </summary>
    static readonly SoundDefine.eSoundIDs[] shardSounds =
    [
        SoundDefine.eSoundIDs.se_0719_gacha_white, SoundDefine.eSoundIDs.se_0720_gacha_gold,
        SoundDefine.eSoundIDs.se_0721_gacha_rainbow
    ];

    public void ChangeGateMotion(bool isHappy) => Choose(Tracks.Smile, Tracks.Happy, takesSecond: isHappy);

    public void ChangeWarpEffect(bool isGolden) => Choose(Tracks.BlueWarp, Tracks.GoldWarp, takesSecond: isGolden);

    public void ChangeCommonEffect(int color)
    {
        ResolveFyrexClipReference(Spare(Spares.Shine[color]), Tracks.Shine, Spares.Shine[0]);
        ResolveFyrexClipReference(Spare(Spares.Charge[color]), Tracks.Charge, Spares.Charge[0]);
    }

    public void ChangeCommonPrayerEffect(int color) =>
        ResolveFyrexClipReference(Spare(Spares.Flash[color]), Tracks.Flash, Spares.Flash[0]);

    /// <summary>Prepares the shard of each prize, one per frame.</summary>
    public IEnumerator<Wait> ChangeFragment(CardDatas cardDatas)
    {
        // Only a draw of ten chooses between the cameras. A screen of 1024 by 768 gives 1.33 and
        // takes the narrow one; 1920 by 1080 gives 1.78 and keeps the usual one.
        if (cardDatas.IsTen && MainCamera?.Get<Camera>() is { } camera)
        {
            ResolveReferenceTracks(Tracks.NarrowCamera, camera.Node.Get<CameraBrain>());
            Choose(Tracks.Camera, Tracks.NarrowCamera,
                takesSecond: (double)camera.PixelWidth / camera.PixelHeight < NarrowScreen);
        }
        foreach (var (slot, unit) in cardDatas.Units.Index())
        {
            ChangeSlot(slot, unit, cardDatas.ReviveDirect);
            yield return Wait.Frame;
        }
    }

    void ChangeSlot(int slot, CardData unit, bool revives)
    {
        var first = (int)ProductionToFirstProductionFragment(unit.ProductionFragmentReviveType);
        var last = (int)ProductionToLastProductionFragment(unit.ProductionFragmentReviveType);
        var shards = unit.Type == GachaItemType.Card ? Spares.Card : Spares.Character;
        var shard = Tracks.Slot("Fragment", slot);
        ChangeFragmentEffect(slot, shards[first], shard, shard);
        ChangeFragmentEffect(slot, Spares.Flash[first], Tracks.Slot("Flash", slot), Spares.Flash[0]);
        SetSound(Tracks.Slot("Fragment_SE", slot), shardSounds[first]);
        if (!revives)
            return;
        // The revived shard has the last colour, but its clip bears the name of the first shard's
        // track. With first 0 and last 2, a rank-up takes its flash from entry 2, while its shine
        // and charge still come from entry 0.
        ChangeFragmentEffect(slot, shards[last], Tracks.Revive("Fragment", slot), shard);
        foreach (var kind in Tracks.OfRankUp)
            ResolveTrackMuted(Tracks.Revive(kind, slot), !unit.IsRankup);
        if (!unit.IsRankup)
            return;
        ChangeFragmentEffect(slot, Spares.Flash[last], Tracks.Revive("Flash", slot), Spares.Flash[0]);
        ChangeFragmentEffect(slot, Spares.Shine[first], Tracks.Revive("Shine", slot), Spares.Shine[0]);
        ChangeFragmentEffect(slot, Spares.Charge[first], Tracks.Revive("Charge", slot), Spares.Charge[0]);
    }

    void ChangeFragmentEffect(int slot, string effect, string track, string clip)
    {
        // Several slots can need the same spare, so each gets a clone. Renaming the spare itself
        // would break the lookup in Spare, and the clone needs its name before the clip takes it
        // over.
        var copy = Spare(effect).Node.Clone().Get<ParticleEffect>()!;
        copy.Node.Name = $"{effect}_{slot}";
        copy.Seed = slot;
        ResolveFyrexClipReference(copy, track, clip);
    }

    void ResolveFyrexClipReference(ParticleEffect effect, string track, string clipName)
    {
        if (GetClip<FyrexClip>(track, clipName) is not { } clip)
            return;
        clip.EffectName = effect.Node.Name;
        ResolveExposedReference(clip.Effect.Name, effect);
    }

    ParticleEffect Spare(string name) => Node.Find($"{Spares.Folder}/{name}")!.Get<ParticleEffect>()!;

    /// <summary>
    /// Sets both tracks on each call, so one is muted, the other is not, and a later call can
    /// reverse the choice.
    /// </summary>
    void Choose(string first, string second, bool takesSecond)
    {
        ResolveTrackMuted(first, takesSecond);
        ResolveTrackMuted(second, !takesSecond);
    }
}
