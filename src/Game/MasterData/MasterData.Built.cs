
/*
 * Serves small tables whose rows come from literals, formulas or the lines of TableText. The
 * static fields hold only recipes: the first use of Rows runs one, and the first lookup by id
 * makes a dictionary from those rows. The getters therefore give null for an unknown id and list
 * rows in the order in which they were made. Ids must be unique within a table, because a
 * duplicate throws at the first lookup, though not while the rows are only listed. Comment words
 * are read from derived instead, and home positions have no rows at all.
 */
namespace Nerith.General;

/// <summary>
/// Tables that the client makes itself. They need no download and stay the same for as long as the program runs;
/// each is made when it is first asked for.
/// </summary>
public sealed partial class MasterData
{
    static readonly BuiltTable<MAnimationData> animations = new(ReadAnimations, static row => row.id);
    /// <summary>
    /// A row needs at least four numbers, the first of which is its id; a shorter one throws when
    /// the table is first used.
    /// </summary>
    static readonly BuiltTable<MCardOffsetData> cardOffsets =
        new(static () => [.. TableText.Numbers("card_offsets").Select(static row => new MCardOffsetData(row[0], row[1], row[2], row[3]))],
            static row => row.id);
    static readonly BuiltTable<MCharacterIdleActionData> idleActions = new(MakeIdleActions, static row => row.id);
    static readonly BuiltTable<MCharacterVoiceData> characterVoices = new(ReadCharacterVoices, static row => row.id);
    /// <summary>
    /// Ids are positions counted from 1, so a template put in the middle moves the ids of those
    /// after it.
    /// </summary>
    static readonly BuiltTable<MCommentTemplateData> commentTemplates =
        new(static () => [.. ProfileComments.Templates.Select(static (c, i) =>
            new MCommentTemplateData(i + 1, c.Text, c.Word1, c.Word2))], static row => row.ID);
    /// <summary>
    /// The number is padded to two digits, so stamp 3 is named "Stamp03".
    /// </summary>
    static readonly BuiltTable<MStampData> stamps =
        new(static () => [.. Enumerable.Range(1, MatchRules.Stamps)
            .Select(static n => new MStampData(n, $"Stamp{n:00}"))], static row => row.id);
    /// <summary>
    /// Each text lists five numbers that add up to 100, such as 40, 25, 20, 10 and 5, and the
    /// second value rises from row to row. The compiler checks nothing inside the text, so keep its
    /// form when changing it.
    /// </summary>
    static readonly BuiltTable<MDatingRankRateDummyData> datingRanks = new(static () =>
    [
        new(1, 0, "[60,30,10,0,0]"), new(2, 30, "[40,25,20,10,5]"), new(3, 50, "[0,30,35,20,15]"),
        new(4, 60, "[0,0,40,30,30]"), new(5, 75, "[0,0,0,50,50]")
    ], static row => row.id);
    /// <summary>
    /// Each place has five flags; new bool[5] leaves them all false.
    /// </summary>
    static readonly BuiltTable<MHomeStagePlacementData> stagePlacements = new(static () =>
    [
        new(1, "商店街", "Streetscape", [true, true, true, true, true]), new(2, "部室", "Clubroom", new bool[5]),
        new(3, "プール", "Pool", new bool[5]), new(4, "教室", "Classroom", [true, true, true, true, true])
    ], static row => row.id);
    static readonly BuiltTable<MRankingPointRewardData> rankingRewards = new(MakeRankingRewards, static row => row.id);

    public static MAnimationData? GetMAnimation(int id) => animations[id];
    public static IEnumerable<MAnimationData> GetMAnimationAllDatas() => animations.Rows;
    public static MCardOffsetData? GetMCardOffset(int id) => cardOffsets[id];
    public static IEnumerable<MCardOffsetData> GetMCardOffsetAllDatas() => cardOffsets.Rows;
    public static MCharacterIdleActionData? GetMCharacterIdleAction(int id) => idleActions[id];
    public static IEnumerable<MCharacterIdleActionData> GetMCharacterIdleActionAllData() => idleActions.Rows;
    public static MCharacterVoiceData? GetMCharacterVoice(int heroineId) => characterVoices[heroineId];
    public static IEnumerable<MCharacterVoiceData> GetMCharacterVoiceAllDatas() => characterVoices.Rows;
    public static MCommentTemplateData? GetMCommentTemplate(int id) => commentTemplates[id];
    public static IEnumerable<MCommentTemplateData> GetMCommentTemplateAllDatas() => commentTemplates.Rows;
    public static MCommentWordData? GetMCommentWord(int id) => derived.CommentWords[id];
    public static IEnumerable<MCommentWordData> GetMCommentWordAllDatas() => derived.CommentWords.Rows;
    public static MStampData? GetMStamp(int id) => stamps[id];
    public static IEnumerable<MStampData> GetMStampAllDatas() => stamps.Rows;
    public static MDatingRankRateDummyData? GetMDatingRankRateDummy(int id) => datingRanks[id];
    public static IEnumerable<MDatingRankRateDummyData> GetMDatingRankRateDummyAllDatas() => datingRanks.Rows;
    public static MHomeStagePlacementData? GetMHomeStagePlacement(int id) => stagePlacements[id];
    public static IEnumerable<MHomeStagePlacementData> HomeStagePlacementAllDatas() => stagePlacements.Rows;
    public static MRankingPointRewardData? GetMRankingPointReward(int id) => rankingRewards[id];
    public static IEnumerable<MRankingPointRewardData> GetMRankingPointRewardAllDatas() => rankingRewards.Rows;

    /// <summary>No place is set: the home's people look where the scene says.</summary>
    public static MHomePositionData? GetMHomePosition(int id) => null;
    public static MHomePositionData? GetMHomePosition(int characterId, int positionId) => null;
    public static IEnumerable<MHomePositionData> GetMHomePositionAllDatas() => [];

    /// <summary>
    /// The battle and gacha voices of a character's heroine, indexed by <c>eCharacterVoiceType</c>. Nothing calls it.
    /// </summary>
    public static IReadOnlyList<int> GetMCharacterVoiceList(int characterId) =>
        GetMCharacter(characterId) is { } character && voiceIds.Value.TryGetValue(character.HeroineId, out var ids)
            ? ids[1..36]
            : [];

    /// <summary>
    /// The numbers of each heroine, by the first number of her line, which is her id. That id stays
    /// at index 0 of the array, so the voices begin at 1, and ids[1..36] above yields 35 numbers,
    /// one for each value of eCharacterVoiceType. A cell that is no number or a repeated id throws,
    /// and Lazy throws the same exception again at later uses.
    /// </summary>
    static readonly Lazy<Dictionary<int, int[]>> voiceIds = new(static () => TableText.Lines("character_voices")
        .Select(static line => Array.ConvertAll(line, int.Parse)).ToDictionary(static ids => ids[0]));

    /// <summary>
    /// Numbers the words from 1 in the order in which ProfileComments gives them, so that order
    /// decides the ids.
    /// </summary>
    static IReadOnlyList<MCommentWordData> MakeCommentWords()
    {
        var all = ProfileComments.Words(HeroineUtility.GetPersonalName);
        return [.. all.Select(static (word, i) => new MCommentWordData(i + 1, word))];
    }

    static IReadOnlyList<MCharacterVoiceData> ReadCharacterVoices()
    {
        // The numbers are passed by reflection, which spares writing out a long argument list.
        // Single throws unless exactly one public constructor takes more than one parameter.
        var constructor = typeof(MCharacterVoiceData).GetConstructors().Single(made => made.GetParameters().Length > 1);
        // The whole line, id included, becomes the arguments. It must have as many numbers as the
        // constructor has parameters, in the same order, or Invoke throws.
        return [.. voiceIds.Value.Values.Select(ids => (MCharacterVoiceData)constructor.Invoke([.. ids.Cast<object>()]))];
    }

    /// <summary>
    /// Reads three kinds of lines, told apart by their first cell: a shared list of endings, rules
    /// about what follows what, and runs of paths with consecutive ids.
    /// </summary>
    static IReadOnlyList<MAnimationData> ReadAnimations()
    {
        string[] faces = [];
        // Sorted, so that the rows come out by id whatever the order of the lines. A later line
        // replaces the path of an id that is already there.
        var paths = new SortedDictionary<int, string>();
        var next = new Dictionary<int, int>();
        foreach (var line in TableText.Lines("animations"))
        {
            switch (line[0])
            {
                case "faces":
                    // Holds for the lines below it until another such line comes, so it must stand
                    // above those that refer to it.
                    faces = line[1..];
                    break;
                case "next":
                    foreach (var rule in line[1..])
                        AddNext(rule, next);
                    break;
                default:
                    // The cells are the first id, the start of the path and the endings. With 10,
                    // "a_", "x" and "y", id 10 gets "a_x.anim" and 11 gets "a_y.anim".
                    var id = int.Parse(line[0]);
                    foreach (var ending in line[2] == "faces" ? faces : line[2..])
                        paths[id++] = $"{line[1]}{ending}.anim";
                    break;
            }
        }
        // Successors are looked up only after all lines are read, so their rules may stand
        // anywhere. An id without a rule gets 0, and a rule for an id without a path has no
        // effect.
        return [.. paths.Select(path =>
            new MAnimationData(path.Key, 0, 0, 0, path.Value, next.GetValueOrDefault(path.Key), 0))];
    }

    /// <summary>"600": followed by 601; "1333-1339": each by the one after it; "656>655": by another.</summary>
    static void AddNext(string rule, Dictionary<int, int> next)
    {
        // The arrow is tested first, because the code below expects only numbers and hyphens.
        if (rule.Split('>') is [var from, var to])
        {
            next[int.Parse(from)] = int.Parse(to);
            return;
        }
        // A single number is both the first and the last end, so the loop runs once. "1333-1339"
        // writes seven entries, the last being 1339 to 1340.
        var ends = Array.ConvertAll(rule.Split('-'), int.Parse);
        for (var id = ends[0]; id <= ends[^1]; id++)
            next[id] = id + 1;
    }

    /// <summary>Three for each of eight characters, without the seventh's last.</summary>
    static IReadOnlyList<MCharacterIdleActionData> MakeIdleActions()
    {
        // The voice of the first character for each of the three actions; the other characters'
        // voices follow one by one.
        int[] firstVoices = [503522, 503530, 503546];
        // Id 5 gives character 2, action 2 and voice 503530 + 2 - 1 = 503531. Leaving out 21,
        // character 7's action 3, keeps the ids after it in step with the formula.
        return [.. from id in Enumerable.Range(1, 24)
                   where id != 21
                   let character = (id - 1) / 3 + 1
                   let action = (id - 1) % 3 + 1
                   select new MCharacterIdleActionData(id, character, $"テスト : chara {character}, no {action}", action,
                       firstVoices[action - 1] + character - 1)];
    }

    static IReadOnlyList<MRankingPointRewardData> MakeRankingRewards()
    {
        (eRewardTypes Type, int Id, int Quantity)[] cycle =
        [
            (eRewardTypes.Money, 0, 5000), (eRewardTypes.Crystal, 1, 20), (eRewardTypes.Item, 218, 20),
            (eRewardTypes.Item, 13, 20), (eRewardTypes.Item, 17, 20)
        ];
        // The remainder picks the reward, so row 1 starts at the second entry, the crystals, and
        // the money at index 0 falls on each fifth row. Row 5 has 500 and 5000 of money; the last
        // row has 10000.
        return [.. Enumerable.Range(1, 100)
            .Select(n =>
                new MRankingPointRewardData(n, 100 * n, (int)cycle[n % 5].Type, cycle[n % 5].Id, cycle[n % 5].Quantity))];
    }
}
