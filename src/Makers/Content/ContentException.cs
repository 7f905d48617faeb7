namespace Nerith.Makers.Content;

/// <summary>What is wrong in authored files, a line for each fault: "file(line): error: text".</summary>
public sealed class ContentException(IEnumerable<string> faults) : Exception(string.Join('\n', Grouped(faults)))
{
    const string Mark = ": error: ";

    /// <summary>What a machine lacks stops many steps with the same words, and is told once.</summary>
    static IEnumerable<string> Grouped(IEnumerable<string> faults) =>
        from fault in faults.Distinct()
        group fault by fault[(fault.IndexOf(Mark, StringComparison.Ordinal) + Mark.Length)..] into alike
        let others = alike.Count() - 1
        select others > 2 ? $"{alike.First()} (and so for {others} more)" : string.Join('\n', alike);
}
