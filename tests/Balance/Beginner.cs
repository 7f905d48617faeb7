namespace Nerith.Balance;

/// <summary>
/// A new player without pictures. She calls the real server, fights on auto by the real rules, and lives by a clock that her
/// battles and scenes move on.
/// </summary>
/// <param name="thinks">
/// Whether she spends what she earns, brings a boss the right element, and trains when she is beaten. If not, she does what the
/// first lessons make her do, and then only fights.
/// </param>
sealed partial class Beginner(MasterTables master, int luck, bool thinks) : IDisposable
{
    const int PartyNo = 1, ExperienceDungeon = 1;

    /// <summary>How many battles tell her whether a quest is safe, and how many of them she must win.</summary>
    const int Trials = 10, Safe = 8;

    /// <summary>The opening with its first battle, the first draw and the lessons around them.</summary>
    static readonly TimeSpan Opening = TimeSpan.FromMinutes(8);

    static readonly TimeSpan Scene = TimeSpan.FromMinutes(3);

    /// <summary>From one quest to the next: rewards, the map, a look at the party.</summary>
    static readonly TimeSpan BetweenQuests = TimeSpan.FromSeconds(25);

    readonly Testbed server = new(master: master, luck: luck);
    readonly List<Quest> won = [];
    Device device = null!;
    DateTimeOffset beginning;

    /// <summary>Since she opened the game for the first time.</summary>
    public TimeSpan Clock => server.Now - beginning;

    /// <summary>What of that she has only waited for stamina.</summary>
    public TimeSpan Waited { get; private set; }

    public int Stamina => device.User.Stamina.Stamina_;
    public int Level => device.User.Level;
    public int Power => device.Read(static player => player.Units.Power(player.Party(PartyNo)));

    public void Begin()
    {
        beginning = server.Now;
        device = server.NewPlayer();
        server.Now += Opening;
        Draw(TutorialDraw);
        Form();
        GrowCharacter(Rows()[0]);
    }

    public void Read(Quest quest)
    {
        device.Win(quest.Category, quest.Id);
        server.Now += Scene + BetweenQuests;
    }

    /// <summary>Forms her party for a quest, and tells how it would fare there.</summary>
    public Odds Prepare(Quest quest, int battles)
    {
        Form();
        var odds = Rehearse(quest, battles);
        if (!thinks || CounterTo(quest) is not { } element)
            return odds;
        Form(element);
        var suited = Rehearse(quest, battles);
        if (suited.Wins >= odds.Wins)
            return suited;
        Form();
        return odds;
    }

    /// <summary>Fights a quest once, as the server deals it.</summary>
    public bool Fight(Quest quest)
    {
        FindStamina(quest.Stamina);
        var start = device.Begin(quest.Category, quest.Id);
        var missions = device.Read(quest.MissionsFor);
        var (isWon, data, time) = AutoBattle.Fight(master, start.BattleDeck, start.WaveList, start.BattleSeed, missions);
        server.Now += time + BetweenQuests;
        int[] met = isWon ? [.. data.GetMissionResult(master).Select(MissionResultExtensions.ClearValue)] : [];
        device.Call<Api.Story.ResponseEnd>(device.End(quest.Category, isWon ? BattleEndType.Win : BattleEndType.Lose, met));
        if (isWon && quest.Category == BattleCategory.MainQuest)
            won.Add(quest);
        return isWon;
    }

    /// <summary>
    /// After a defeat she takes those who will beat the boss next time to where they gain experience: into the dungeon as long as
    /// it lets her, else through the last battle of the story that they can win. Returns how many quests she has won there.
    /// </summary>
    public int Train(Quest lost)
    {
        if (!thinks)
            return 0;
        var element = CounterTo(lost) ?? AutoFormation.None;
        Form(element);
        if (won.Concat(DungeonFloors()).LastOrDefault(quest => Rehearse(quest, Trials).Wins * Trials >= Safe) is not { } quest)
            return 0;
        var isWon = Fight(quest);
        GoHome(element);
        return isWon ? 1 : 0;
    }

    public void Dispose() => server.Dispose();

    /// <summary>The element that a quest's boss fears; none without a boss.</summary>
    static int? CounterTo(Quest quest) =>
        quest.Waves()[^1].EnemyList.FirstOrDefault(static enemy => enemy.IsAccentHpBar == 1) is { } boss
            ? (int)((eElementType)boss.Attribute).Counter()
            : null;

    Odds Rehearse(Quest quest, int battles)
    {
        var deck = device.Read(static player => player.Units.ToBattleDeck(player.Party(PartyNo)));
        return AutoBattle.Of(master, deck, quest.Waves(), battles);
    }

    List<Quest> DungeonFloors() => device.Read(player => !player.HasUnlocked(Unlocks.StepOf(BattleCategory.Dungeon)!.Value) ? [] :
        Quest.All(master, BattleCategory.Dungeon).Where(floor => ((DungeonFloor)floor).Row.DungeonId == ExperienceDungeon
            && floor.IsOpenTo(player) && floor.HasTryLeft(player)).ToList());

    /// <summary>Drinks what she has, and else waits.</summary>
    void FindStamina(int needed)
    {
        while (Stamina < needed)
        {
            var drink = device.Read(static player => player.Items.FirstOrDefault(item => item.Quantity > 0
                && player.Realm.Master.Get<MItem>(item.ItemId).Type == (int)eItemType.RecoverItemStamina));
            if (drink is not null)
                device.Call<Api.User.ResponseUseItem>("user/use_item",
                    new Api.User.RequestUseItem { UserItemInventoryIdList = { drink.Id }, ItemQuantityList = { 1 } });
            else
            {
                server.Now += TimeSpan.FromMinutes(5);
                Waited += TimeSpan.FromMinutes(5);
            }
        }
    }
}
