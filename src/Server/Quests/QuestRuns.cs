using Nerith.Api.DataUserBattle;
using Nerith.Battle;

namespace Nerith.Server;

/// <summary>The way into a quest and out of it, which story, dungeons and tower share.</summary>
static class QuestRuns
{
    /// <summary>Checks her rights, takes the stamina and opens the battle. The power that her request claims is not asked for.</summary>
    public static OpenBattle Start(this Player player, Quest quest, int deckNo, string helper, int retryFlag) =>
        player.Begin(quest.Category, quest.Id, isRetry: retryFlag == 1, () =>
        {
            // After this code the game leads back to the map; after most others, to the title.
            const ErrorCode refused = ErrorCode.InvalidBattleStart;
            if (Unlocks.StepOf(quest.Category) is { } step && !player.HasUnlocked(step) || !quest.IsOpenTo(player))
                throw new GameError(refused, "このクエストには現在挑戦できません");
            if (!quest.HasTryLeft(player))
                throw new GameError(refused, "本日の挑戦回数が残っていません");
            if (!player.TrySpendStamina(quest.Stamina))
                throw new GameError(refused, "スタミナが不足しています");
            player.Enter(quest);
            return quest.IsStory
                ? new OpenBattle(quest.Category, quest.Id) { IsCasual = true }
                : Prepare(player, quest, deckNo, helper == Battles.Nobody ? "" : helper);
        });

    /// <summary>The quest, if the battle that the request names beside it is its own.</summary>
    public static Quest WithBattle(this Quest quest, int battleId) => battleId == (quest.Battle?.Id ?? 0) ? quest
        : throw new GameError(ErrorCode.BattleDataNotFound, "バトルデータがありません");

    /// <summary>Closes the open quest. Only a victory brings anything.</summary>
    public static Spoils Finish(this Visitor visitor, BattleCategory category, int endType, MissionResult? missions = null)
    {
        var spoils = new Spoils(visitor.Player);
        if (visitor.End(category, endType, missions) is { } battle && endType == (int)BattleEndType.Win)
            spoils.Collect(Quest.Of(visitor.Realm.Master, category, battle.QuestId), battle, missions);
        return spoils;
    }

    static OpenBattle Prepare(Player player, Quest quest, int deckNo, string helper)
    {
        var realm = player.Realm;
        var waves = quest.Waves();
        var campaigns = realm.Events.Where(row => row.Type == (int)quest.DropCampaign).Select(static row => row.Value);
        return new OpenBattle(quest.Category, quest.Id)
        {
            Waves = waves,
            Drops = quest.Battle is { } row ? Drops.Draw(realm, row, waves, percent: campaigns.Append(100).Max()) : [],
            OtherPlayer = helper,
            Helper = helper == "" ? null : player.Borrow(helper),
            EventBonus = quest.EventId == 0 ? 0 : player.Party(deckNo).Sum(member => realm.Master.BonusOf(member, quest.EventId))
        }.WithParty(player, deckNo);
    }
}
