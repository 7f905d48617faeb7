using System.Globalization;
using System.Reflection;

namespace Nerith.General;

/// <summary>Reads the program's own text tables: words divided by blanks; lines that begin with # explain.</summary>
static class TableText
{
    public static IEnumerable<string[]> Lines(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream(name + ".txt")
            ?? throw new FileNotFoundException($"The program lacks its table {name}.");
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
            if (line.Length > 0 && line[0] != '#')
                yield return line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    public static IEnumerable<int[]> Numbers(string name) =>
        Lines(name).Select(static words => Array.ConvertAll(words, static word => int.Parse(word, CultureInfo.InvariantCulture)));

    /// <summary>For tables in which a word alone on its line names the rows below it.</summary>
    public static IEnumerable<(string Section, string[] Words)> Sections(string name)
    {
        var section = "";
        foreach (var words in Lines(name))
            if (words is [var heading])
                section = heading;
            else
                yield return (section, words);
    }
}
