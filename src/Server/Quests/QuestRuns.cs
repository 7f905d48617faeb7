using Nerith.Api;
using Nerith.Api.DataUserBattle;
using Nerith.Battle;

namespace Nerith.Server;

/// <summary>Starts, ends and skips quests, for story, dungeons and tower alike.</summary>
static class QuestRuns
{
    /// <summary>
    /// Checks the player's rights, takes the stamina and opens the battle. The party's power in the request is ignored.
    /// </summary>
    public static OpenBattle Start(this Player player, Quest quest, int deckNo, string helper, int retryFlag) =>
        player.Begin(quest.Category, quest.Id, isRetry: retryFlag == 1, () =>
        {
            Admit(player, quest);
            player.Enter(quest);
            return quest.IsStory
                ? new OpenBattle(quest.Category, quest.Id) { IsCasual = true }
                : Prepare(player, quest, deckNo, helper == Battles.Nobody ? "" : helper);
        });

    /// <summary>Starts a quest, and makes the answer from which the game builds the battle.</summary>
    public static T Start<T>(this Player player, Quest quest, int deckNo, string helper, int retryFlag)
        where T : IStartAnswer, new()
    {
        var battle = player.Start(quest, deckNo, helper, retryFlag);
        return new()
        {
            UserData = player.User, WaveList = { battle.Waves }, BattleDeck = battle.Deck,
            FriendData = battle.Helper, BattleSeed = battle.Seed
        };
    }

    /// <summary>The same quest. The call fails unless the battle that the request names is the quest's own.</summary>
    public static Quest WithBattle(this Quest quest, int battleId) => battleId == (quest.Battle?.Id ?? 0) ? quest
        : throw new GameError(ErrorCode.BattleDataNotFound, Refusals.NoBattleData);

    /// <summary>Closes the open battle, and hands out its rewards if it was won.</summary>
    public static Loot Finish(this Visitor visitor, BattleCategory category, int endType, MissionResult? missions = null)
    {
        var loot = new Loot(visitor.Player);
        if (visitor.End(category, endType, missions) is { } battle && endType == (int)BattleEndType.Win)
            loot.Collect(Quest.Of(visitor.Realm.Master, category, battle.QuestId), battle, missions);
        return loot;
    }

    /// <summary>
    /// Wins a quest a number of times without a battle. Each run costs a ticket beside its stamina and its try.
    /// </summary>
    public static Loot Skip(this Player player, Quest quest, int deckNo, int runs)
    {
        if (runs is < 1 or > GameDefine.MAX_SKIP_LIMIT_NUM)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "スキップ回数が正しくありません");
        // The open battle may still need the try.
        if (player.OpenBattle is { IsCasual: false })
            throw new GameError(ErrorCode.QuestAlreadyStarted, "進行中のバトルがあります");
        if (!player.HasUnlocked(TutorialDefine.eTutorialIds.COMMUNICATION_13))
            throw new GameError(Battles.Refused, "スキップはまだ解放されていません");
        var hasAllStars = quest.MissionsFor(player)?.MissionList.All(static mission => mission.IsCleared == 1) == true;
        if (!player.HasCleared(quest) || !hasAllStars)
            throw new GameError(Battles.Refused, "ミッションをコンプリートしているクエストのみスキップ可能です");
        // The player must have the stamina of all runs at the start. What a new level refills on the way does not
        // count.
        player.RequireStamina(runs * quest.Stamina);
        player.Take(eRewardTypes.Item, GameDefine.SKIP_TICKET_ITEM_ID, runs);
        var loot = new Loot(player) { SumsUp = true };
        for (var run = 0; run < runs; run++)
        {
            Admit(player, quest);
            loot.Collect(quest, Prepare(player, quest, deckNo, helper: ""), met: null);
        }
        return loot;
    }

    static void Admit(Player player, Quest quest)
    {
        if (Quest.StepOf(quest.Category) is { } step && !player.HasUnlocked(step) || !quest.IsOpenTo(player))
            throw new GameError(Battles.Refused, "このクエストには現在挑戦できません");
        if (!quest.HasTryLeft(player))
            throw new GameError(Battles.Refused, "本日の挑戦回数が残っていません");
        player.SpendStamina(quest.Stamina);
    }

    static OpenBattle Prepare(Player player, Quest quest, int deckNo, string helper)
    {
        var realm = player.Realm;
        var waves = quest.Waves();
        var borrowed = helper == "" ? null : player.Borrow(helper);
        var campaigns = realm.Events.Where(row => row.Type == (int)quest.DropCampaign).Select(static row => row.Value);
        var battle = new OpenBattle(quest.Category, quest.Id)
        {
            Waves = waves,
            Drops = quest.Battle is { } row ? Drops.Draw(realm, row, waves, percent: campaigns.Append(100).Max()) : [],
            OtherPlayer = helper,
            EventBonus = quest.EventId == 0 ? 0 : player.Party(deckNo).Sum(member => realm.Master.BonusOf(member, quest.EventId))
                // A borrowed character counts like the player's own, as the party's screen says.
                + Rules.EventBonus.Of(realm.Master.Find<MCharacter>(borrowed?.CharacterId ?? 0), quest.EventId)
        }.WithParty(player, deckNo);
        return battle with { Helper = borrowed?.Helping(battle.Deck!) };
    }
}
