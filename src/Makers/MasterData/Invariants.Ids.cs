using Google.Protobuf;
using Nerith.Rules;

namespace Nerith.Makers.MasterData;

// Rows that code refers to by id, which the tables must therefore have.
static partial class Invariants
{
    /// <summary>A message for each row that code expects and the tables lack.</summary>
    public static IEnumerable<string> Missing(MasterTables world) =>
    [
        .. FirstBattle(world),
        .. world.Rows<MHeroine>().SelectMany(heroine => OfHeroine(world, heroine)),
        .. Enum.GetValues<eWeaponType>().Where(type => type is > 0 and < eWeaponType.Num).SelectMany(type => Need<MWeapon>(world,
            [3100001 + 1000 * (int)type], $"the {type} of a heroine who carries nothing", weapon =>
                weapon.WeaponType == (int)type)),
        .. from card in world.Rows<MCard>()
           where card.Rare == GameDefine.MAX_CARD_RARITY && !GameDefine.SHOW_SKELETAL_LIST.Contains(card.Id)
           select $"card {card.Id} is of the highest rarity, and needs one of the ids whose still moves (SHOW_SKELETAL_LIST)",
        .. Need<MItem>(world, [13], "what the free draw features"),
        .. Need<MItem>(world, [GameDefine.DATE_TUTORIAL_PRESENT_ID, 350], "the first present and the ticket of outings"),
        .. Need<MItem>(world, [500, 501, 502, 503], "a heart of the growth board", item => item.Type == (int)eItemType.HeartItem),
        .. Need<MItem>(world, [700, GameDefine.GENERAL_PIECE_ITEM_ID, 1102], "the skip ticket, the common piece and the lantern"),
        .. Need<MGacha>(world, [1, 5], "the draw of the tutorial and the free one"),
        .. Need<MGachaSell>(world, [8], "the free draw of gacha 5", sell => sell is { GachaId: 5, Cost: 0 }),
        .. Need<MMainStoryQuest>(world, [101], "the first quest, a scene", quest => quest.ScenarioId > 0),
        .. Need<MMainStoryQuest>(world, [102], "the first battle", quest => quest.BattleId > 0),
        .. Need<MBattle>(world, [GameDefine.BATTLE_ID_MAIN_QUEST_0_2], "the battle in which the assist is explained"),
        .. Need<MScenario>(world, [10000, 10001], "an opening scenario"),
        .. Need<MScenarioFacialStatus>(world,
            [2, 3, 4, 5, 6, 54, 55, 56, 64, 72, 74, 76], "a mouth or an eye of timeline scenes"),
        .. Need<MShop>(world, [1, 2, 3, 4], "the offer of lesson tickets, the growth pass, skip tickets or lanterns"),
        .. Need<MMessage>(world, [195], "the words above the quests in which an item is found"),
        .. Need<MBattleMission>(world, [1], "the mission of battles that have none of their own"),
        .. Need<MBattleBgmView>(world, [1003, 1004], "the music of ranked matches and the tower"),
        .. Need<MPhotoStage>(world, [1], "the studio's first stage"),
        .. Need<MTitle>(world, [1, GameDefine.ID_TITLE_STORY_END], "a newcomer's title, or that for the end of the story"),
        .. StoryUnlocks.Quests.SelectMany(unlock => Need<MMainStoryQuest>(world, [unlock.Value],
            $"the battle that the message on {unlock.Key} names", quest => IsNamedInAMessage(world, quest))),
        .. Need<MEvent>(world, [6], "the event match"),
        .. Need<MRanking>(world, [12], "the ranking of the event match")
    ];

    /// <summary>Rows for the first battle, whose party and enemies are fixed in the game's code.</summary>
    static IEnumerable<string> FirstBattle(MasterTables world)
    {
        (int Heroine, int Character, eWeaponType Weapon)[] party =
            [(2, 50, eWeaponType.Bit), (6, 46, eWeaponType.Knuckle), (7, 47, eWeaponType.Spear), (4, 44, eWeaponType.Sword)];
        return
        [
            .. party.SelectMany(member => Need<MHeroine>(world, [member.Heroine],
                $"the first battle's fighter with the {member.Weapon}",
                heroine => heroine.WeaponType == (int)member.Weapon)),
            .. party.SelectMany(member => Need<MCharacter>(world, [member.Character], $"a character of heroine {member.Heroine}",
                character => character.HeroineId == member.Heroine)),
            .. Need<MBattleEnemySkill>(world, [17, 58], "a skill of the first battle's enemies"),
            .. Need<MBattleBgmView>(world, [1001], "the music of the first battle"),
            .. Need<MBattleBackgroundView>(world, [1], "the place of the first battle")
        ];
    }

    /// <summary>The game shows a chapter's id less one.</summary>
    static bool IsNamedInAMessage(MasterTables world, MMainStoryQuest quest) => world.Rows<MMessage>()
        .Any(row => row.Message.Contains($"{int.Parse(quest.MainStoryChapterId) - 1:D2}-{quest.QuestNo:D2}",
            StringComparison.Ordinal));

    static IEnumerable<string> OfHeroine(MasterTables world, MHeroine heroine) =>
    [
        .. Need<MCharacter>(world, [heroine.Id], $"the first character of {heroine.PersonalName}",
            character => character.HeroineId == heroine.Id),
        .. Need<MItem>(world, [599 + heroine.Id], $"the key of {heroine.PersonalName}")
    ];

    static IEnumerable<string> Need<T>(MasterTables world, int[] ids, string role,
        Func<T, bool>? fits = null) where T : class, IMessage =>
        from id in ids
        where world.Find<T>(id) is not { } row || fits?.Invoke(row) == false
        select $"the game takes {typeof(T).Name} {id} to be {role}";
}
