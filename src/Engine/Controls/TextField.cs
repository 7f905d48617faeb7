using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Takes text from the player: by keyboard, by input method, and by pasting.</summary>
public class TextField : Control, IDrag
{
    readonly EditedText edited = new();
    string before = "", composing = "";
    int composingCaret, limit;
    Vector2 labelPosition;
    TextCaret? mark;

    /// <summary>Raised on every change of the text, whoever made it.</summary>
    [Authored] public AuthoredEvent<string> Changed { get; private set; } = new();

    /// <summary>Raised when the player has finished writing.</summary>
    [Authored] public AuthoredEvent<string> Ended { get; private set; } = new();

    /// <summary>The text that shows what is written. A long line moves within its parent.</summary>
    [Authored] public Text Label { get; set; } = null!;

    /// <summary>The text that is shown while the field is empty.</summary>
    [Authored] public Text? Placeholder { get; set; }

    [Authored, DefaultValue(Writing.Any)] public Writing Writing { get; set; }

    [Authored, DefaultValue(false)] public bool HasLines { get; set; }

    /// <summary>The most characters; 0 for no limit.</summary>
    [Authored, DefaultValue(0)]
    public int Limit
    {
        get => limit;
        set
        {
            limit = value;
            edited.Limit = limit > 0 ? limit : int.MaxValue;
            Value = edited.Text;
        }
    }

    /// <summary>Decides which characters are accepted, beyond <see cref="Writing"/>.</summary>
    public Func<char, bool>? Allows { get; set; }

    public bool IsEditing { get; private set; }

    [Authored, DefaultValue("")]
    public string Value
    {
        get => edited.Text;
        set => Edit(() => edited.Text = value ?? "");
    }

    public override void OnPointerDown(Pointer pointer)
    {
        base.OnPointerDown(pointer);
        if (!TakesInput)
            return;
        Selection.Select(this);
        Edit(() => edited.MoveTo(IndexUnder(pointer), selects: false));
    }

    bool IDrag.Wants(Pointer pointer) => IsEditing && MathF.Abs(pointer.Delta.X) >= MathF.Abs(pointer.Delta.Y);

    void IDrag.OnDrag(Pointer pointer)
    {
        if (IsEditing)
            Edit(() => edited.MoveTo(IndexUnder(pointer), selects: true));
    }

    protected internal override void OnSelected()
    {
        IsEditing = true;
        before = Value;
        labelPosition = Label.Quad.AnchoredPosition;
        edited.MoveTo(Value.Length, selects: false);
        Show();
        RefreshState();
    }

    protected internal override void OnDeselected()
    {
        IsEditing = false;
        composing = "";
        Label.Quad.AnchoredPosition = labelPosition;
        TextEntry.End();
        Show();
        RefreshState();
        Ended.Invoke(Value);
    }

    protected internal override void OnText(string text)
    {
        composing = "";
        Write(text);
    }

    protected internal override void OnComposition(string text, int caret)
    {
        composing = text;
        composingCaret = Math.Clamp(caret, 0, text.Length);
        Show();
    }

    /// <summary>Takes nearly every key while the player writes.</summary>
    protected internal override bool OnKey(Key key, KeyModifiers modifiers)
    {
        // While the input method is composing, keys belong to it.
        if (composing.Length > 0)
            return true;
        if (key is Key.Tab || key is Key.Up or Key.Down && !HasLines)
            return false;
        var isCommand = (modifiers & KeyModifiers.Command) != 0;
        if (isCommand && key == Key.V)
            Write(Clipboard.Text);
        else if (isCommand)
            Edit(() => Command(key));
        else if (key == Key.Enter && HasLines)
            Write("\n");
        else if (key is Key.Enter or Key.Escape)
        {
            // An empty field has nothing to go back to, and what was written there would only be lost.
            if (key == Key.Escape && before != "")
                Value = before;
            Selection.Select(null);
        }
        else
            Edit(() => Move(key, (modifiers & KeyModifiers.Shift) != 0));
        return true;
    }

    private protected override bool IsOnNow => IsEditing;

    private protected override void Switch(bool on)
    {
        base.Switch(on);
        if (on)
            Show();
    }

    void Move(Key key, bool selects)
    {
        switch (key)
        {
            case Key.Left or Key.Right:
                edited.Step(key == Key.Right, selects);
                break;
            case Key.Home or Key.End:
                edited.MoveTo(key == Key.Home ? 0 : Value.Length, selects);
                break;
            case Key.Up or Key.Down:
                var line = Label.CaretAt(edited.Caret);
                var step = key == Key.Up ? line.Height : -line.Height;
                edited.MoveTo(Label.IndexAt(line.Center + new Vector2(0, step)), selects);
                break;
            case Key.Backspace or Key.Delete:
                edited.Delete(after: key == Key.Delete);
                break;
        }
    }

    void Command(Key key)
    {
        if (key is Key.C or Key.X && Writing != Writing.Secret && edited.Selected.Length > 0)
        {
            Clipboard.Text = edited.Selected;
            if (key == Key.X)
                edited.Write("");
        }
        else if (key == Key.A)
            edited.SelectAll();
    }

    void Write(string text)
    {
        var line = HasLines ? text.ReplaceLineEndings("\n") : text.ReplaceLineEndings(" ");
        Edit(() => edited.Write(string.Concat(line.Where(IsAllowed))));
    }

    /// <summary>Makes a change, shows it, and raises <see cref="Changed"/> if the text is a new one.</summary>
    void Edit(Action edit)
    {
        var former = Value;
        edit();
        Show();
        if (Value != former && Node is { IsAwake: true })
            Changed.Invoke(Value);
    }

    bool IsAllowed(char character) => Writing switch
    {
        Writing.Digits => char.IsAsciiDigit(character),
        Writing.LettersAndDigits => char.IsAsciiLetterOrDigit(character),
        _ => !char.IsControl(character) || character == '\n'
    } && Allows?.Invoke(character) != false;

    int IndexUnder(Pointer pointer) =>
        Label.Quad.FromScreen(pointer.Position) is { } point ? Label.IndexAt(point) : edited.Caret;

    void Show()
    {
        if (Node is not { IsAwake: true } || Label.IsGone())
            return;
        var shown = Writing == Writing.Secret ? new string('●', Value.Length) : Value;
        Label.IsLiteral = true;
        Label.Wraps = HasLines;
        Label.Overflow = IsEditing ? Overflow.Spill : Overflow.Ellipsis;
        Label.Value = composing.Length == 0 ? shown : shown[..edited.From] + composing + shown[edited.To..];
        if (Placeholder.Alive() is { } placeholder)
            placeholder.Node.ActiveSelf = Label.Value.Length == 0;
        ShowCaret();
    }

    void ShowCaret()
    {
        mark = mark.Alive() ?? Label.Node.Add<TextCaret>();
        mark.Enabled = IsEditing;
        if (!IsEditing)
            return;
        var start = edited.From;
        var index = composing.Length == 0 ? edited.Caret : start + composingCaret;
        mark.Show(Label, index, composing.Length == 0 ? (start, edited.To) : default, (start, start + composing.Length));
        var line = Label.CaretAt(index);
        if (!HasLines && Label.Quad.Parent is Quadnode window)
        {
            // A line that is too long moves until the caret is visible.
            var seen = Label.Quad.LocalPosition.X + line.X;
            Label.Quad.AnchoredPosition += new Vector2(Math.Clamp(seen, window.Rect.X, window.Rect.Right - 2) - seen, 0);
        }
        var low = Label.Quad.ToScreen(new(line.X, line.Y));
        var high = Label.Quad.ToScreen(new(line.X, line.Top));
        TextEntry.Begin(new Rect(low.X, low.Y, 1, high.Y - low.Y));
    }
}

/// <summary>The characters that a field accepts.</summary>
public enum Writing
{
    Any,
    /// <summary>Latin letters and digits.</summary>
    LettersAndDigits,
    Digits,
    /// <summary>Anything, shown as dots.</summary>
    Secret
}
