using System.Globalization;

namespace Nerith.General;

/// <summary>Reads numbers and names out of texts, with an answer for those that hold none.</summary>
public static class StringSupport
{
    public static int ToInt(this string? text, int otherwise) => ToInt(text) ?? otherwise;

    public static int? ToInt(this string? text, int? otherwise = null) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    /// <summary>The value with exactly this name.</summary>
    public static T Parse<T>(this string? text, T otherwise) where T : struct, Enum =>
        Enum.GetNames<T>().Contains(text) ? Enum.Parse<T>(text!) : otherwise;
}
