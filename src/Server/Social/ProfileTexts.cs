using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Nerith.Server;

/// <summary>Checks of the texts that players write and others read.</summary>
static partial class ProfileTexts
{
    /// <summary>A name or a nickname; the call fails if it is longer than the game lets anybody type.</summary>
    public static string Short(string text) => text.EnumerateRunes().Count() <= GameDefine.MAX_USERNAME_NUM ? text
        : throw new GameError(ErrorCode.RequestParameterIsIncomplete, "文字数が多すぎます");

    /// <summary>
    /// Whether a text has no forbidden word, in any case or width, and nothing that would change the layout instead of
    /// being shown.
    /// </summary>
    public static bool IsDecent(this MasterTables master, string text)
    {
        if (Steering().IsMatch(text))
            return false;
        var plain = Narrow(text).Normalize(NormalizationForm.FormKC);
        return !master.Rows<MNgWord>()
            .Any(row => row.Word != "" && plain.Contains(row.Word, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Makes full-width letters and signs ordinary ones. Where the program runs without the system's library for languages, as a
    /// player's folder for Linux does, <see cref="string.Normalize()"/> leaves them as they are.
    /// </summary>
    internal static string Narrow(string text) =>
        string.Concat(text.Select(static letter => letter is >= '！' and <= '～' ? (char)(letter - '！' + '!') : letter));

    /// <summary>Whether a text is a month and a day without leading zeros, such as "2/29".</summary>
    public static bool IsBirthday(string text) =>
        DateOnly.TryParseExact("2000/" + text, "yyyy/M/d", CultureInfo.InvariantCulture, DateTimeStyles.None, out var day)
        && text == $"{day.Month}/{day.Day}";

    /// <summary>
    /// Control and direction characters, line breaks, non-characters and tags; the joiner within an emoji is allowed.
    /// </summary>
    [GeneratedRegex(@"[\p{Cc}\p{Cf}\p{Zl}\p{Zp}\uFFFE\uFFFF-[\u200D]]|<[A-Za-z/#][^>]*>")]
    private static partial Regex Steering();
}
