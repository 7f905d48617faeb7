using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>A battle, and the power that the game recommends for it.</summary>
/// <param name="Id">That of the battle; of a floor of the tower, that of its reward; of a raid, that of its boss.</param>
public sealed record Challenge(MasterTables Master, int Id, string Name, int Power, IReadOnlyList<Wave> Waves)
{
    /// <summary>From this level on, a boss wants to be met with the element that beats its own.</summary>
    const int AskingLevel = 15;

    const int Parties = 60;

    public Enemy? Boss => Waves[^1].EnemyList.FirstOrDefault(static enemy => enemy.IsAccentHpBar == 1);

    /// <summary>What the battle asks for; <see cref="eElementType.Normal"/> if any party will do.</summary>
    public eElementType Element =>
        Boss is { DisplayLevel: >= AskingLevel } boss ? ((eElementType)boss.Attribute).Counter() : eElementType.Normal;

    /// <summary>Every battle for which the game names a power.</summary>
    public static IEnumerable<Challenge> All(MasterTables master)
    {
        IEnumerable<(int Battle, string Name, int Power)> quests =
        [
            .. master.Rows<MMainStoryQuest>().Select(static row => (row.BattleId, row.Name, row.RecommendParam)),
            .. master.Rows<MEventStoryQuest>().Select(static row => (row.BattleId, row.Name, row.RecommendParam)),
            .. master.Rows<MDungeonQuest>().Select(static row => (row.BattleId, row.Name, row.RecommendParam))
        ];
        return
        [
            .. from quest in quests
               where quest.Battle != 0
               let waves = master.WavesOf(master.Get<MBattle>(quest.Battle))
               select new Challenge(master, quest.Battle, quest.Name, quest.Power, waves),
            .. from floor in master.Rows<MTowerHierarchy>()
               select new Challenge(master, floor.RewardId, floor.Name, floor.RecommendParam, master.WavesOf(floor)),
            .. from raid in master.Rows<MRaidBattle>()
               select new Challenge(master, raid.RaidBattleEnemyIdsArray[0], raid.Name, raid.RecommendParam, [ShareOf(master, raid)])
        ];
    }

    /// <summary>How typical parties fare that have so much of the recommended power.</summary>
    public Odds Try(float share, eElementType element, int parties = Parties) =>
        Try(PartiesOf(share, element, parties), Waves);

    /// <summary>
    /// The highest level of its enemies at which the recommended power keeps its promise: nine typical parties in ten win, and in a
    /// newcomer's battles all of them.
    /// </summary>
    public int FindStrength()
    {
        var parties = PartiesOf(1, Element, Parties);
        var wished = Waves[0].EnemyList[0].DisplayLevel < AskingLevel ? 1 : .9f;
        int low = 1, high = 1000;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (Try(parties, [.. Waves.Select(wave => AtLevel(wave, middle))]).Wins >= wished)
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    /// <summary>All who come share a raid's boss. Each should be a match for an ordinary dragon that is as strong.</summary>
    static Wave ShareOf(MasterTables master, MRaidBattle raid)
    {
        var boss = master.WavesOf(raid)[0].EnemyList[0];
        var dragon = master.EnemyOf(master.Get<MRaidBattleEnemy>(boss.Id).BattleEnemyId, level: 1);
        return new()
        {
            EnemyList =
            {
                new Enemy(boss) { Id = dragon.Id, Hp = (int)((long)dragon.Hp * boss.Atk / dragon.Atk), PassiveId = dragon.PassiveId }
            }
        };
    }

    List<BattleDeck> PartiesOf(float share, eElementType element, int count) =>
        [.. Enumerable.Range(1, count).Select(luck => TypicalParty.OfPower(Master, Power * share, element, luck).Deck)];

    Odds Try(List<BattleDeck> parties, IReadOnlyList<Wave> waves)
    {
        var odds = parties.ConvertAll(party => AutoBattle.Of(Master, party, waves, battles: 1));
        return new(odds.Average(static each => each.Wins), odds.Average(static each => each.Turns),
            TimeSpan.FromSeconds(odds.Average(static each => each.Time.TotalSeconds)));
    }

    Wave AtLevel(Wave wave, int level) => new()
    {
        EnemyList =
        {
            wave.EnemyList.Select(enemy => new Enemy(Master.EnemyOf(enemy.Id, level))
            {
                DisplayLevel = enemy.DisplayLevel, SizeType = enemy.SizeType, IsAccentHpBar = enemy.IsAccentHpBar
            })
        }
    };
}
