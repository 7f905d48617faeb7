using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.UI;
using static Nerith.Battle.BattleResultUtility;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The last panel after a quest: its boxes open one after another, and the season pass's gauge runs.</summary>
public sealed partial class DropView : ResultPanel, IUpdate
{
    const float TierSeconds = 2;

    /// <summary>The grid of drops, and in units of the interface what a row, the card's edges and the gap below it take.</summary>
    const int Columns = 4;
    const float RowHeight = 132, Edges = 20, Gap = 12;

    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly DropIconNode template = null!;
    [Authored] readonly Scenode places = null!, noDrops = null!;
    [Authored] readonly Quadnode card = null!, season = null!;
    [Authored] readonly Text nextXp = null!, gotXp = null!, currentTier = null!;
    [Authored] readonly AnimationSliderEx tierProgressSlider = null!;
    [Authored] readonly Scenode? accelerationPass = null;

    readonly List<DropIconNode> icons = [];
    TreasureTexture treasureBoxTexture = null!;
    TierData tierData = new();
    DropItem? rareDrop;
    bool isTierAnimating, isDropSkip;

    public int NowTier
    {
        get;
        private set => currentTier.Value = $"{field = value}";
    }

    public bool IsEndDropAnim => isDropSkip || icons is [.., { IsFinishAnimation: true }];

    public bool HasRareDrop() => rareDrop is not null;

    /// <summary>The last of the rare ones.</summary>
    public DropItem? GetRareDrop() => rareDrop;

    /// <param name="tierReward">What the tiers that were reached have paid; it is shown on the way out.</param>
    /// <param name="friend">Who has helped, and may be followed on the way out.</param>
    /// <param name="onNext">The way out of a skipped quest; it is told whether the player wants the limited shop.</param>
    public void Initialize(
        IEnumerable<DropItem> drops, TierData tier, IReadOnlyList<TierReward>? tierReward, Friend? friend, Action<bool>? onNext = null)
    {
        treasureBoxTexture = new TreasureTexture().AddTo(this);
        tierData = tier;
        battlePassReward = tierReward ?? [];
        this.friend = friend;
        onQuestSkipped = onNext;
        CreateList(drops);
        InitTierSlider();
        SetAccelerationPass();
    }

    /// <summary>Adds further drops after the others.</summary>
    public void EventRewardInitialize(IEnumerable<DropItem> listEventPointRewards) => CreateList(listEventPointRewards);

    public void SetAccelerationPass() => accelerationPass?.ActiveSelf = TimeEx.IsRunningUntil(User.AccelerationAt.CurrentValue);

    /// <param name="isOpenLimitedShop">Whether the limited shop has opened during this battle.</param>
    public void Open(bool isOpenLimitedShop)
    {
        this.isOpenLimitedShop = isOpenLimitedShop;
        FadeIn();
        tierProgressSlider.StartAnimation();
        isTierAnimating = true;
        if (Resume.remainAutoQuestTimes.Value is >= 1 and var runs)
            Run(AutoPlay(runs));
    }

    /// <summary>The first tap finishes what still moves, the next one leads out.</summary>
    public void OnClickNextScene()
    {
        FinishAnimation();
        if (IsEndDropAnim)
        {
            LeaveBy(Exit());
            return;
        }
        isDropSkip = true;
        icons.ForEach(static icon => icon.SkipShow());
    }

    public void Update()
    {
        if (!isTierAnimating)
            return;
        var left = (int)MathF.Round((1 - tierProgressSlider.Value) * TierData.XpOfTier);
        RenderTier(left, gained: (int)(tierData.GotXp * tierProgressSlider.Progress));
        if (tierProgressSlider.Progress >= 1)
            FinishAnimation();
    }

    protected override void OnBack() => OnClickNextScene();

    void CreateList(IEnumerable<DropItem> drops)
    {
        foreach (var drop in drops)
        {
            var icon = template.Node.Clone().Get<DropIconNode>()!;
            icon.SetItemData(drop, treasureBoxTexture.GetTresureTexture(drop.DropRarity), icons.Count);
            icon.Opened += () => scrollRect.Reveal((Quadnode)icon.Transform);
            icons.Add(icon);
            if (drop.IsRare)
                rareDrop = drop;
        }
        // Few drops stand on their marked places, many scroll.
        scrollRect.Vertical = icons.Count > places.Children.Count;
        places.ActiveSelf = icons is not [] && !scrollRect.Vertical;
        noDrops.ActiveSelf = icons is [];
        FitCard();
    }

    /// <summary>The card is as high as its rows, and the season pass follows it. The word for no drops needs all of it.</summary>
    void FitCard()
    {
        var mostRows = places.Children.Count / Columns;
        var rows = icons is [] ? mostRows : Math.Min((icons.Count + Columns - 1) / Columns, mostRows);
        foreach (var (index, place) in places.Children.Index())
            place.ActiveSelf = index < rows * Columns;
        var height = rows * RowHeight + Edges;
        card.SizeDelta = card.SizeDelta with { Y = height };
        card.AnchoredPosition = card.AnchoredPosition with { Y = -height / 2 };
        season.AnchoredPosition = season.AnchoredPosition with { Y = -height - Gap - season.Height / 2 };
    }

    void InitTierSlider()
    {
        var tiers = Math.Max(0, tierData.AfterTier - tierData.BeforeTier);
        NowTier = tierData.AfterTier - tiers;
        RenderTier(tierData.BeforeNextXp, gained: 0);
        tierProgressSlider
            .SetUpdateValue(tierData.BeforeXpGuageValue, tierData.AfterXpGuageValue, TierSeconds, isPlus: true, tiers, isMax: false)
            .Subscribe(_ =>
            {
                NowTier++;
                SoundUtility.PlaySE(eSoundIDs.se_0327_btl_result_gauge_max);
            }).AddTo(this);
    }

    /// <summary>Ends the counting of the tier's numbers; its gauge runs on.</summary>
    void FinishAnimation()
    {
        isTierAnimating = false;
        RenderTier(tierData.AfterNextXp, tierData.GotXp);
    }

    void RenderTier(int left, int gained)
    {
        nextXp.Value = $"あと{left}Xp";
        gotXp.Value = $"+{gained}";
    }
}
