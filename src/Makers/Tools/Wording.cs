using System.Globalization;

namespace Nerith.Makers.Tools;

/// <summary>Reads the words of authored files. What is wrong with one is a <see cref="FormatException"/>.</summary>
public static class Wording
{
    public static string[] Words(this string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public static float ToNumber(this string word) =>
        float.TryParse(word, CultureInfo.InvariantCulture, out var number)
            ? number : throw new FormatException($"\"{word}\" is not a number");

    /// <summary>Looks up a name. If it is unknown, the message lists all names.</summary>
    public static T Named<T>(this IReadOnlyDictionary<string, T> all, string name, string kind) =>
        all.TryGetValue(name, out var found)
        ? found
        : throw new FormatException($"there is no {kind} \"{name}\"; there are {string.Join(", ", all.Keys)}");
}
