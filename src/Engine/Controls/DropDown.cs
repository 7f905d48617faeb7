using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Shows one of several entries. When pressed, it opens the list of all.</summary>
public class DropDown : Control, IClick
{
    // The list lies over every screen, but under messages of the system.
    const int ListOrder = 900;

    List<string> options = [];
    List<Button> rows = [];
    Scenode? opened;
    int value, marked;

    /// <summary>Raised with the index of the entry on every change, whoever made it.</summary>
    [Authored] public AuthoredEvent<int> Changed { get; private set; } = new();

    /// <summary>The text that shows the chosen entry.</summary>
    [Authored] public Text Label { get; set; } = null!;

    /// <summary>The original of the open list: a node below the control that is switched off.</summary>
    [Authored] public Scenode List { get; set; } = null!;

    /// <summary>The original of a row in the list. The first text in it shows the entry.</summary>
    [Authored] public Button Row { get; set; } = null!;

    [Authored]
    public List<string> Options
    {
        get => options;
        set
        {
            options = value;
            Close();
            Value = this.value;
            Show();
        }
    }

    [Authored, DefaultValue(0)]
    public int Value
    {
        get => value;
        set
        {
            var next = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            if (next == this.value)
                return;
            this.value = next;
            Show();
            if (Node is { IsAwake: true })
                Changed.Invoke(next);
        }
    }

    public bool IsOpen => opened.Alive() is not null;

    public virtual void OnPointerClick(Pointer pointer) => OnSubmit();

    public override void OnSubmit()
    {
        if (IsOpen)
            Choose(marked);
        else if (TakesInput)
            Open();
    }

    public void Open()
    {
        if (IsOpen || options.Count == 0)
            return;
        Selection.Select(this);
        var layer = new Scenode("List", Node);
        ((Quadnode)layer.Transform).Stretch();
        layer.Add<Canvas>().Order = ListOrder;
        // A press beside the list closes it and does nothing else.
        var outside = new Scenode("Outside", layer);
        ((Quadnode)outside.Transform).SizeDelta = new(10000, 10000);
        outside.Add<HitArea>();
        outside.Add<Button>().Clicked.Subscribe(_ => Close());
        var list = List.Instantiate(layer);
        list.ActiveSelf = true;
        var original = list.FindBelow(Row.Node.Name)
            ?? throw new InvalidOperationException($"{this} has no row \"{Row.Node.Name}\" in its list.");
        rows = [.. options.Select((option, index) => MakeRow(original, option, index))];
        original.DestroyNow();
        opened = layer;
        Place((Quadnode)list.Transform);
        Mark(value);
    }

    /// <summary>Makes the list no longer than its rows, and opens it upwards where there is no room below.</summary>
    void Place(Quadnode list)
    {
        LayoutPass.Run();
        if (list.Node.Below<ScrollView>() is { } view)
            list.Height -= MathF.Max(0, ((Quadnode)view.Content.Parent!).Height - view.Content.Height);
        if (list.ToScreen(list.Rect.At(Vector2.Zero)).Y >= 0)
            return;
        list.AnchorMin = list.AnchorMin with { Y = 1 };
        list.AnchorMax = list.AnchorMax with { Y = 1 };
        list.Pivot = list.Pivot with { Y = 0 };
        list.AnchoredPosition *= new Vector2(1, -1);
    }

    public void Close()
    {
        opened.Alive()?.Destroy();
        opened = null;
        rows = [];
    }

    protected internal override bool OnMove(Vector2 direction)
    {
        if (!IsOpen || direction.Y == 0)
            return IsOpen;
        Mark(Math.Clamp(marked - (int)direction.Y, 0, rows.Count - 1));
        return true;
    }

    protected internal override bool OnKey(Key key, KeyModifiers modifiers)
    {
        if (key != Key.Escape || !IsOpen)
            return false;
        Close();
        return true;
    }

    protected internal override void OnDeselected() => Close();

    private protected override void Switch(bool on)
    {
        base.Switch(on);
        if (on)
            Show();
        else
            Close();
    }

    Button MakeRow(Scenode original, string option, int index)
    {
        var row = original.Instantiate(original.Parent).Get<Button>()!;
        row.Node.Name = $"{original.Name}-{index}";
        if (row.Node.Below<Text>(inactive: true) is { } text)
            text.Value = option;
        row.Clicked.Subscribe(_ => Choose(index));
        return row;
    }

    void Choose(int index)
    {
        Close();
        Value = index;
    }

    /// <summary>Highlights the entry that the keys would choose.</summary>
    void Mark(int index)
    {
        marked = index;
        for (var i = 0; i < rows.Count; i++)
            rows[i].LooksSelected = i == index;
        if (rows[index].Node.Above<ScrollView>() is { } view && view.Node.IsBelow(Node))
        {
            LayoutPass.Run();
            view.Reveal(rows[index].Quad);
        }
    }

    void Show()
    {
        if (Node is { IsAwake: true } && Label.Alive() is { } label)
            label.Value = value < options.Count ? options[value] : "";
    }
}
