using Nerith.Api.Myhome;

namespace Nerith.Server;

/// <summary>
/// Login bonuses: the day's first homecoming brings a stamp on the regular card and on that of an event. Days without a
/// visit cost nothing.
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
        // During the first tutorials the home would not show it.
        if (!player.Realm.IsNewDay(cards.Day) || cards.HasCounted(player.Realm.Today)
            || !player.HasPassed(TutorialDefine.eTutorialIds.HOME_7))
            return;
        cards.Count(player.Realm.Today);
        player.TurnRounds();
        // The cards of several events are filled one after the other, so that no day begins with a row of them. The game
        // shows the last one first.
        var running = player.OpenEvents.FirstOrDefault(id => id != RegularCard && cards.StampsOn(id) < player.DaysOf(id).Count);
        if (running != 0)
            Stamp(running, eventId: running);
        if (cards.StampsOn(RegularCard) >= player.DaysOf(RegularCard).Count)
            cards.Stamps[RegularCard] = 0;
        Stamp(RegularCard, eventId: 0);

        void Stamp(int card, int eventId)
        {
            var days = player.DaysOf(card);
            if (days.ElementAtOrDefault(cards.StampsOn(card)) is not { } today)
                return;
            cards.Stamps[card] = cards.StampsOn(card) + 1;
            player.Hand(today);
            news.Answer.LoginBonusList.Add(Card(days, today, eventId));
        }
    }

    static List<MLoginBonus> DaysOf(this Player player, int card) =>
        [.. player.Realm.Master.Rows<MLoginBonus>().Where(row => row.LoginBonusTermGroupNo == card).OrderBy(static row => row.Days)];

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
    const int MostDays = 100;

    /// <summary>The day of the last stamps.</summary>
    public int Day { get; set; }

    /// <summary>
    /// The latest days that brought stamps, in the order in which they came. A clock that was set ahead and back leads to
    /// days that have had theirs.
    /// </summary>
    public List<int> Days { get; set; } = [];

    /// <summary>How many stamps each card has.</summary>
    public Dictionary<int, int> Stamps { get; set; } = [];

    public bool HasCounted(int day) => Days.Contains(day);

    public void Count(int day)
    {
        Day = day;
        Days.Add(day);
        if (Days.Count > MostDays)
            Days.RemoveAt(0);
    }

    public int StampsOn(int card) => Stamps.GetValueOrDefault(card);
}
