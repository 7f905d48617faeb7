namespace Nerith.UI;

/// <summary>One support card in full, owned or not, with buttons for its two episodes.</summary>
public sealed class SupportDetailPresenter : UIPresenter<SupportDetailPresenter.Argument>
{
    /// <param name="IsEnableBothEpisodeButton">False only makes the two buttons look disabled.</param>
    public sealed record Argument(CardData cardData, bool IsShowGrowLinkButton = true, bool IsEnableBothEpisodeButton = true,
        HeaderMode BackViewHeaderMode = HeaderMode.UI)
    {
        /// <summary>A card that the player need not own, as it is when it is new.</summary>
        public Argument(MCard row)
            : this(new CardData(row.Id, level: 1, abilityLevel: 1), IsShowGrowLinkButton: false,
                IsEnableBothEpisodeButton: false) { }
    }

    [Authored] readonly SupportDetailView view = null!;

    protected override void OnAwake(Argument argument)
    {
        var card = argument.cardData;
        view.SetCardData(card, argument.BackViewHeaderMode);
        view.OfferStrengthening(argument.IsShowGrowLinkButton, () => Strengthening.Open(card));
        view.Episode1Button.Show(card.MCard?.HeroineStoryId1.ToInt(0) ?? 0, isLocked: false,
            argument.IsEnableBothEpisodeButton);
        view.Episode2Button.Show(card.Rare == GameDefine.MAX_CARD_RARITY ? card.MCard?.HeroineStoryId2.ToInt(0) ?? 0 : 0,
            isLocked: card.Limit_Break_Times < GameDefine.CARD_SCENARIO_OPEN_LIMITBREAK, argument.IsEnableBothEpisodeButton);
    }
}

public sealed class SupportDetailView : UnitDetailView
{
    [Authored] readonly List<Scenode> diamond = [];
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly SupportEffectOpenList supportEffect = null!;
    [Authored] readonly SkeletalTransition still = null!;

    [Authored] public CardEpisodeButton Episode1Button { get; } = null!;

    [Authored] public CardEpisodeButton Episode2Button { get; } = null!;

    public void SetCardData(CardData card, HeaderMode backViewHeaderMode)
    {
        ShowSummary(card);
        statusInfo.Set(card);
        skillInfo.SetSkillInfo(card.Ability);
        supportEffect.Set(card);
        foreach (var (index, marker) in diamond.Index())
            marker.ActiveSelf = index < card.Limit_Break_Times;
        still.InitStill(card, backViewHeaderMode);
    }
}

/// <summary>Only the support effects of a card, each with its description.</summary>
public sealed class SupportEffectDetailPresenter : UIPresenter<CardData>
{
    [Authored] readonly SupportEffectOpenList supportEffect = null!;

    protected override void OnAwake(CardData card) => supportEffect.Set(card);
}
