using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>What a battle is made for: at least so many of those for whom it is meant win it at their first try.</summary>
/// <param name="Fallen">How many of the party may fall on AUTO, on average.</param>
/// <param name="Turns">How long it may last for those who think, on average.</param>
/// <param name="Unlucky">
/// How often those must win by thinking whose draws fit the battle worst: a good average may hide somebody who is stuck.
/// </param>
public readonly record struct Aim(float Auto, float Thinking, float Fallen = 4, float Turns = 16, float Unlucky = 0)
{
    /// <param name="tried">The odds of each party, for a way to fight.</param>
    public bool IsMet(Func<Command, List<Odds>> tried)
    {
        if (Auto > 0)
        {
            var auto = tried(Command.Auto);
            var usual = Odds.Average(auto);
            // On AUTO, they may need another try.
            var unluckiest = auto.Min(static each => each.Wins);
            if (usual.Wins < Auto || usual.Fallen > Fallen || unluckiest < Unlucky / 2)
                return false;
        }
        var thinking = tried(Command.Thinking);
        return Odds.Average(thinking) is var odds && odds.Wins >= Thinking && odds.Turns <= Turns
            && thinking.Min(static each => each.Wins) >= Unlucky;
    }
}

/// <summary>A battle, the power that the game recommends for it, and the parties for which it is made.</summary>
/// <param name="Id">That of the battle; of a floor of the tower, that of its reward; of a raid, that of its boss.</param>
public sealed record Challenge(MasterTables Master, int Id, string Name, int Power, IReadOnlyList<Wave> Waves)
{
    /// <summary>From this level on, a boss wants to be met with the element that beats its own.</summary>
    const int AskingLevel = 15;

    const int Parties = 60, Newcomers = 24;

    /// <summary>A player who thinks, and who would win less often than this, changes the party.</summary>
    const float Fair = .5f;

    /// <summary>How often those win the first stage who have spent nothing, and how often still the last before the first boss.</summary>
    const float CarelessWins = .95f, LastCarelessWins = .35f;

    /// <summary>How often AUTO with skills wins with the recommended power, which is given in steps.</summary>
    const float AdvisedWins = .9f;

    const int Step = 100;

    /// <summary>How long a boss of the story may last, on average, for those who think. A longer fight only repeats itself.</summary>
    const float BossTurns = 12;

    /// <summary>How long any other battle of the story may last, on average, for those who think.</summary>
    const float StageTurns = 7;

    /// <summary>From here on parties heal so well that only a longer fight can be a hard one.</summary>
    const int VeteransPower = 60_000;

    public Enemy? Boss => Waves[^1].EnemyList.FirstOrDefault(static enemy => enemy.IsAccentHpBar == 1);

    /// <summary>What the battle asks for; <see cref="eElementType.Normal"/> if any party will do.</summary>
    public eElementType Element =>
        Boss is { DisplayLevel: >= AskingLevel } boss ? ((eElementType)boss.Attribute).Counter() : eElementType.Normal;

    /// <summary>A boss is made for players who think, and everything else for those who let AUTO fight.</summary>
    public Aim Aim
    {
        get
        {
            if (field != default)
                return field;
            return Boss is null ? new(Auto: .9f, Thinking: .95f) : new(Auto: 0, Thinking: .9f, Turns: Power < VeteransPower ? 16 : 25);
        }
        init;
    }

    /// <summary>How many parties share a raid's boss, each of which should take its part. 1 for any other battle.</summary>
    public int Seats { get; init; } = 1;

    /// <summary>How many times the HP of an ordinary enemy of its kind a boss has.</summary>
    public float Lives { get; init; } = 1;

    /// <summary>The id of the main story's chapter; the prologue has 1, and any other battle 0.</summary>
    public int Chapter { get; init; }

    /// <summary>
    /// What new players bring to the battles of the story. Null elsewhere: there, typical parties of the recommended power come.
    /// </summary>
    public IReadOnlyList<Arrival>? Arrivals { get; init; }

    /// <summary>
    /// Those who spend nothing yet. The first stage is kind to them, each further one less, and from the first boss on
    /// no battle minds them.
    /// </summary>
    public IReadOnlyList<Arrival> Careless { get; init; } = [];

    /// <summary>Those who let the first of their party take all that she can use.</summary>
    public Lazy<IReadOnlyList<Arrival>> Lopsided { get; init; } = new([]);

    /// <summary>What new players usually bring who spend all.</summary>
    public int UsualPower => Arrivals![Arrivals.Count / 2].Power;

    /// <summary>How far the way to the first boss has come here, from 0 to 1.</summary>
    public float Way { get; init; }

    /// <summary>The battles of the main story, without its hard quests.</summary>
    public static IEnumerable<Challenge> Story(MasterTables master, int newcomers = Newcomers)
    {
        var arrivals = Arriving(luck => Playthrough.Walk(master, luck));
        var careless = Arriving(luck => Playthrough.Walk(master, luck, spends: false)
            .TakeWhile(arrival => !IsBoss(master, arrival.Quest)));
        var lopsided = new Lazy<ILookup<int, Arrival>>(() => Arriving(luck => Playthrough.Walk(master, luck, sharesEvenly: false)));
        var lessons = master.Story().Quests.Where(quest => quest.MainStoryChapterId != "1" && careless.Contains(quest.Id)).ToList();
        return
            from quest in master.Story().Quests
            where quest is { IsHard: 0, BattleId: > 0 }
            let waves = master.WavesOf(master.Get<MBattle>(quest.BattleId))
            select new Challenge(master, quest.BattleId, quest.Name, quest.RecommendParam, waves)
            {
                Arrivals = [.. arrivals[quest.Id].OrderBy(static arrival => arrival.Power)],
                Chapter = int.Parse(quest.MainStoryChapterId), Careless = [.. careless[quest.Id]],
                Lopsided = new(() => [.. lopsided.Value[quest.Id]]),
                Way = Math.Max(0, lessons.IndexOf(quest)) / (float)lessons.Count,
                Aim = AimOf(quest, IsBoss(waves))
            };

        ILookup<int, Arrival> Arriving(Func<int, IEnumerable<Arrival>> walk) =>
            Enumerable.Range(1, newcomers).AsParallel().AsOrdered().SelectMany(walk).ToLookup(static arrival => arrival.Quest.Id);
    }

    public static bool IsBoss(MasterTables master, MMainStoryQuest quest) =>
        quest.BattleId > 0 && IsBoss(master.WavesOf(master.Get<MBattle>(quest.BattleId)));

    static bool IsBoss(IReadOnlyList<Wave> waves) => waves[^1].EnemyList.Any(static enemy => enemy.IsAccentHpBar == 1);

    /// <summary>
    /// The prologue can't be lost. Then the line rises from chapter to chapter, and to the boss at the end of each. Those of the last two
    /// chapters may beat the unlucky once: whole playthroughs show that these come back with whom the boss fears, and win.
    /// </summary>
    static Aim AimOf(MMainStoryQuest quest, bool isBoss)
    {
        // A chapter's last battle also opens its hard quests.
        var isFinale = quest.NextOpenQuestIdsArray.Count > 1;
        return (int.Parse(quest.MainStoryChapterId), isBoss) switch
        {
            (1, _) => new(Auto: 1, Thinking: 1, Fallen: 0),
            (2, false) => new(Auto: .99f, Thinking: 1, Turns: StageTurns, Unlucky: 1),
            (2, true) => new(Auto: 0, Thinking: isFinale ? .92f : .96f, Turns: BossTurns, Unlucky: .5f),
            (_, false) => new(Auto: .96f, Thinking: .99f, Turns: StageTurns, Unlucky: .9f),
            (3, true) => new(Auto: 0, Thinking: isFinale ? .85f : .91f, Turns: BossTurns, Unlucky: isFinale ? 0 : .4f),
            _ => new(Auto: 0, Thinking: isFinale ? .9f : .92f, Turns: isFinale ? BossTurns : BossTurns - 1.5f, Unlucky: isFinale ? 0 : .5f)
        };
    }

    /// <summary>Every other battle for which the game names a power.</summary>
    public static IEnumerable<Challenge> Others(MasterTables master)
    {
        // What is fought over and over to gather things is won by AUTO too. A raid's boss can be fought again, but whoever comes with the
        // recommended power should do her part more often than not, however few are asked.
        var (usual, gathering, shared) = (default(Aim), new Aim(Auto: .97f, Thinking: .97f), new Aim(Auto: 0, Thinking: .8f, Turns: 30));
        IEnumerable<(int Battle, string Name, int Power, Aim Aim)> quests =
        [
            .. master.Rows<MMainStoryQuest>().Where(static row => row.IsHard == 1).Select(row => (row.BattleId, row.Name, row.RecommendParam, usual)),
            .. master.Rows<MEventStoryQuest>().Select(row => (row.BattleId, row.Name, row.RecommendParam, row.IsExtra == 1 ? usual : gathering)),
            .. master.Rows<MDungeonQuest>().Select(row => (row.BattleId, row.Name, row.RecommendParam, gathering))
        ];
        return
        [
            .. from quest in quests
               where quest.Battle != 0
               let waves = master.WavesOf(master.Get<MBattle>(quest.Battle))
               select new Challenge(master, quest.Battle, quest.Name, quest.Power, waves) { Aim = quest.Aim },
            .. from floor in master.Rows<MTowerHierarchy>()
               select new Challenge(master, floor.RewardId, floor.Name, floor.RecommendParam, master.WavesOf(floor)),
            .. from raid in master.Rows<MRaidBattle>()
               let boss = master.WavesOf(raid)[0].EnemyList[0]
               let dragon = master.EnemyOf(master.Get<MRaidBattleEnemy>(boss.Id).BattleEnemyId, level: 1)
               select new Challenge(master, boss.Id, raid.Name, raid.RecommendParam,
                   [new() { EnemyList = { new Enemy(boss) { Id = dragon.Id, PassiveId = dragon.PassiveId } } }])
               {
                   // Its statuses have all grown alike, but its HP are many times those of a dragon.
                   Aim = shared, Seats = raid.MaxParticipantsNum, Lives = (float)boss.Hp / dragon.Hp * dragon.Atk / boss.Atk
               }
        ];
    }

    /// <summary>How those fare for whom the battle is made.</summary>
    public Odds Try(Command command, int each = 1) => Odds.Average(TryComers(Waves, command, each));

    /// <summary>How often those win by thinking whose draws fit the battle worst.</summary>
    public float Unluckiest(int each) => TryComers(Waves, Command.Thinking, each).Min(static odds => odds.Wins);

    /// <summary>How typical parties fare that have so much of the recommended power.</summary>
    public Odds Try(Command command, float share, eElementType element, int parties = Parties) =>
        Odds.Average(Try(PartiesOf(share, element, parties), Waves, command, each: 1));

    /// <summary>The highest level of its enemies at which the battle still is what it aims to be.</summary>
    public int FindStrength()
    {
        var careless = Careless.Select(static arrival => arrival.Party).ToList();
        var carelessWins = float.Lerp(CarelessWins, LastCarelessWins, Way);
        var each = Arrivals is null ? 2 : 6;
        int low = 1, high = 1000;
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            var waves = AtLevel(middle);
            if (Aim.IsMet(command => TryComers(waves, command, each))
                && (careless.Count == 0 || Odds.Average(Try(careless, waves, Command.Thinking, each)).Wins >= carelessWins))
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    /// <summary>
    /// The power to recommend for a battle of the story, in whole hundreds: with it, AUTO with skills wins nine times
    /// of ten, however a party has grown. It is no less than the weakest bring for whom the battle is made, and no more
    /// than new players usually bring: where AUTO would want more, those win who think.
    /// </summary>
    public int FindPower()
    {
        var low = LeastPower / Step;
        var high = Math.Max(low, UsualPower / Step);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (WinsByAuto(middle * Step, each: 10) >= AdvisedWins)
                high = middle;
            else
                low = middle + 1;
        }
        return low * Step;
    }

    /// <summary>How often parties of this power win by AUTO with skills, of those who grow in the least fitting way.</summary>
    public float WinsByAuto(int power, int each) => new[] { Arrivals!, Careless, Lopsided.Value }.Where(static comers => comers.Count > 0)
        .Min(comers => Odds.Average(Try([.. comers.Select(comer => comer.PartyOf(power))], Waves, Command.Auto, each)).Wins);

    public List<Wave> AtLevel(int level) => [.. Waves.Select(wave => AtLevel(wave, level))];

    /// <summary>It rises from who has spent nothing to who has spent all.</summary>
    int LeastPower => Careless.Count == 0 ? Least(Arrivals!) : (int)float.Lerp(Least(Careless), Least(Arrivals!), Way);

    static int Least(IReadOnlyList<Arrival> arrivals) => arrivals.Min(static arrival => arrival.Power);

    List<BattleDeck> TypicalParties => field ??= PartiesOf(1, Element, Parties);

    List<Odds> TryComers(IReadOnlyList<Wave> waves, Command command, int each)
    {
        if (Arrivals is null)
            return Try(TypicalParties, waves, command, each);
        var odds = Try([.. Arrivals.Select(static arrival => arrival.Party)], waves, command, each);
        if (command == Command.Thinking && Boss is not null)
            foreach (var (index, arrival) in Arrivals.Index().Where(other => odds[other.Index].Wins < Fair).ToList())
                if (TrialBattle.Of(Master, arrival.Suited, waves, each, command) is var second && second.Wins > odds[index].Wins)
                    odds[index] = second;
        return odds;
    }

    List<BattleDeck> PartiesOf(float share, eElementType element, int count) =>
        [.. Enumerable.Range(1, count).Select(luck => TypicalParty.OfPower(Master, Power * share, element, luck).Deck)];

    List<Odds> Try(List<BattleDeck> parties, IReadOnlyList<Wave> waves, Command command, int each) =>
        parties.ConvertAll(party => TrialBattle.Of(Master, party, waves, each, command, Seats));

    Wave AtLevel(Wave wave, int level) => new()
    {
        EnemyList =
        {
            from enemy in wave.EnemyList
            let grown = Master.EnemyOf(enemy.Id, level)
            select new Enemy(grown)
            {
                Hp = (int)(grown.Hp * Lives), DisplayLevel = enemy.DisplayLevel, SizeType = enemy.SizeType, IsAccentHpBar = enemy.IsAccentHpBar
            }
        }
    };
}
