using System.Text;

namespace Nerith.UI;

public partial class TextEx
{
    public enum TextType { normal, tagStart, tagEnd, newLine }

    /// <summary>A run of plain text, a tag or a line feed.</summary>
    public sealed class TextPart(string text, TextType type, int id)
    {
        public string Text { get; } = text;

        public TextType Type { get; set; } = type;

        /// <summary>The number of the part within the text.</summary>
        public int Id { get; } = id;

        /// <summary>The id of the closing tag for an opening one, and the other way round; −1 if there is none.</summary>
        public int PairId { get; set; } = -1;
    }

    /// <summary>Splits a text into parts. A tag without a partner counts as plain text.</summary>
    /// <param name="count">The number of the first part.</param>
    public static List<TextPart> GetPartitionText(string str, int count, bool tagCheck)
    {
        var parts = new List<TextPart>();
        for (var start = 0; start < str.Length; start += parts[^1].Text.Length)
        {
            var (length, type) = NextPart(str.AsSpan(start), tagCheck);
            parts.Add(new TextPart(str.Substring(start, length), type, count + parts.Count));
        }
        foreach (var end in parts.Where(part => part.Type == TextType.tagEnd))
        {
            var name = "<" + end.Text[2..^1];
            var open = parts.Where(part => part is { Type: TextType.tagStart, PairId: < 0 } && part.Id < end.Id);
            if (open.LastOrDefault(part => part.Text.Contains(name)) is { } start)
            {
                start.PairId = end.Id;
                end.PairId = start.Id;
            }
        }
        foreach (var part in parts.Where(part => part is { Type: TextType.tagStart or TextType.tagEnd, PairId: < 0 }))
            part.Type = TextType.normal;
        return parts;
    }

    /// <summary>The number of characters without tags and line feeds.</summary>
    public static int GetEffectiveLength(List<TextPart> list) =>
        list.Where(part => part.Type == TextType.normal).Sum(part => part.Text.Length);

    /// <summary>
    /// A text that is cut after so many characters: it closes the open tags and ends with the ellipsis.
    /// </summary>
    public string GetUpdateText(List<TextPart> list, int characterCountVisible)
    {
        var result = new StringBuilder();
        var open = new List<int>();
        var left = characterCountVisible;
        foreach (var part in list)
        {
            if (part.Type == TextType.normal && part.Text.Length >= left)
            {
                // Half of a surrogate pair would be shown as a box.
                result.Append(part.Text, 0, left > 0 && char.IsHighSurrogate(part.Text[left - 1]) ? left - 1 : left);
                break;
            }
            result.Append(part.Text);
            if (part.Type == TextType.normal)
                left -= part.Text.Length;
            else if (part.Type != TextType.newLine && !open.Remove(part.Id))
                open.Insert(0, part.PairId);
        }
        foreach (var id in open)
            result.Append(list.Find(part => part.Id == id)?.Text);
        return result.Append(OverString).ToString();
    }

    static (int Length, TextType Type) NextPart(ReadOnlySpan<char> rest, bool tagCheck)
    {
        if (rest[0] == '\n')
            return (1, TextType.newLine);
        if (tagCheck && rest[0] == '<')
        {
            var end = rest[1..].IndexOfAny('<', '>') + 1;
            if (end > 0 && rest[end] == '>')
                return (end + 1, rest[1] == '/' ? TextType.tagEnd : TextType.tagStart);
        }
        var next = rest[1..].IndexOfAny(tagCheck ? "\n<" : "\n");
        return (next < 0 ? rest.Length : next + 1, TextType.normal);
    }
}
