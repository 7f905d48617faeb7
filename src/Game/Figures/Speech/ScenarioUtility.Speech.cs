using System.Text.RegularExpressions;

namespace Nerith.Scenario;

// What moving mouths need of a text: its words without tags, and the shape of the mouth for each character.
public static partial class ScenarioUtility
{
    /// <summary>The facial id of each shape of the mouth, and the characters that are spoken with it.</summary>
    static readonly (int Id, string Characters)[] vowelDic =
    [
        (2, "あぁかさたなはやらわがざだアァカサタナハヤラワガザダＡａAa"),
        (3, "いぃきしちにひりぎじぢイィキシチニヒリギジヂＩｉIi"),
        (4, "うぅくすつぬふるぐずづウゥクスツヌフルグズヅＵｕUu"),
        (5, "えぇけせてねへれげぜでエぇケセテネヘレゲゼデＥｅEe"),
        (6, "おぉこそとのほろごぞどをオォコソトノホロゴゾドヲＯｏOo"),
        (54, ".んン、。？…まみむめもマミムメモばびぶべぼぱぴぷぺぽバビブベボパピプペポＭｍＮｎＢｂＰｐMmNnBbPp"),
    ];

    /// <summary>The length of a text without its tags. A bracket that is never closed counts as text.</summary>
    public static int stringLengthWithoutTag(string text) => Tags().Replace(text, "").Length;

    /// <summary>A text without its tags. It ends at a tag that is never closed.</summary>
    public static string TagRemover(string text)
    {
        var plain = Tags().Replace(text, "");
        var unclosed = plain.IndexOf('<');
        return unclosed < 0 ? plain : plain[..unclosed];
    }

    /// <summary>The face clip with which a character of a text is spoken, if any. Only tests call it.</summary>
    public static string? GetVowl(string prefix, char character) => vowelDic
        .Where(vowel => vowel.Characters.Contains(character))
        .Select(vowel => GetFacialStatus(prefix, vowel.Id))
        .FirstOrDefault(static status => status != "");

    // A mouth that babbles must not use up the game's own random numbers.
    public static string GetVowlRandam(string prefix) =>
        GetFacialStatus(prefix, vowelDic[Random.Shared.Next(vowelDic.Length)].Id);

    public static int GetMouthID(char character, int fallback)
    {
        foreach (var (id, characters) in vowelDic)
            if (characters.Contains(character))
                return id;
        return fallback;
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();
}
