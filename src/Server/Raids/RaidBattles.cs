/*
 * Lets players find raid bosses, join raids and report damage to them. Encounter and Start pass
 * their checks and the stamina payment to Begin as a callback that ends in Prepare, which builds
 * the open battle and takes the seat. The open battle carries the raid's id as its quest id, and
 * End and LeaveEndedRaid find the shared Raid by it. Damage goes to the raid, while the open
 * battle belongs to one player.
 */
using Nerith.Api.Raid;
using Nerith.Battle;

namespace Nerith.Server;

/// <summary>
/// Battles against the bosses of raids. Every player fights in a separate battle, and reports the damage after each of
/// its turns, so that a battle which is lost still helps.
/// </summary>
static class RaidBattles
{
    /// <summary>
    /// Starts a raid by finding its boss. The player can find no other until it is defeated and paid for, or its time
    /// is up.
    /// </summary>
    [Operation("api/raid/encounter")]
    static ResponseEncounter Encounter(Player player, RequestEncounter request)
    {
        var realm = player.Realm;
        // The quest id is 0 because the raid does not exist yet. FindBoss creates it inside the
        // callback, and the battle that Prepare returns carries its real id, which the answer
        // below uses.
        var battle = player.Begin(BattleCategory.Raid, questId: 0, isRetry: false, () =>
        {
            var held = RunningEvent(player);
            var row = realm.Master.Rows<MRaidBattle>()
                .FirstOrDefault(row => row.EventId == held && row.Difficulty == request.Difficulty)
                ?? throw new GameError(Battles.Refused, "このバトルには挑戦できません");
            if (row.Difficulty > player.State<Raids.RaidLog>().MaxDifficulty)
                throw new GameError(Battles.Refused, "この難易度はまだ解放されていません");
            // A raid whose time is up is neither running nor owed, so it does not block a new one.
            // A defeated raid blocks until its finder is paid.
            if (player.OwnRaid() is { } own && (own.IsRunning(realm.Now) || own.IsOwed(player.User.FollowCode, realm.Now)))
                throw new GameError(Battles.Refused, Refusals.BattleUnderWay);
            // Paid before FindBoss, so a player with too little stamina is refused before a raid
            // is created.
            player.SpendStamina(row.NeedStamina);
            return Prepare(player, player.FindBoss(row), request.DeckNo);
        });
        return new()
        {
            UserData = player.User, WaveList = { battle.Waves }, BattleDeck = battle.Deck, BattleSeed = battle.Seed,
            RaidDataList = { player.Sees(realm.FindRaid(battle.QuestId)!) }
        };
    }

    /// <summary>Starts a battle against a boss that has been found before.</summary>
    [Operation("api/raid/start_battle")]
    static ResponseStartBattle Start(Player player, RequestStartBattle request)
    {
        var realm = player.Realm;
        var raid = realm.FindRaid(request.UserRaidBattleId) ?? throw new GameError(Battles.Refused, "バトルが見つかりません");
        if (!raid.IsRunning(realm.Now))
            throw new GameError(Battles.Refused, Refusals.BattleOver);
        var battle = player.Begin(BattleCategory.Raid, raid.Id, request.RetryFlag, () =>
        {
            // Called for its refusal alone; the event's id is not needed here.
            RunningEvent(player);
            // Whoever already has a seat may come back without a call, even when the seats are
            // full.
            if (raid.Of(player.User.FollowCode) is null && !player.IsCalledTo(raid))
                throw new GameError(Battles.Refused, "このバトルには参加できません");
            // A seat without damage does not count as taking part, except for the discoverer, and
            // the price depends on it.
            var hasTakenPart = raid.HasTakenPart(player.User.FollowCode);
            player.SpendStamina(realm.Master.Row<MRaidBattle>(raid.BattleId).StaminaFor(hasTakenPart));
            return Prepare(player, raid, request.DeckNo);
        });
        return new()
        {
            UserData = player.User, WaveList = { battle.Waves }, BattleDeck = battle.Deck, BattleSeed = battle.Seed,
            RaidDataList = { player.Sees(raid) }
        };
    }

    /// <summary>
    /// Reports damage, also in the midst of a battle. Only damage needs a signature: a battle that cannot go on is
    /// closed without one, and may have been closed before.
    /// </summary>
    [Operation("api/raid/end_battle")]
    static ResponseEndBattle End(Visitor visitor, RequestEndBattle request)
    {
        var player = visitor.Player;
        var end = (BattleEndType)request.EndType;
        if (end is not (BattleEndType.Continue or BattleEndType.Win or BattleEndType.Lose))
            throw new GameError(ErrorCode.UndefinedQuestTerminationTypeWasSpecified, "バトルの終了方法が正しくありません");
        if (request.Damage < 0)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "ダメージが正しくありません");
        var battle = player.OpenBattle is { Category: BattleCategory.Raid } open ? open : null;
        // Without an open raid battle, only a defeat with 0 damage is let through. Any report with
        // damage therefore has a battle from here on, which the signature check below relies on.
        if (battle is null && (end != BattleEndType.Lose || request.Damage > 0))
            throw new GameError(ErrorCode.BattleDataNotFound, "進行中のバトルがありません");
        if (request.Damage > 0 && !visitor.HasSignedEnd(battle!, request.Damage))
            throw new GameError(ErrorCode.InvalidBattleEnd, "バトルの結果を確認できません");

        var raid = battle is null ? null : player.Realm.FindRaid(battle.QuestId);
        // The player has a seat because Prepare joined the raid before the battle opened. Strike
        // ignores the damage if the raid is over by now.
        raid?.Strike(raid.Of(player.User.FollowCode)!, request.Damage, player.Realm.Now);
        // The end type decides only whether the player's battle closes. A reported win does not
        // defeat the boss; the damage added up in the raid does.
        if (end != BattleEndType.Continue)
            player.CloseBattle(BattleCategory.Raid);
        var answer = player.Answer<ResponseEndBattle>();
        answer.EventList.Add(player.Realm.EventIds);
        if (raid is not null)
            answer.RaidDataList.Add(player.Sees(raid));
        return answer;
    }

    /// <summary>
    /// Creates the raid and notes it as the finder's latest, where RaidCallsTo looks for friends'
    /// raids. It does not seat the finder: callers do that through Join, in Prepare or in
    /// LetResidentsSeek. HP and seats are copied from the tables, the HP from the first enemy
    /// listed.
    /// </summary>
    public static Raid FindBoss(this Player player, MRaidBattle row)
    {
        var realm = player.Realm;
        var finder = player.User.FollowCode;
        realm.ForgetOldRaids();
        var id = ++realm.Board().LastId;
        realm.LatestFind(finder).Id = id;
        return realm.States.Add($"{id}", new Raid
        {
            Id = id, BattleId = row.Id, Discoverer = finder, FoundAt = realm.Now, Seats = row.MaxParticipantsNum,
            Hp = realm.Master.Row<MRaidBattleEnemy>(row.RaidBattleEnemyIdsArray[0]).Hp
        });
    }

    /// <summary>Closes the open battle if its raid has ended in the player's absence.</summary>
    public static void LeaveEndedRaid(this Player player)
    {
        // A raid that can no longer be found counts as ended too: the comparison with true also
        // covers null.
        if (player.OpenBattle is { Category: BattleCategory.Raid } battle
            && player.Realm.FindRaid(battle.QuestId)?.IsRunning(player.Realm.Now) != true)
            player.CloseBattle(BattleCategory.Raid);
    }

    static OpenBattle Prepare(Player player, Raid raid, int deckNo)
    {
        var master = player.Realm.Master;
        var code = player.User.FollowCode;
        var row = master.Row<MRaidBattle>(raid.BattleId);
        var battle = new OpenBattle(BattleCategory.Raid, raid.Id)
        {
            OtherPlayer = raid.Discoverer, Waves = master.WavesOf(row),
            EventBonus = player.Party(deckNo).Sum(member => master.BonusOf(member, row.EventId))
        }.WithParty(player, deckNo);
        // Join gives a returning player the old seat with its damage, so null means that a
        // newcomer found no seat.
        var fighter = raid.Join(code) ?? throw new GameError(Battles.Refused, "参加人数が上限に達しています");
        // Keeps the best bonus across battles: parties with 20, 35 and then 10 percent leave 35.
        fighter.EventBonus = Math.Max(fighter.EventBonus, battle.EventBonus);
        var joined = player.State<Raids.RaidLog>().Joined;
        // Later battles in the same raid find its id here, so relief is counted once for each
        // raid, and not for the player's own.
        if (!joined.Contains(raid.Id))
        {
            joined.Add(raid.Id);
            player.User.RaidRelief += code == raid.Discoverer ? 0 : 1;
        }
        return battle;
    }

    /// <summary>
    /// Needs both a running event and the cleared quest that unlocks this part of the game; if
    /// either is missing, the same refusal is thrown.
    /// </summary>
    static int RunningEvent(Player player) =>
        player.Realm.Running(eEventTypes.Tarsk) is { } held
        && player.HasUnlocked(TutorialDefine.eTutorialIds.RANKMATCH_PREPARATION_32)
            ? held.Id
            : throw new GameError(Battles.Refused, "現在このイベントには挑戦できません");
}
