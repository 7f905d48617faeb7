/*
 * Looks words up in the dictionary that Reader builds from the table; a missing table gives an
 * empty dictionary. GetWord and GetWordFormat throw for a missing word, while GetWordInspector
 * returns an empty text.
 */
using System.Globalization;

namespace Nerith;

/// <summary>Words by key, from the built-in table "word_data".</summary>
public static class WordManager
{
    static readonly PerGame<Dictionary<string, string>> words =
        new(static () => Reader.CreateDictionary(ResourceLoader.Load<byte[]>("word_data") ?? []));

    public static void Init() => _ = words.Value;

    /// <summary>
    /// A key whose text is empty counts as missing.
    /// </summary>
    public static string GetWord(string key) =>
        words.Value.GetValueOrDefault(key) is { Length: > 0 } word ? word : throw new KeyNotFoundException("keyがありません");

    public static string GetWordFormat(string key, params object?[] arguments) =>
        string.Format(CultureInfo.InvariantCulture, GetWord(key), arguments);

    public static string GetWordInspector(string key) => words.Value.GetValueOrDefault(key)?.Replace("\"", "") ?? "";
}
