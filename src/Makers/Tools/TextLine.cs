namespace Nerith.Makers.Tools;

/// <summary>
/// A line of an authored text file, split into words, with its file and number for messages.
/// </summary>
/// <param name="Indent">How many blanks it begins with.</param>
public sealed record TextLine(string File, int Number, int Indent, string[] Words)
{
    /// <summary>
    /// Leaves out empty lines and comments. A colour or a sharp has a "#" too, but a comment's has a blank after it.
    /// </summary>
    public static IEnumerable<TextLine> Read(string path) =>
        from line in System.IO.File.ReadLines(path).Index()
        let words = line.Item.Words().TakeWhile(word => word != "#").ToArray()
        where words.Length > 0
        select new TextLine(Path.GetFileName(path), line.Index + 1, line.Item.Length - line.Item.TrimStart(' ').Length, words);

    /// <summary>Calls a function for each line of a file. Faults name the file and line.</summary>
    public static void ReadEach(string path, Action<TextLine> take)
    {
        foreach (var line in Read(path))
            line.Try(() => take(line));
    }

    /// <summary>Reads a table: one value for each line.</summary>
    public static List<T> ReadAll<T>(string path, Func<string[], T> read) =>
        [.. Read(path).Select(line => line.Try(() => read(line.Words)))];

    public InvalidDataException Fault(string text, Exception? cause = null) => new($"{File}:{Number}: {text}", cause);

    /// <summary>Runs a function that reads this line. Its exceptions become faults that name the line.</summary>
    public T Try<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is FormatException or ArgumentException or IndexOutOfRangeException or KeyNotFoundException)
        {
            throw Fault(error is IndexOutOfRangeException ? "a word is missing" : error.Message, error);
        }
    }

    public void Try(Action read) => Try(() =>
    {
        read();
        return true;
    });
}
