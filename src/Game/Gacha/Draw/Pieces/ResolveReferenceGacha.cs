/*
 * Connects the timeline of a piece to the scene objects and the prize data it plays with.
 * ResolveReferences is a coroutine for what does not depend on the prize: it preloads effects,
 * then binds the camera, its filters and the white-out. ResolveReferencesChara and
 * ResolveReferencesCard fill in the prize's words and voice, and for a card also its still, icon
 * and sound. Preloaded effects are referenced in a shared manager, so their names are kept until
 * ReleasePreloadedEffects or OnDestroy gives them back.
 */
using Nerith.Auralis.Timeline;
using Nerith.Effect;
using Nerith.SkillSystem;
using Nerith.Timeline;
using Nerith.UI;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

/// <summary>
/// Binds the timeline of one piece of a draw: its effects, the camera, and the name, voice and picture of its prize.
/// </summary>
public sealed partial class ResolveReferenceGacha : ResolvReferenceBase
{
    const string StillName = "SkeletalStillManager_Lumo", StillCopyName = "SkeletalStillManager_Lumo_coppy";

    /// <summary>The effects that it preloads; which of them play is chosen later.</summary>
    [Authored] readonly List<ParticleEffect> effectObject = [];

    /// <summary>
    /// Holds one entry for each reference taken, duplicates included, so that the releases match
    /// the references.
    /// </summary>
    readonly List<string> preloadedEffectNames = [];

    static Scenode? MainCamera => Scenes.FindNode("Main Camera");

    public IEnumerator<Wait> ResolveReferences(GachaProductionView view)
    {
        yield return Wait.For(PreloadEffectObject(effectObject));
        yield return Wait.For(PrepareResources());
        ResolveReferenceTracks(Tracks.Camera, MainCamera?.Get<CameraBrain>());
        ResolveReferenceTracks(Tracks.Blur, MainCamera?.Get<RadialBlurRenderComponent>());
        foreach (var track in (string[])[Tracks.Filter, Tracks.Bloom, Tracks.Tones])
            ResolveReferenceTracks(track, MainCamera?.Get<StageResolutionCamera>());
        ResolveReferenceTrack(Tracks.WhiteOut, view.WhiteOut.Get<ImageEx>());
        // The depth of field lasts as long as the player looks at the prize, so only fast machines get it.
        ResolveTrackMuted(Tracks.Focus,
            !StageResolutionCamera.AffordsDepthOfField(GameQualitySettings.Instance.GetQualityLevel()));
    }

    public void ResolveReferencesChara(GachaProductionView view, MCharacter character, MGachaVoiceMessage? message) =>
        BindWords(view, character.HeroineId, character.Name, message);

    /// <summary>
    /// Timelines differ in their tracks: the still is built only if there is a figure track, the
    /// icon only if there is a card track. Words and sound are set in either case; a rarity of 1 or
    /// lower takes the R sound, 2 and above the SR sound.
    /// </summary>
    public void ResolveReferencesCard(GachaProductionView view, MCard card, MGachaVoiceMessage? message, Scenode cardBack)
    {
        if (GetTrack(Tracks.Figure) is not null)
            BindStill(view, card, cardBack);
        if (GetTrack(Tracks.Card) is not null)
        {
            var icon = view.CardImage.Below<ItemIcon>(inactive: true)!;
            icon.SetItem(card);
            ResolveReferenceTrack(Tracks.Card, icon.Transform);
        }
        BindWords(view, card.HeroineId, card.Name, message);
        SetSound(Tracks.CardSound,
            card.Rare <= 1 ? SoundDefine.eSoundIDs.se_0728_gacha_R_result : SoundDefine.eSoundIDs.se_0727_gacha_SR_result);
    }

    public void ReleasePreloadedEffects()
    {
        foreach (var name in preloadedEffectNames)
            EffectResourcesManager.Instance.Release(name);
        // Emptying the list lets OnDestroy come here again after an earlier release without giving
        // a reference back twice.
        preloadedEffectNames.Clear();
    }

    protected override void OnDestroy()
    {
        ReleasePreloadedEffects();
        base.OnDestroy();
    }

    IEnumerator<Wait> PreloadEffectObject(List<ParticleEffect> effects)
    {
        yield return Wait.Until(static () => EffectPathManager.Instance.IsReady);
        var resources = EffectResourcesManager.Instance;
        // Names without an address are left out of loading and referencing alike. The query is
        // turned into a list so that the same names are loaded, referenced and recorded.
        var names = effects.Select(static effect => effect.Node.Name)
            .Where(static name => EffectPathManager.Instance.GetAddress(name) != "").ToList();
        var loads = resources.PreloadBin(names);
        names.ForEach(resources.Reference);
        // Recorded before the wait, so that a piece destroyed during the load still releases its
        // references.
        preloadedEffectNames.AddRange(names);
        yield return Wait.For(loads);
    }

    void BindWords(GachaProductionView view, int heroineId, string name, MGachaVoiceMessage? message)
    {
        TextIn(view.CharaName).Value = MasterData.GetMHeroine(heroineId)?.Name ?? "";
        TextIn(view.CardName).Value = name;
        TextIn(view.VoiceLetters).Value = message?.Message ?? "";
        ResolveReferenceTrack(Tracks.Name, view.NamePrefab);
        // Without a message the letters are blank, the voice clip keeps the sound it had, and the
        // letters track is not bound here.
        if (message is not null && GetClip<GachaVoiceClip>(Tracks.Voice, Clips.Voice) is { } voice)
        {
            voice.Cue.SoundId = message.VoiceId;
            ResolveReferenceTrack(Tracks.Letters, view.VoiceLetters.Transform);
        }
        if (GetClip<ControlClip>(Tracks.Line, Clips.Line) is { } line)
            ResolveExposedReference(line.Source.Name, view.VoiceLetters);

        static Text TextIn(Scenode holder) => holder.Below<Text>(inactive: true)!;
    }

    void BindStill(GachaProductionView view, MCard card, Scenode cardBack)
    {
        view.SkeletalObject.Find(StillCopyName)?.DestroyNow();
        // The background of the previous still was moved under cardBack, so destroying the old
        // copy does not remove it.
        GachaProduction.DestroyChildren(cardBack);
        var copy = view.SkeletalObject.Find(StillName)!.Clone();
        copy.Name = StillCopyName;
        copy.ActiveSelf = true;
        var still = copy.Get<SkeletalStillManager>()!;
        still.OnAwake(card.Id);
        still.BackgroundImage.Node.SetParent(cardBack);
        ResolveReferenceTrack(Tracks.Figure, still.SkeletonAnimation.Transform);
        ResolveReferenceTrack(Tracks.FigureColor, still.SkeletonAnimation);
        ResolveReferenceTrack(Tracks.Background, still.BackgroundImage.Transform);
    }

    /// <summary>
    /// Does nothing if the track has no sound clip of that name.
    /// </summary>
    void SetSound(string track, SoundDefine.eSoundIDs sound) =>
        GetClip<SeClip>(track, Clips.Sound)?.Cue.SoundId = (int)sound;
}
