using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// A text with a caret and a selection, which can be written into. A character that consists of several code points is
/// never cut in two.
/// </summary>
sealed class EditedText
{
    string text = "";

    /// <summary>The text. When it is replaced, the caret stays where it is, as far as the text goes.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = Cut(value, Limit);
            Anchor = Math.Min(Caret, text.Length);
            Caret = Anchor;
        }
    }

    public int Limit { get; set; } = int.MaxValue;

    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the same as the caret when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);

    public int To => Math.Max(Caret, Anchor);

    public string Selected => text[From..To];

    /// <summary>Replaces the selection by a text, as far as the limit allows.</summary>
    public void Write(string written) => Replace(From, To, Cut(written, Limit - text.Length + To - From));

    /// <summary>Deletes the selection, or else the character before or after the caret.</summary>
    public void Delete(bool after)
    {
        if (From != To)
            Replace(From, To, "");
        else if (after)
            Replace(Caret, Next(Caret), "");
        else
            Replace(Previous(Caret), Caret, "");
    }

    public void MoveTo(int index, bool selects)
    {
        Caret = Math.Clamp(index, 0, text.Length);
        if (!selects)
            Anchor = Caret;
    }

    /// <summary>
    /// Moves the caret by one character. If that ends a selection, the caret moves to the end of it instead.
    /// </summary>
    public void Step(bool forwards, bool selects)
    {
        if (From != To && !selects)
            MoveTo(forwards ? To : From, selects);
        else
            MoveTo(forwards ? Next(Caret) : Previous(Caret), selects);
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = text.Length;
    }

    void Replace(int from, int to, string with)
    {
        text = text[..from] + with + text[to..];
        Anchor = from + with.Length;
        Caret = Anchor;
    }

    static string Cut(string text, int limit)
    {
        if (text.Length <= limit)
            return text;
        var end = 0;
        while (true)
        {
            var next = end + StringInfo.GetNextTextElementLength(text, end);
            if (next > limit)
                return text[..end];
            end = next;
        }
    }

    int Next(int index) => index < text.Length ? index + StringInfo.GetNextTextElementLength(text, index) : index;

    int Previous(int index)
    {
        var start = 0;
        while (Next(start) < index)
            start = Next(start);
        return start;
    }
}
