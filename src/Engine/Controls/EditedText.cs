using System.Globalization;

namespace Nerith.Engine;

/// <summary>A text with a caret: what writing, deleting and moving do to it. Characters of several parts are never cut in two.</summary>
sealed class EditedText
{
    string text = "";

    /// <summary>Setting it leaves the caret where it was, as far as the text goes.</summary>
    public string Text
    {
        get => text;
        set
        {
            text = Cut(value, Limit);
            Caret = Anchor = Math.Min(Caret, text.Length);
        }
    }

    public int Limit { get; set; } = int.MaxValue;

    public int Caret { get; private set; }

    /// <summary>The other end of what is selected; the caret's own place when nothing is.</summary>
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);

    public int To => Math.Max(Caret, Anchor);

    public string Selected => text[From..To];

    /// <summary>Puts something in the place of what is selected, as far as there is room.</summary>
    public void Write(string written) => Replace(From, To, Cut(written, Limit - text.Length + To - From));

    /// <summary>Deletes what is selected, or the character before or after the caret.</summary>
    public void Delete(bool after) =>
        Replace(From == To && !after ? Previous(Caret) : From, From == To && after ? Next(Caret) : To, "");

    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, text.Length);
        if (!selects)
            Anchor = Caret;
    }

    /// <summary>One character on; without selecting further, to the end of what is selected.</summary>
    public void Step(bool forwards, bool selects) =>
        MoveTo(From != To && !selects ? forwards ? To : From : forwards ? Next(Caret) : Previous(Caret), selects);

    public void SelectAll()
    {
        Anchor = 0;
        Caret = text.Length;
    }

    void Replace(int from, int to, string with)
    {
        text = text[..from] + with + text[to..];
        Caret = Anchor = from + with.Length;
    }

    static string Cut(string text, int limit)
    {
        if (text.Length <= limit)
            return text;
        var end = 0;
        while (end + StringInfo.GetNextTextElementLength(text, end) is var next && next <= limit)
            end = next;
        return text[..end];
    }

    int Next(int place) => place < text.Length ? place + StringInfo.GetNextTextElementLength(text, place) : place;

    int Previous(int place)
    {
        var start = 0;
        while (Next(start) is var next && next < place)
            start = next;
        return start;
    }
}
