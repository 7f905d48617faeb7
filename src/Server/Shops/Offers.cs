namespace Nerith.Server;

/// <summary>
/// Goods with a condition are offered to each player once, for a time that begins when the condition is met.
/// </summary>
static class Offers
{
    [State("offers")]
    sealed class Opened
    {
        /// <summary>When each offer ends, in Unix seconds, by the id of its condition.</summary>
        public Dictionary<int, long> Ends { get; init; } = [];
    }

    /// <summary>
    /// When the player's offer for a condition ends, in Unix seconds; 0 while the condition is not met.
    /// </summary>
    public static long EndOfOffer(this Player player, int conditionId) =>
        player.State<Opened>().Ends.GetValueOrDefault(conditionId);

    [Listener]
    static void Welcome(Player player, CameHome news) => Open(player,
        static row =>
            (eShopConditionType)row.ConditionType is eShopConditionType.StartGame or eShopConditionType.CampaignOffer);

    /// <summary>
    /// Opens the offers for a cleared quest or a level. They are listed in the player's record, so that the game tells
    /// of them on the way back from the quest.
    /// </summary>
    [Listener]
    static void Congratulate(Player player, QuestCleared news)
    {
        var ends = Open(player, row => (eShopConditionType)row.ConditionType switch
        {
            eShopConditionType.ClearQuest =>
                news.Quest.Category == BattleCategory.MainQuest && news.Quest.Id == row.ConditionValue,
            eShopConditionType.PlayerLevel => player.User.Level >= row.ConditionValue,
            _ => false
        });
        var running = player.User.OfferLimitAtList.Where(player.Realm.IsRunningUntil).Concat(ends).ToList();
        player.User.OfferLimitAtList.Clear();
        player.User.OfferLimitAtList.Add(running);
    }

    /// <returns>The ends of the offers that have opened now, in Unix seconds.</returns>
    static List<long> Open(Player player, Func<MShopCondition, bool> isMet)
    {
        var ends = player.State<Opened>().Ends;
        List<long> opened = [];
        foreach (var row in player.Realm.Master.Rows<MShopCondition>().Where(row => !ends.ContainsKey(row.Id) && isMet(row)))
        {
            var end = player.Realm.Now + row.AvailableSec;
            ends[row.Id] = end;
            opened.Add(end);
        }
        return opened;
    }
}
