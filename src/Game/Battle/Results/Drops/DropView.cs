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

    /// <summary>The number of columns in the grid of drops.</summary>
    const int Columns = 4;

    /// <summary>
    /// Heights in units of the interface: of a row, of the card's edges together, and of the gap below the card.
    /// </summary>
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
        private set
        {
            field = value;
            currentTier.Value = $"{value}";
        }
    }

    /// <summary>Whether all boxes are open.</summary>
    public bool IsFinished => isDropSkip || icons is [.., { IsFinished: true }];

    public bool HasRareDrop() => rareDrop is not null;

    /// <summary>The last rare drop, or null.</summary>
    public DropItem? GetRareDrop() => rareDrop;

    /// <param name="tierReward">The rewards of the tiers that were reached. They are shown when the player leaves the
    /// panel.</param>
    /// <param name="friend">The player who has helped. On leaving, the panel offers to follow that player.</param>
    /// <param name="onNext">For a skipped quest, called when the player leaves the panel. It is told whether the player wants to
    /// visit the limited shop.</param>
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

    /// <summary>
    /// Shows whether the growth boost runs, in a layout with a mark for that. The game's own has none: the boost changes
    /// nothing that is shown here.
    /// </summary>
    public void SetAccelerationPass() => accelerationPass?.ActiveSelf = TimeEx.IsRunningUntil(User.AccelerationAt.CurrentValue);

    /// <param name="isOpenLimitedShop">Whether the limited shop has opened during this battle.</param>
    public void Open(bool isOpenLimitedShop)
    {
        this.isOpenLimitedShop = isOpenLimitedShop;
        FadeIn();
        tierProgressSlider.StartAnimation();
        isTierAnimating = true;
        var runs = QuestUtility.RunsLeft;
        if (runs >= 1)
            Run(AutoPlay(runs));
    }

    /// <summary>The first tap ends all animations, the next one leaves the panel.</summary>
    public void OnClickNextScene()
    {
        FinishAnimation();
        if (IsFinished)
        {
            LeaveBy(Exit());
            return;
        }
        isDropSkip = true;
        icons.ForEach(static icon => icon.SkipShow());
        LetSee();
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
        // A few drops stand on marked positions. If there are more drops, they scroll.
        scrollRect.Vertical = icons.Count > places.Children.Count;
        places.ActiveSelf = icons is not [] && !scrollRect.Vertical;
        noDrops.ActiveSelf = icons is [];
        FitCard();
    }

    /// <summary>
    /// Sets the card's height for its rows, and moves the season pass below it. Without drops, the note needs the full
    /// height.
    /// </summary>
    void FitCard()
    {
        var mostRows = places.Children.Count / Columns;
        var rows = icons is [] ? mostRows : Math.Min((icons.Count + Columns - 1) / Columns, mostRows);
        foreach (var (index, slot) in places.Children.Index())
            slot.ActiveSelf = index < rows * Columns;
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
            .SetUpdateValue(tierData.BeforeXpGaugeValue, tierData.AfterXpGuageValue, TierSeconds, isPlus: true, tiers, isMax: false)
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
