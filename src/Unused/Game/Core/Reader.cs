/*
 * Turns lines of UTF-8 text into a dictionary. The overloads for bytes and for a path open a
 * stream, and the stream overload reads it to the end and closes it.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Nerith;

/// <summary>Reads a table of two columns, key and text, divided by commas outside of quotes.</summary>
public static partial class Reader
{
    public static Dictionary<string, string> CreateDictionary(byte[] bytes) => CreateDictionary(new MemoryStream(bytes));

    public static Dictionary<string, string> CreateDictionary(string path) => CreateDictionary(File.OpenRead(path));

    public static Dictionary<string, string> CreateDictionary(Stream stream)
    {
        using var reader = new StreamReader(stream, Encoding.UTF8);
        var words = new Dictionary<string, string>();
        while (reader.ReadLine() is { } line)
        {
            // A comma divides only if an even number of quotes follows it: a,"b,c" gives a and
            // "b,c". Later fields are ignored.
            var fields = Comma().Split(line);
            if (fields.Length < 2)
                throw new FormatException($"Line {words.Count + 1} has a key without a text: {line}");
            // Add throws on a repeated key.
            words.Add(fields[0], fields[1].Replace("\"", "").Replace("\\n", "\n"));
        }
        return words;
    }

    [GeneratedRegex(",(?=(?:[^\"]*\"[^\"]*\")*[^\"]*$)")]
    private static partial Regex Comma();
}
