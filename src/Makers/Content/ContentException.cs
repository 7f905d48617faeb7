namespace Nerith.Makers.Content;

/// <summary>Faults in authored files. The message has a line for each: "file(line): error: text".</summary>
public sealed class ContentException(IEnumerable<string> faults) : Exception(string.Join('\n', Grouped(faults)))
{
    const string Mark = ": error: ";

    /// <summary>Joins faults with the same text, as when something that every step needs is not installed.</summary>
    static IEnumerable<string> Grouped(IEnumerable<string> faults) =>
        from fault in faults.Distinct()
        group fault by fault[(fault.IndexOf(Mark, StringComparison.Ordinal) + Mark.Length)..] into alike
        let others = alike.Count() - 1
        select others > 2 ? $"{alike.First()} (and so for {others} more)" : string.Join('\n', alike);
}
