namespace Nerith.UI;

/// <summary>The cards and characters that raise an event's rewards, from the highest bonus down.</summary>
public sealed class BonusCardPresenter : UIPresenter<BonusCardPresenter.Context>
{
    /// <param name="IsShowFormed">Marks the cards and characters of the current deck.</param>
    public sealed record Context(int SelectedEventId, bool IsShowFormed);

    [Authored] readonly BonusCardView view = null!;

    /// <summary>Cards come before characters, each in the order of their table.</summary>
    public static IEnumerable<IGrouping<int, BonusUnit>> CreateBonusList(Context context)
    {
        var user = LocalUser.Instance;
        var deck = context.IsShowFormed ? user.GetDeckCharactersByNumber(ChosenParty.DeckNo).ToList() : [];
        var cards = MasterData.GetMCardAll().Select(row => new BonusUnit(ItemIconType.Card, row.Id, row.GachaId)
        {
            Rate = CharaMenuUtility.GetCardSpecialRate(row, context.SelectedEventId),
            IsOwned = user.GetTUserCardInventoryByCardId(row.Id) is not null,
            IsFormed = deck.Exists(unit => unit.CardId1 == row.Id || unit.CardId2 == row.Id)
        });
        var characters = MasterData.GetMCharacterAll().Select(row => new BonusUnit(ItemIconType.Character, row.Id, row.GachaId)
        {
            Rate = CharaMenuUtility.GetCharacterSpecialRate(row, context.SelectedEventId),
            IsOwned = user.GetTUserCharacterInventoryPossessAll().Any(owned => owned.CharacterId == row.Id),
            IsFormed = deck.Exists(unit => unit.CharacterId == row.Id)
        });
        return cards.Concat(characters).Where(static unit => unit.Rate >= 1)
            .GroupBy(static unit => unit.Rate).OrderByDescending(static units => units.Key);
    }

    protected override void OnAwake(Context data) => view.CreateList(CreateBonusList(data));
}

/// <summary>A card or character that brings more of an event's points.</summary>
/// <param name="GachaId">The gacha that holds the card or character; below 1 if the event itself gives it.</param>
public sealed record BonusUnit(ItemIconType Type, int Id, int GachaId)
{
    /// <summary>In percent.</summary>
    public int Rate { get; init; }

    public bool IsOwned { get; init; }
    public bool IsFormed { get; init; }
}

/// <summary>Lists who brings more points in an event, by the size of the bonus.</summary>
public sealed class BonusCardView : UIView
{
    [Authored] readonly BonusListObject defaultBonusListObject = null!;
    [Authored] readonly Scenode empty = null!;

    public void CreateList(IEnumerable<IGrouping<int, BonusUnit>> groups)
    {
        foreach (var units in groups)
        {
            defaultBonusListObject.Another().Set(units.Key, units);
            empty.ActiveSelf = false;
        }
    }
}
