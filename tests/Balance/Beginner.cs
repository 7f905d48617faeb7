using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>
/// Plays as a new player would, without pictures: calls the real server, fights by the real rules, and has a clock that battles
/// and scenes move on.
/// </summary>
sealed partial class Beginner(MasterTables master, int luck, Command command) : IDisposable
{
    const int PartyNo = 1, ExperienceDungeon = 1;

    /// <summary>The opening with its first battle, the first draw and the tutorials around them.</summary>
    static readonly TimeSpan Opening = TimeSpan.FromMinutes(8);

    static readonly TimeSpan Scene = TimeSpan.FromMinutes(3);

    static readonly TimeSpan UsualBattle = TimeSpan.FromMinutes(2);

    /// <summary>From one quest to the next: rewards, the map, a look at the party.</summary>
    static readonly TimeSpan BetweenQuests = TimeSpan.FromSeconds(25);

    /// <summary>Presents, draws, a new party, and materials for all who are in it.</summary>
    static readonly TimeSpan Growing = TimeSpan.FromMinutes(3);

    readonly Testbed server = new(master: master, luck: luck);
    Device device = null!;
    DateTimeOffset beginning;

    /// <summary>Whether all of the party grow alike, or the first before all others.</summary>
    public bool SharesEvenly { get; init; } = true;

    /// <summary>The time since the first start of the game.</summary>
    public TimeSpan Clock => server.Now - beginning;

    /// <summary>How much of that was spent waiting for stamina.</summary>
    public TimeSpan Waited { get; private set; }

    public int Stamina => device.User.Stamina.Stamina_;
    public int Level => device.User.Level;
    public int Money => device.User.Money;
    public int Power => device.Read(static player => player.Units.Power(player.Party(PartyNo)));

    public void Begin()
    {
        beginning = server.Now;
        device = server.NewPlayer();
        server.Now += Opening;
        Draw(TutorialDraw);
        Form();
        GrowCharacter(Rows()[0]);
        device.Call<Api.User.ResponseSetTutorialFlag>("user/set_tutorial_flag",
            new Api.User.RequestSetTutorialFlag { FlagNo = (int)TutorialDefine.eTutorialIds.HOME_7 });
    }

    public void Read(Quest quest)
    {
        device.Win(quest.Category, quest.Id);
        server.Now += Scene + BetweenQuests;
    }

    public BattleDeck Party => device.Read(static player => player.Units.ToBattleDeck(player.Party(PartyNo)));

    /// <summary>The party that the game recommends against a quest's boss.</summary>
    public BattleDeck PartyFor(Quest quest) => device.Read(player => player.Units.ToBattleDeck(
        new AutoFormation(player.Units, new(Element: CounterTo(quest))).Form(player.Party(PartyNo))));

    /// <summary>How the party would fare in a quest.</summary>
    public Odds Rehearse(Quest quest, int battles, Command command) =>
        TrialBattle.Of(master, Party, quest.Waves(), battles, command);

    /// <summary>Fights a quest once, as the server deals it.</summary>
    public bool Fight(Quest quest)
    {
        FindStamina(quest.Stamina);
        var start = device.Begin(quest.Category, quest.Id);
        var missions = device.Read(quest.MissionsFor);
        var battle = TrialBattle.Fight(master, start.BattleDeck, start.WaveList, start.BattleSeed, command, missions: missions);
        server.Now += battle.Time + BetweenQuests;
        int[] met = battle.IsWon ? [.. battle.Data.GetMissionResult(master).Select(MissionResultExtensions.ClearValue)] : [];
        device.Call<Api.Story.ResponseEnd>(device.End(quest.Category, battle.IsWon ? BattleEndType.Win : BattleEndType.Lose, met));
        return battle.IsWon;
    }

    /// <summary>Wins a quest without a fight, with all that it asks for.</summary>
    public void Pass(Quest quest)
    {
        FindStamina(quest.Stamina);
        device.Win(quest.Category, quest.Id, 1, 1, 1);
        server.Now += UsualBattle + BetweenQuests;
    }

    /// <summary>
    /// After a defeat: gathers experience where that is still possible today, and takes those along whom the boss fears. If that is
    /// not enough, comes back on the next day. Returns how many battles were won meanwhile.
    /// </summary>
    public int ComeBackStronger(Quest lost, int losses)
    {
        if (losses > 1)
            server.Now += TimeSpan.FromDays(1);
        var trained = 0;
        for (var tries = 0; tries < GameDefine.MAX_DUNGEON_CHELLENGE_TIMES && BestFloor() is { } floor; tries++)
            trained += Fight(floor) ? 1 : 0;
        GetStronger(CounterTo(lost));
        return trained;
    }

    public void Dispose() => server.Dispose();

    /// <summary>The element that a quest's boss fears; none without a boss.</summary>
    static int CounterTo(Quest quest) =>
        quest.Waves()[^1].EnemyList.FirstOrDefault(static enemy => enemy.IsAccentHpBar == 1) is { } boss
            ? (int)((eElementType)boss.Attribute).Counter()
            : AutoFormation.None;

    /// <summary>The highest floor that is open and recommended to the party, as long as there is a try left today.</summary>
    Quest? BestFloor() => device.Read(player =>
    {
        var power = player.Units.Power(player.Party(PartyNo));
        return player.HasUnlocked(Quest.StepOf(BattleCategory.Dungeon)!.Value)
            ? Quest.All(master, BattleCategory.Dungeon).LastOrDefault(floor => floor.IsOpenTo(player) && floor.HasTryLeft(player)
                && ((DungeonFloor)floor).Row is { DungeonId: ExperienceDungeon } row && row.RecommendParam <= power)
            : null;
    });

    /// <summary>Drinks what there is for stamina, and else waits.</summary>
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
