namespace Nerith.Engine;

/// <summary>The Japanese rules for where a line may end. Words of letters and digits stay whole.</summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；？！!?,.:;)]}）］｝〕〉》」』】〙〗〟’”»゛゜´｀ヽヾゝゞ々〻ー－ｰ～〜‐‑–"
        + "ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ｡､･ｧｨｩｪｫｬｭｮｯﾞﾟ｣%％°℃‰′″";
    const string NeverLast = "([{（［｛〔〈《「『【〘〖〝‘“«｢¥￥$＄£￡#＃№";
    const string Together = "…‥—―─";

    /// <summary>Whether a line may end before the character at this index.</summary>
    public static bool IsAllowed(string text, int index)
    {
        char before = text[index - 1], after = text[index];
        if (char.IsLowSurrogate(after) || before == '\u00A0'
            || after is '\u00A0' or '\u200D' or (>= '\uFE00' and <= '\uFE0F') || before == '\u200D')
            return false;
        if (char.IsWhiteSpace(after))
            return false;
        if (char.IsWhiteSpace(before))
            return true;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || Together.Contains(before) && before == after)
            return false;
        return !(IsWord(before) && IsWord(after)) || before == '-' && index > 1 && char.IsLetter(text[index - 2]);
    }

    static bool IsWord(char character) =>
        character < '\u2E80'
            && character is not ('…' or '‥' or '—' or '―' or '─' or '★' or '☆' or '●' or '○' or '■' or '□' or '→' or '←');
}
