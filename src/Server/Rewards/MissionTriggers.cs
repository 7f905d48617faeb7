namespace Nerith.Server;

// Events that missions count, beside quests and parties. Raise each after the change and before the answer is made,
// which then lists the missions that it has cleared. Levels, ranks and collections need no announcement of their own:
// they are measured whenever one is raised.

public sealed record GachaDrawn(int GachaId, int Draws) : Announcement;

public sealed record GoodsBought(int GoodsId, int Count) : Announcement;

public sealed record CharacterGrown(int CharacterId) : Announcement;

public sealed record CharacterLimitBroken(int CharacterId, int Rarity) : Announcement;

public sealed record CardGrown(int CardId, int Level) : Announcement;

public sealed record CardSkillGrown(int CardId, int Level) : Announcement;

public sealed record WeaponsMade(int Count) : Announcement;

public sealed record WeaponGrown(int WeaponId, int Level) : Announcement;

public sealed record SpheresUnlocked(int CharacterId, int Count) : Announcement;

public sealed record OutingEnded(int HeroineId) : Announcement;

public sealed record LessonsCompleted(int Count) : Announcement;

/// <summary>A boss that the player has fought is defeated, and has paid.</summary>
public sealed record RaidWon(int EventId) : Announcement;

/// <summary>A ranked match is over, won or lost. The player's rank is the new one already.</summary>
public sealed record MatchPlayed : Announcement;

/// <summary>Which deed counts for which kind of mission.</summary>
static class MissionTriggers
{
    [Listener]
    static void Count(Player player, QuestCleared news) => player.CountDeed(news.Quest.Category switch
    {
        BattleCategory.MainQuest => eMissionCategory.OrderClearQuest,
        BattleCategory.EventQuest => eMissionCategory.OrderClearEventQuest,
        BattleCategory.Dungeon => eMissionCategory.OrderClearDungeon,
        _ => eMissionCategory.None
    }, subject: news.Quest.Category == BattleCategory.EventQuest ? news.Quest.EventId : news.Quest.Id);

    [Listener]
    static void Count(Player player, DeckSaved news) => player.CountDeed(eMissionCategory.OrderFormation);

    [Listener]
    static void Count(Player player, GachaDrawn news) => player.CountDeed(eMissionCategory.DrawGacha, news.Draws);

    [Listener]
    static void Count(Player player, GoodsBought news) =>
        player.CountDeed(eMissionCategory.BuyShop, news.Count, news.GoodsId);

    [Listener]
    static void Count(Player player, CharacterGrown news) =>
        player.CountDeed(eMissionCategory.CharacterGrow, subject: news.CharacterId);

    [Listener]
    static void Count(Player player, CharacterLimitBroken news) => player.ReviewMissions();

    [Listener]
    static void Count(Player player, CardGrown news) => player.CountDeed(eMissionCategory.GrowCard);

    [Listener]
    static void Count(Player player, CardSkillGrown news) => player.ReviewMissions();

    [Listener]
    static void Count(Player player, WeaponsMade news) => player.CountDeed(eMissionCategory.GenerateWeapon, news.Count);

    [Listener]
    static void Count(Player player, WeaponGrown news) =>
        player.CountDeed(eMissionCategory.GrowWeapon, subject: news.WeaponId);

    [Listener]
    static void Count(Player player, SpheresUnlocked news) =>
        player.CountDeed(eMissionCategory.UnlockSphere, news.Count, news.CharacterId);

    [Listener]
    static void Count(Player player, OutingEnded news) =>
        player.CountDeed(eMissionCategory.DoDate, subject: news.HeroineId);

    [Listener]
    static void Count(Player player, LessonsCompleted news) =>
        player.CountDeed(eMissionCategory.CompleteLesson, news.Count);

    [Listener]
    static void Count(Player player, PresentsReceived news) => player.ReviewMissions();

    [Listener]
    static void Count(Player player, Exchanged news) => player.ReviewMissions();

    [Listener]
    static void Count(Player player, RaidWon news) =>
        player.CountDeed(eMissionCategory.OrderClearEventQuest, subject: news.EventId);

    [Listener]
    static void Count(Player player, MatchPlayed news) => player.CountDeed(eMissionCategory.DoPvP);
}
