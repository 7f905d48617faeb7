namespace Nerith.Rules;

/// <summary>The experience at which each level begins. A curve without rows answers null.</summary>
public sealed class GrowthCurve
{
    readonly Dictionary<int, MGrowthExp> stages = [];

    internal GrowthCurve(IEnumerable<MGrowthExp> rows)
    {
        Rows = [.. rows.OrderBy(static row => row.Level)];
        foreach (var row in Rows)
            stages.TryAdd(row.Level, row);
    }

    /// <summary>In ascending level.</summary>
    public IReadOnlyList<MGrowthExp> Rows { get; }

    public MGrowthExp? Stage(int level) => stages.GetValueOrDefault(level);

    public int? LevelAt(int exp) => Rows.LastOrDefault(row => row.Exp <= exp)?.Level;

    /// <summary>How far the present level has come: 0 below the first row, 1 from the last one on.</summary>
    public float? ProgressAt(int exp)
    {
        var reached = Rows.TakeWhile(row => row.Exp <= exp).Count();
        if (Rows.Count == 0)
            return null;
        if (reached == 0)
            return 0;
        if (reached == Rows.Count)
            return 1;
        return (exp - Rows[reached - 1].Exp) / (float)(Rows[reached].Exp - Rows[reached - 1].Exp);
    }

    /// <summary>
    /// Where a gain leads. Experience ends where the highest level begins, and nobody ever loses any.
    /// </summary>
    public (int Level, int Exp) Grow(int level, int exp, int gain, int maxLevel = int.MaxValue)
    {
        if (Rows.LastOrDefault(row => row.Level <= maxLevel) is not { } top)
            return (level, exp);
        var total = (int)Math.Max(exp, Math.Min((long)exp + gain, top.Exp));
        return (Math.Max(level, Math.Min(LevelAt(total) ?? level, top.Level)), total);
    }
}

/// <summary>Finds the curve by which something grows.</summary>
public static class GrowthCurves
{
    static readonly GrowthCurve none = new([]);

    public static GrowthCurve Curve(this MasterTables master, eExpType type) =>
        master.Derive(Sort).GetValueOrDefault(type, none);

    static Dictionary<eExpType, GrowthCurve> Sort(MasterTables master) => master.Rows<MGrowthExp>()
        .GroupBy(static row => (eExpType)row.Type).ToDictionary(static rows => rows.Key, static rows => new GrowthCurve(rows));
}
