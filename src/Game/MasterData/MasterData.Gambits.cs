/*
 * Turns the lines of the gambits table into conditions, marked "if", and actions, marked "do".
 * Gambits selects lines by that first cell, parses the cells in between as numbers and passes the
 * last one as the name.
 */
namespace Nerith.General;

// The conditions and actions that the rules of automatic fighting are made of.
public sealed partial class MasterData
{
    static readonly BuiltTable<MBattleGambitCondition> gambitConditions = new(static () =>
        [.. Gambits("if", static (n, name) => new MBattleGambitCondition(n[0], name, n[1], n[2], n[3], n[4]))],
            static row => row.Id);

    public static MBattleGambitCondition? GetMBattleGambitCondition(int id) => gambitConditions[id];
    public static IEnumerable<MBattleGambitCondition> GetMBattleGambitConditionAll() => gambitConditions.Rows;
    public static MBattleGambitAction? GetMBattleGambitAction(int id) => derived.GambitActions[id];
    public static IEnumerable<MBattleGambitAction> GetMBattleGambitActionAll() => derived.GambitActions.Rows;

    /// <summary>
    /// A name may hold {0}, which becomes the name of the skill in the third number; without such a
    /// skill the placeholder is just removed.
    /// </summary>
    static IReadOnlyList<MBattleGambitAction> MakeGambitActions() =>
        [.. Gambits("do",
            static (n, name) => new MBattleGambitAction(n[0], name.Replace("{0}", GetMSkill(n[2])?.Name), n[1], n[2]))];

    static IEnumerable<T> Gambits<T>(string kind, Func<int[], string, T> make) =>
        from line in TableText.Lines("gambits")
        where line[0] == kind
        select make(Array.ConvertAll(line[1..^1], int.Parse), line[^1]);
}
