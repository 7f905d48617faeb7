using Google.Protobuf;
using Nerith.Master;
using Nerith.Rules;
using Breach = (Google.Protobuf.IMessage Row, string Message);

namespace Nerith.Makers.MasterData;

/// <summary>Rules for rows, beyond ids and references, that the game and the server rely on.</summary>
static partial class Invariants
{
    const int BoardNodes = 128, PanelMissions = 9, Certain = 10_000;

    public static IEnumerable<Breach> Broken(MasterSet set) =>
    [
        .. Unbroken(set.Rows<MMainStoryChapter>(), chapter => chapter.Id, "chapters"),
        .. Unbroken(set.Rows<MMatchRank>(), rank => rank.Id, "ranks"),
        .. Unbroken(set.Rows<MTowerHierarchy>(), floor => floor.Id, "floors"),
        .. Each(set.Rows<MMatchRank>(), rank => rank.Rank == rank.Id, "a rank's id is its rank"),
        .. Each(set.Rows<MTowerHierarchy>(), floor => floor.Hierarchy == floor.Id, "a floor's id is its number"),
        .. Each(set.Rows<MTowerHierarchy>(), floor => floor.BattleEnemyDispLevelsArray.Count >= floor.BattleEnemyIdsArray.Count,
            "each enemy needs a level to show"),
        .. Each(set.Rows<MBattleEnemySkill>(),
            skill => skill.BattleSkillEffectGroupsArray is [> 0, ..], "a skill needs an effect"),
        .. Each(set.Rows<MSkill>(), skill => skill.SkillEffectId1 > 0, "a skill needs a first effect"),
        .. Each(set.Rows<MBattleWave>(), wave => wave.BattleEnemyIdsArray.Count > 0 && AreParallel(
            wave.BattleEnemyIdsArray, wave.BattleEnemyLevelsArray,
                wave.SizeTypeArray), "a wave needs enemies, each with level and size"),
        .. Each(set.Rows<MBattle>(), battle => AreParallel(
            battle.BattleWaveIdsArray, battle.BattleBackgroundIdsArray,
                battle.BattleBgmIdsArray), "each wave needs a place and music"),
        .. Each(set.Rows<MBattle>(), battle => AreParallel(battle.BattleMissionIdsArray, battle.BattleMissionRewardIdsArray),
            "each mission needs a reward"),
        .. Each(set.Rows<MMainStoryQuest>(),
            quest => quest.ScenarioId > 0 != quest.BattleId > 0, "a quest is a scene or a battle"),
        .. Each(set.Rows<MEventStoryQuest>(),
            quest => quest.ScenarioId > 0 != quest.BattleId > 0, "a quest is a scene or a battle"),
        .. Each(set.Rows<MRaidBattleEnemy>(), enemy => enemy.Hp > 0, "an enemy needs HP"),
        .. Each(set.Rows<MBattleEnemyPassive>(), passive => !passive.Param.Contains('-'), "an enemy has the skill that its passive names"),
        .. Each(set.Rows<MNgWord>(), word => word.Word != "", "an empty word would forbid every name"),
        .. Once(set.Rows<MHeroineScenario>(), episode => episode.ScenarioNo, "another episode has this scenario"),
        .. Once(set.Rows<MScenarioCharacter>(), character => character.Name, "another character has this name"),
        .. StoryChain(set),
        .. Curves(set),
        .. Boards(set),
        .. Panels(set),
        .. Prizes(set),
        .. BattleVoices(set)
    ];

    /// <summary>
    /// The main story is one chain: each quest but the first is opened by exactly one other, which can be reached
    /// before it.
    /// </summary>
    static IEnumerable<Breach> StoryChain(MasterSet set)
    {
        const string Remedy = "each line of [story] in Quests/story.txt opens the next one";
        var story = new StoryOrder(set.Rows<MMainStoryQuest>());
        var reached = new HashSet<int>();
        foreach (var quest in story.Quests)
        {
            var openers = story.OpenersOf(quest).Select(opener => opener.Id).ToList();
            if (quest.IsHard == 0 && quest.Id % 100 is 0 or > 49)
                yield return new(quest, $"the id {quest.Id} belongs to a hard quest; those of the story end in 01 to 49");
            else if (openers.Count == 0 && reached.Count > 0)
                yield return new(quest, $"no quest opens {quest.Id}, so nobody can reach it; {Remedy}");
            else if (openers.Count > 1)
                yield return new(quest,
                    $"{string.Join(" and ", openers)} both open {quest.Id}, so one leaps over quests; {Remedy}");
            else if (openers.Count == 1 && !reached.Contains(openers[0]))
                yield return new(quest, $"{quest.Id} is opened by {openers[0]}, which nobody can reach before it; "
                    + "a line belongs among those of its chapter, which its id begins with");
            reached.Add(quest.Id);
        }
    }

    static IEnumerable<Breach> Curves(MasterSet set) =>
        set.Rows<MGrowthExp>().OrderBy(step => step.Level).GroupBy(step => step.Type).SelectMany(curve => (IEnumerable<Breach>)
        [
            .. Unbroken(curve, step => step.Level, "levels"),
            .. Each(curve.Take(1), first => first.Exp == 0, "a curve begins at 0"),
            .. Breaches(curve.Skip(1).Zip(curve).Where(pair => pair.First.Exp <= pair.Second.Exp).Select(pair => pair.First),
                "a level needs more experience than the one before")
        ]);

    static IEnumerable<Breach> Boards(MasterSet set) =>
        from board in set.Rows<MHeartScope>().GroupBy(node => node.CharacterId)
        where !board.Select(node => node.NodeId).Order().SequenceEqual(Enumerable.Range(1, BoardNodes))
        select new Breach(board.Last(), $"a board has the nodes 1 to {BoardNodes}; that of {board.Key} has {board.Count()}");

    static IEnumerable<Breach> Panels(MasterSet set) =>
        from mission in set.Rows<MMission>()
        where mission.PanelNo > 0
        group mission by (mission.EventId, mission.Type, mission.PanelNo) into panel
        let completions = panel.Where(mission => mission.Category == (int)eMissionCategory.PanelComplete)
        where panel.Count() != PanelMissions + 1 || !completions.SequenceEqual([panel.Last()])
        select new Breach(panel.Last(), $"a panel has {PanelMissions} missions and, with the highest id, its PanelComplete");

    static IEnumerable<Breach> Prizes(MasterSet set) =>
        from prizes in set.Rows<MGachaLot>().GroupBy(prize => prize.GroupNo)
        let sum = prizes.Sum(prize => prize.Heavy)
        where sum != Certain
        select new Breach(prizes.First(), $"the rates of group {prizes.Key} come to {sum}, not to {Certain}");

    // A battle loads one bank for each heroine.
    static IEnumerable<Breach> BattleVoices(MasterSet set) =>
        set.Containers.OfType<MasterData2>().Single().MBattleVoice.GroupBy(voice => voice.HeroineId).SelectMany(voices =>
            Each(voices, voice => voice.CueSheet == voices.First().CueSheet,
                $"her other battle voices are in {voices.First().CueSheet}"));

    static bool AreParallel(params IList<int>[] lists) => lists.All(list => list.Count == lists[0].Count);

    static IEnumerable<Breach> Unbroken<T>(IEnumerable<T> rows, Func<T, int> number, string what) where T : IMessage =>
        rows.Index().Where(row => number(row.Item) != row.Index + 1).Take(1)
            .Select(row => new Breach(row.Item, $"{what} run from 1 without gaps; {row.Index + 1} is missing"));

    static IEnumerable<Breach> Each<T>(IEnumerable<T> rows, Func<T, bool> holds, string rule) where T : IMessage =>
        Breaches(rows.Where(row => !holds(row)), rule);

    static IEnumerable<Breach> Once<T, TKey>(IEnumerable<T> rows, Func<T, TKey> key, string message) where T : IMessage =>
        Breaches(rows.GroupBy(key).SelectMany(same => same.Skip(1)), message);

    static IEnumerable<Breach> Breaches<T>(IEnumerable<T> rows, string message) where T : IMessage =>
        rows.Select(row => new Breach(row, message));
}
