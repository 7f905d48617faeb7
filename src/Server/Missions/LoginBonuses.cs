using Nerith.Api.Myhome;

namespace Nerith.Server;

/// <summary>
/// Login bonuses: the day's first homecoming brings a stamp on every running card. Days without a visit cost nothing.
/// </summary>
static class LoginBonuses
{
    /// <summary>
    /// The card that begins again when it is full. The others have the number of their event, and are filled once a
    /// round.
    /// </summary>
    const int RegularCard = 1;

    const int RegularType = 1, EventType = 2;

    [Listener]
    static void Welcome(Player player, CameHome news)
    {
        var cards = player.State<StampCards>();
        // During the first lessons the home would not show it.
        if (!player.Realm.IsNewDay(cards.Day) || !player.HasPassed(TutorialDefine.eTutorialIds.HOME_7))
            return;
        cards.Day = player.Realm.Today;
        player.TurnRounds();
        // The game shows the last one first.
        foreach (var card in player.Realm.EventIds.Where(static id => id != RegularCard).Append(RegularCard))
        {
            var days = player.Realm.Master.Rows<MLoginBonus>()
                .Where(row => row.LoginBonusTermGroupNo == card).OrderBy(static row => row.Days).ToList();
            var stamps = cards.Stamps.GetValueOrDefault(card);
            if (card == RegularCard && stamps >= days.Count)
                stamps = 0;
            if (days.ElementAtOrDefault(stamps) is not { } today)
                continue;
            cards.Stamps[card] = stamps + 1;
            player.Hand(today);
            news.Answer.LoginBonusList.Add(Card(days, today, eventId: card == RegularCard ? 0 : card));
        }
    }

    [Listener]
    static void End(Player player, EventRoundEnded news)
    {
        if (news.EventId != RegularCard)
            player.State<StampCards>().Stamps.Remove(news.EventId);
    }

    static void Hand(this Player player, MLoginBonus day)
    {
        var kind = (eRewardTypes)day.ItemType;
        if (GameDefine.IsLoginBonusMailed(kind))
            player.SendPresent(kind, day.ItemId, day.ItemQuantity, ePresentReasonType.LoginBonus);
        else
            player.Give(kind, day.ItemId, day.ItemQuantity);
    }

    static LoginBonus Card(List<MLoginBonus> days, MLoginBonus today, int eventId)
    {
        var list = days.ConvertAll(day => new Bonus
        {
            Days = day.Days, ItemType = day.ItemType, ItemId = day.ItemId, ItemQuantity = day.ItemQuantity,
            IsReceipt = day.Days <= today.Days ? 1 : 0
        });
        return new()
        {
            Type = eventId == 0 ? RegularType : EventType, EventId = eventId, Days = today.Days,
            BonusList = { list }, LastBonus = list[^1]
        };
    }
}

[State("login bonuses")]
sealed class StampCards
{
    /// <summary>The day of the last stamps.</summary>
    public int Day { get; set; }

    /// <summary>How many stamps each card has.</summary>
    public Dictionary<int, int> Stamps { get; set; } = [];
}
