/*
 * Builds the flat list of names and values that describes one event to the analytics service. The
 * constructor fills in nine general fields, and chained calls then add the event's own, which
 * PyrelleUtilities does in the functions it hands to Post. Every field passes through Add, which
 * keeps 25 at most, so an event has 16 places for itself and the order of calls decides which
 * fields get them. Rows of data become one text per column in Lists, with the same position in
 * each column meant for the same row.
 */
using Nerith.Api.DataReward;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// The parameters of one event for the analytics service. What is called "before" is read from the player's state, so
/// an event is made before its answer is merged.
/// </summary>
sealed class AnalyticsEvent
{
    /// <summary>The service takes no more; later ones are dropped.</summary>
    const int MostParameters = 25;

    /// <summary>
    /// Names are not checked for duplicates: two blocks that both write card_ids, such as DeckInfo
    /// and CardInventoryInfo, would leave two entries with that name in one event.
    /// </summary>
    readonly List<KeyValuePair<string, object>> parameters = [];

    public AnalyticsEvent() => SetFoundation();

    /// <summary>
    /// Hands out the list itself, read-only by its type, so fields added later also show in a
    /// reference taken earlier.
    /// </summary>
    public IReadOnlyList<KeyValuePair<string, object>> Parameters => parameters;

    static LocalUser User => LocalUser.Instance;

    public AnalyticsEvent SetFormat(string name, string text) => Add(name, text);

    /// <summary>
    /// This and the text overload are the only callers of Add, so a value is either a string or a
    /// boxed long; an int is widened on the way. A bool has no overload, which is why PvPStart
    /// sends 1 or 0.
    /// </summary>
    public AnalyticsEvent SetFormat(string name, long number) => Add(name, number);

    /// <summary>One list with commas for each column; nothing when there are no rows.</summary>
    public AnalyticsEvent Columns<T>(IReadOnlyCollection<T> rows,
        params (string Name, Func<T, object> Value)[] columns) =>
        rows.Count == 0 ? this : Lists(rows, columns);

    /// <summary>
    /// Adds a field for each column, with the values of all rows separated by commas. Without rows, the fields are
    /// empty.
    /// </summary>
    public AnalyticsEvent Lists<T>(IEnumerable<T> rows, params (string Name, Func<T, object> Value)[] columns)
    {
        // The rows are walked once for each column, so the sequence must give the same result when
        // it is enumerated again. Rows (7, 1) and (8, 3) give "7,8" and "1,3". TrimEnd also
        // removes empty values at the end: "5:6,," becomes "5:6", so a column can hold fewer
        // entries than there are rows.
        foreach (var (name, value) in columns)
            SetFormat(name, string.Join(',', rows.Select(value)).TrimEnd(','));
        return this;
    }

    /// <summary>
    /// Takes the amounts from the record passed in and not from LocalUser, so with the UserData of
    /// an answer they are those after the action. A null record adds nothing and the chain goes on.
    /// </summary>
    public AnalyticsEvent UserInfo(UserData? user) => user is null ? this
        : SetFormat("money", user.Money).SetFormat("level", user.Level)
            .SetFormat("free_crystal", user.FreeCrystal).SetFormat("paid_crystal", user.PaidCrystal);

    public AnalyticsEvent RewardInfo(IReadOnlyCollection<Reward> rewards) => Columns(rewards,
        ("reward_types", reward => reward.RewardType), ("reward_ids", reward => reward.RewardId),
        ("reward_quantity", reward => reward.Quantity));

    /// <summary>
    /// Without a friend the follow code is left out too. With one, the block takes six places even
    /// if CardList is empty, because Lists still writes its three fields.
    /// </summary>
    public AnalyticsEvent FriendInfo(string followCode, BattleCharacter? friend) => friend is null ? this
        : SetFormat("friend_code", followCode).SetFormat("friend_character_id", friend.CharacterId)
            .SetFormat("friend_character_level", friend.Level)
            .Lists(friend.CardList,
                ("friend_card_ids", card => card.CardId),
                ("friend_card_lvs", card => card.CardLevel),
                ("friend_card_passive_lvs", card => card.CardPassiveLevel));

    /// <summary>
    /// Flattens the lists of all decks and keeps the rows with this DeckNo, one entry per row.
    /// Colons separate the parts inside an entry: sub characters 4, 5 and 6 read "4:5:6". A number
    /// that matches no row still yields five fields with empty text. A card or weapon that
    /// LocalUser does not have gives 0 in card_levels or weapon_ids.
    /// </summary>
    public AnalyticsEvent DeckInfo(int deckNo) =>
        Lists(User.GetBattleCharacterList().SelectMany(deck => deck).Where(row => row.DeckNo == deckNo),
            ("character_ids", row => row.CharacterId),
            ("sub_character_ids", row => $"{row.SubCharacterId1}:{row.SubCharacterId2}:{row.SubCharacterId3}"),
            ("card_ids", row => EachCard(row, id => id)),
            ("card_levels", row => EachCard(row, id => User.GetTUserCardInventoryByCardId(id)?.Exp ?? 0)),
            ("weapon_ids", row => User.GetTUserWeaponInventory(row.MainUserWeaponInventoryId)?.WeaponId ?? 0));

    /// <summary>
    /// Seven fields have one entry per unit, with its cards joined by colons. The three weapon
    /// fields run through the weapons of all units in one sequence, so their positions do not match
    /// those of rival_character_ids. Together they ask for ten places, and a null deck for none.
    /// </summary>
    public AnalyticsEvent RivalDeckInfo(Api.DataUserRank.RivalDeck? deck) => deck is null ? this
        : Lists(deck.RivalBattleCharacterList,
                ("rival_character_ids", unit => unit.CharacterId),
                ("rival_character_rare", unit => unit.Rare),
                ("rival_character_levels", unit => unit.Level),
                ("rival_character_skill_level", unit => unit.SkillLevel),
                ("rival_card_ids", unit => string.Join(':', unit.CardList.Select(card => card.CardId))),
                ("rival_card_levels", unit => string.Join(':', unit.CardList.Select(card => card.CardLevel))),
                ("rival_card_passive_levels",
                    unit => string.Join(':', unit.CardList.Select(card => card.CardPassiveLevel))))
            .Lists(deck.RivalBattleCharacterList.SelectMany(unit => unit.WeaponList),
                ("rival_weapon_ids", weapon => weapon.WeaponId),
                ("rival_weapon_levels", weapon => weapon.Level),
                ("rival_weapon_option", weapon => Options(
                    (weapon.WeaponOptionLotId1, weapon.WeaponOptionRank1),
                    (weapon.WeaponOptionLotId2, weapon.WeaponOptionRank2),
                    (weapon.WeaponOptionLotId3, weapon.WeaponOptionRank3))));

    /// <summary>
    /// The old values are looked up while the text is built, so a later merge does not alter an
    /// event already made. A card the player did not have counts from 0: a new one with 120 Exp
    /// shows 0 before and 120 after.
    /// </summary>
    public AnalyticsEvent CardInventoryInfo(IReadOnlyCollection<TUserCardInventory> cards) => Columns(cards,
        ("card_ids", card => card.CardId),
        ("before_card_exps", card => User.GetTUserCardInventoryByCardId(card.CardId)?.Exp ?? 0),
        ("after_card_exps", card => card.Exp),
        ("before_card_skill_exps", card => User.GetTUserCardInventoryByCardId(card.CardId)?.SkillExp ?? 0),
        ("after_card_skill_exps", card => card.SkillExp));

    public AnalyticsEvent CharacterInventoryInfo(IReadOnlyCollection<TUserCharacterInventory> characters) =>
        Columns(characters, ("character_ids", unit => unit.CharacterId),
        ("before_character_exp", unit => User.GetTUserCharacterInventoryByCharaId(unit.CharacterId)?.Exp ?? 0),
        ("after_character_exp", unit => unit.Exp),
        ("before_character_fragment", unit => User.GetTUserCharacterInventoryByCharaId(unit.CharacterId)?.Fragment ?? 0),
        ("after_character_fragment", unit => unit.Fragment));

    public AnalyticsEvent HeroineInventoryInfo(IReadOnlyCollection<TUserHeroineInventory> heroines) => Columns(heroines,
        ("heroine_ids", heroine => heroine.HeroineId), ("heroine_levels", heroine => heroine.Level));

    /// <summary>
    /// The quantity after is the new total and not the gain: 3 before and 10 after mean 7 more.
    /// </summary>
    public AnalyticsEvent ItemInventoryInfo(IReadOnlyCollection<TUserItemInventory> items) => Columns(items,
        ("item_ids", item => item.ItemId),
        ("before_item_quantities", item => User.GetTUserItemMaterialQuantity(item.ItemId)),
        ("after_item_quantities", item => item.Quantity));

    public AnalyticsEvent ScenarioInventoryInfo(IReadOnlyCollection<TUserScenarioInventory> scenarios) =>
        Columns(scenarios, ("types", scenario => scenario.Type), ("type_ids", scenario => scenario.MasterId),
        ("scenario_ids", scenario => scenario.ScenarioId));

    /// <summary>
    /// Options puts commas between its three pairs, the same sign that separates weapons. Two
    /// weapons therefore give six pairs in weapon_option, of which the first three belong to the
    /// first weapon.
    /// </summary>
    public AnalyticsEvent WeaponInventoryInfo(IReadOnlyCollection<TUserWeaponInventory> weapons) => Columns(weapons,
        ("weapon_ids", weapon => weapon.WeaponId),
        ("weapon_exp", weapon => weapon.Level),
        ("weapon_lock", weapon => weapon.IsLock),
        ("weapon_option", weapon => Options(
            (weapon.WeaponOptionLotId1, weapon.WeaponOptionRank1),
            (weapon.WeaponOptionLotId2, weapon.WeaponOptionRank2),
            (weapon.WeaponOptionLotId3, weapon.WeaponOptionRank3))));

    public AnalyticsEvent GachaTicketInventoryInfo(IReadOnlyCollection<TUserGachaTicketInventory> tickets) =>
        Columns(tickets, ("gacha_ticket_id", ticket => ticket.Id), ("gacha_ticket_quantity", ticket => ticket.Quantity),
        ("gacha_ticket_ticketid", ticket => ticket.GachaTicketId));

    /// <summary>
    /// Uses Lists and not Columns, so both character fields are present, with empty text, when
    /// CharacterList is empty.
    /// </summary>
    public AnalyticsEvent TrainingInfo(Api.Training.Training training) =>
        SetFormat("charge_limit_at", training.ChargeLimitAt).SetFormat("frame_release_cnt", training.FrameReleaseCnt)
            .Lists(training.CharacterList,
                ("training_character_ids", pupil => pupil.CharacterId),
                ("training_character_seconds", pupil => pupil.PlayingSecond));

    /// <summary>What a battle has changed of the player's things.</summary>
    public AnalyticsEvent Spoils(
        IReadOnlyCollection<TUserCardInventory> cards, IReadOnlyCollection<TUserCharacterInventory> characters,
        IReadOnlyCollection<TUserHeroineInventory> heroines, IReadOnlyCollection<TUserItemInventory> items) =>
        CardInventoryInfo(cards).CharacterInventoryInfo(characters).HeroineInventoryInfo(heroines)
            .ItemInventoryInfo(items);

    /// <summary>
    /// The prefix "consume_" gives consume_item_ids and consume_item_quantities. An empty prefix
    /// gives item_ids, a name that ItemInventoryInfo writes too, so it suits events without that
    /// block.
    /// </summary>
    public AnalyticsEvent Used(string prefix, IEnumerable<(int Id, int Count)> items) =>
        Lists(items, ($"{prefix}item_ids", item => item.Id), ($"{prefix}item_quantities", item => item.Count));

    /// <summary>
    /// Runs before any other field is added, so these nine have their places for certain. The
    /// preferences are read again for each event, so a changed account shows in the next one.
    /// </summary>
    void SetFoundation()
    {
        // The key of the setting is the field name with a prefix: app_id comes from
        // analytics_app_id. An absent setting is sent as empty text, which keeps the field in the
        // event.
        foreach (var number in (string[])["app_id", "merge_id", "game_id"])
            SetFormat(number, Deployment.Current.Setting($"analytics_{number}") ?? "");
        SetFormat("account_id", Instance.GetString(ePlayerPrefsType.UserCode));
        SetFormat("application_user_id", Instance.GetString(ePlayerPrefsType.PaxoraUserId));
        SetFormat("pf", "GooglePlay").SetFormat("device", "native").SetFormat("device2", "sp")
            .SetFormat("domain", "general");
    }

    AnalyticsEvent Add(string name, object value)
    {
        // A full event drops the field without a sign and still returns itself, so the chain runs
        // on. Fields that matter most must therefore be added early.
        if (parameters.Count < MostParameters)
            parameters.Add(new(name, value));
        return this;
    }

    /// <summary>
    /// Puts a colon after each of the five values, the last included: ids 1 to 5 become
    /// "1:2:3:4:5:". Lists trims only commas, so the closing colon stays. No id is skipped, so the
    /// position tells the slot.
    /// </summary>
    static string EachCard(Deck row, Func<int, int> value) =>
        string.Concat(((int[])[row.CardId1, row.CardId2, row.CardId3, row.CardId4, row.CardId5])
            .Select(id => $"{value(id)}:"));

    /// <summary>
    /// Lots and ranks (12, 3), (15, 1) and (0, 0) become "12:3,15:1,0:0". Pairs of zeros are kept,
    /// so the number of pairs per weapon stays the same.
    /// </summary>
    static string Options(params (int Lot, int Rank)[] options) =>
        string.Join(',', options.Select(option => $"{option.Lot}:{option.Rank}"));
}
