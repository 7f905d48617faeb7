/*
 * Draws the ranking screen from the state in RankingUtility: the shown argument, the fetched rows
 * and the range of ranks to show. It sends no request itself but reports choices through the
 * OnClick callbacks, which must be set before OnAwake; after a later answer, UpdateView reads the
 * state again and redraws. RankingColumn draws both the rows of the list and the player's own row,
 * and RankingHeroineButton offers one heroine.
 */
namespace Nerith.UI;

public sealed class RankingView : UIView
{
    /// <summary>How many rows are visible above the player's own when the list opens.</summary>
    const int RowsAbove = 3;

    [Authored] readonly List<RankingTab> tabs = [];
    [Authored] readonly UISwitch typeSwitch = null!;
    [Authored] readonly ItemIcon eventBanner = null!;
    [Authored] readonly RankingHeroineButton heroineButton = null!;
    [Authored] readonly RankingColumn myRanking = null!;
    [Authored] readonly CellList list = null!;
    [Authored] readonly ToggleGroupEx ranges = null!;
    [Authored] readonly Toggle around = null!, top100 = null!;
    [Authored] readonly Scenode none = null!;
    [Authored] readonly Text noneText = null!;

    readonly List<RankingHeroineButton> heroineButtons = [];
    /// <summary>
    /// True while UpdateView sets the range toggle itself. Without it, that change could count as a
    /// click, fetch again and lead back to UpdateView.
    /// </summary>
    bool isUpdating;

    public Action<RankingTab>? OnClickTab { get; set; }
    public Action<MHeroine>? OnClickHeroine { get; set; }
    public Action<RankingOneData>? OnClickColumn { get; set; }
    public Action<RankingInfoType>? OnClickRange { get; set; }

    static RankingArgument Shown => RankingUtility.CurrentShowData ?? new();

    /// <summary>
    /// Fills the screen for the first time. This selects the tab, which fetches the rows around the player.
    /// </summary>
    public override void OnAwake()
    {
        eventBanner.SetItem(ItemIconType.EventEntrance, (int)eEventTypes.PvP);
        CreateHeroineButtons();
        ranges.OnChange += toggle =>
        {
            if (!isUpdating)
                OnClickRange?.Invoke(toggle == top100 ? RankingInfoType.Top100 : RankingInfoType.Around);
        };
        if (tabs.Find(static tab => tab.Type == Shown.RankingType) is { } tab)
        {
            noneText.Value = tab.DisableText;
            typeSwitch.SetMode(tab.SwitchMode);
            OnClickTab?.Invoke(tab);
        }
        // Shows the rows of the first answer without waiting for the fetch that the tab starts.
        UpdateView();
    }

    public void UpdateView()
    {
        // The answer may have changed the player's rank, on which the range around it depends, and
        // ApiGet set the range before the answer came. With no known rank it is 1 to 101; with
        // rank 120 it is 70 to 170.
        RankingUtility.SetRange();
        isUpdating = true;
        (Shown.RankingInfoType == RankingInfoType.Top100 ? top100 : around).IsOn = true;
        isUpdating = false;
        myRanking.Set(RankingUtility.MyRanking, null);
        UpdateColumnDatas([.. RankingUtility.RankingList.Where(RankingUtility.NarrowData)]);
    }

    void UpdateColumnDatas(IReadOnlyList<RankingOneData> rows)
    {
        none.ActiveSelf = rows.Count == 0;
        list.Show<RankingColumn>(rows.Count, (column, place) => column.Set(rows[place], OnClickColumn));
        // Without a match, the default value gives index 0, so the list starts at the top. With
        // the player's row at index 50 it scrolls to 47; at index 2, Max keeps it at 0.
        var own = rows.Index().FirstOrDefault(static row => row.Item.Ranking_ == RankingUtility.MyRanking?.Ranking_).Index;
        list.Content.ScrollTo(Math.Max(0, own - RowsAbove));
    }

    void CreateHeroineButtons()
    {
        foreach (var heroine in MasterData.GetMHeroineAll()
            .Where(static row => LocalUser.Instance.GetTUserHeroineInventoryAll().Any(owned => owned.HeroineId == row.Id)))
        {
            var button = heroineButton.Another();
            button.Set(heroine, isOn: heroine.Id == Shown.HeroineID, () => OnClickHeroine?.Invoke(heroine));
            heroineButtons.Add(button);
        }
    }
}

/// <summary>The texts and the look of the screen for a type of ranking.</summary>
[AuthoredRecord]
public sealed class RankingTab
{
    [Authored] public RankingType Type { get; }
    [Authored] public string DisableText { get; } = "";
    [Authored] public SwitchMode SwitchMode { get; } = SwitchMode.PatternA;
}

/// <summary>A row of the ranking. The player's own row is highlighted, and is also shown outside the list.</summary>
public sealed class RankingColumn : Component
{
    const string Unranked = "--";

    [Authored] readonly UISwitch? uiSwitch = null;
    [Authored] readonly HeroineIcon heroineIcon = null!;
    [Authored] readonly TextEx nameText = null!;
    [Authored] readonly Text rankText = null!, scoreText = null!;
    [Authored] readonly PodiumMedal? medal = null;

    Action? clicked;

    /// <param name="row">Null for the player's own row if the player is not ranked.</param>
    public void Set(RankingOneData? row, Action<RankingOneData>? onClick)
    {
        // A null row clears the action, so a column that is set again does not keep the click of
        // its last row.
        clicked = row is null ? null : () => onClick?.Invoke(row);
        var rank = row?.Ranking_ ?? 0;
        // For an unranked player both sides are 0, so the own row outside the list is still
        // highlighted.
        uiSwitch?.SetMode(rank == (RankingUtility.MyRanking?.Ranking_ ?? 0) ? SwitchMode.PatternA : SwitchMode.PatternB);
        var character = MasterData.GetMCharacter(row?.FavoriteCharaId ?? LocalUser.Instance.FavoriteCharacterId.CurrentValue);
        heroineIcon.SetHeroine(character?.HeroineId ?? 0);
        nameText.SetLiteral(row?.Name ?? LocalUser.Instance.UserName.CurrentValue);
        rankText.Value = row is null ? Unranked : $"{rank}";
        scoreText.Value = row is null ? Unranked : $"{row.Point:N0}";
        medal?.Show(rank);
    }

    void Click() => clicked?.Invoke();
}

public sealed class RankingHeroineButton : Component
{
    [Authored] readonly Toggle toggle = null!;
    [Authored] readonly HeroineIcon heroineIcon = null!;
    [Authored] readonly Text nameText = null!;

    /// <summary>
    /// Each call adds a subscription, so call it once per button. Only switching on calls the
    /// action; a button that goes off asks for nothing.
    /// </summary>
    public void Set(MHeroine heroine, bool isOn, Action chosen)
    {
        heroineIcon.SetHeroine(heroine);
        nameText.Value = heroine.PersonalName;
        toggle.IsOn = isOn;
        toggle.Changed.Where(static isOn => isOn).Subscribe(_ => chosen()).AddTo(this);
    }
}
