using Nerith.Effect;
using static Nerith.General.GameDefine;

namespace Nerith.UI;

/// <summary>
/// The illustration of a card or a character. Those of the rarest cards move, and those of the next rarest sparkle.
/// </summary>
public sealed class FullStill : Component
{
    /// <summary>The still picture. It is also shown until a moving one has been loaded.</summary>
    [Authored] readonly ItemIcon fullStillIcon = null!;

    readonly SerialDisposable loading = new();
    SkeletalStillManager? skeletalStill;
    EffHandle? effectHandle;
    bool sparkles;

    internal bool IsSkeletal => skeletalStill.Alive() is { Node.ActiveSelf: true };

    public void SetCard(int cardId)
    {
        var moves = SHOW_SKELETAL_LIST.Contains(cardId);
        Set(ItemIconType.CardFull, cardId, !moves && MasterData.GetMCard(cardId)?.Rare == (int)eCardRarity.SR);
        if (moves)
            loading.Disposable = RemakeSkeletal().SelectMany(viewer => viewer.OnAwakeObservable(cardId))
                .Subscribe(_ => skeletalStill!.Node.ActiveSelf = true);
    }

    public void SetCharacter(int characterId) => Set(ItemIconType.CharacterIllust, characterId, hasSparkles: false);

    public void StopEffect()
    {
        if (effectHandle is { status: not EffHandle.Status.Stopped } && UIManager.IsInstance)
            UIManager.Instance.StopEffect(effectHandle, isHide: true);
        effectHandle = null;
    }

    protected override void OnEnable() => PlayEffect();

    protected override void OnDisable() => StopEffect();

    protected override void OnDestroy() => loading.Dispose();

    void Set(ItemIconType type, int id, bool hasSparkles)
    {
        loading.Disposable = null;
        skeletalStill.Alive()?.Node.Destroy();
        skeletalStill = null;
        fullStillIcon.ShowAlone(type, id);
        sparkles = hasSparkles;
        PlayEffect();
    }

    /// <summary>Creates a hidden viewer of moving stills. A viewer can show only one card.</summary>
    Observable<SkeletalStillManager> RemakeSkeletal() =>
        ResourceLoader.Instantiate(SkeletalStillManager.SkeletalStillPrefab, Node).Select(viewer =>
        {
            viewer.ActiveSelf = false;
            return skeletalStill = viewer.Get<SkeletalStillManager>()!;
        });

    void PlayEffect()
    {
        StopEffect();
        if (sparkles && IsActive)
            effectHandle = UIManager.Instance.PlayEffect(SR_STILL_EFFECT_NAME, Vector3.Zero, SR_STILL_EFFECT_RATIO,
                SR_STILL_EFFECT_RATIO, parent: Transform);
    }
}
