namespace Nerith.General;

/// <summary>The plain text of a common dialog.</summary>
public sealed class TextParts : Component
{
    [Authored] readonly Text message = null!;

    public void Set(TextPartsArgument argument) => message.Value = argument.Message;
}

/// <summary>A long text, or several paragraphs, to scroll through.</summary>
public sealed class TextScrollParts : Component
{
    const int FramesToSettle = 3;

    [Authored] readonly ScrollView scroll = null!;
    [Authored] readonly Text paragraph = null!;

    public void Set(TextScrollPartsArgument argument)
    {
        var (messages, anchor) = argument.Messages is { Count: > 0 } all
            ? (all, Alignment.UpperLeft)
            : ([argument.Message], argument.Anchor);
        paragraph.Alignment = anchor;
        for (var i = 0; i < messages.Count; i++)
            (i == 0 ? paragraph : paragraph.Node.Clone().Get<Text>()!).Value = messages[i];
        Run(Report(argument.ScrollChange));
    }

    IEnumerator<Wait> Report(ActionObservable<float> change)
    {
        for (var i = 0; i < FramesToSettle; i++)
            yield return Wait.Frame;
        var bar = scroll.VerticalBar!;
        bar.Changed.Subscribe(change.Invoke).AddTo(this);
        change.Invoke(bar.Node.ActiveSelf ? bar.Value : 0);
    }
}

/// <summary>Cells side by side.</summary>
public class IconLineParts : Component
{
    [Authored] readonly Scenode cells = null!;

    public void Set(IconLinePartsArgument argument)
    {
        foreach (var element in argument.Array)
        {
            var cell = argument.Prefab.Instantiate(cells);
            argument.InitPrefab?.Invoke(cell, element);
            if (argument.AutoClickAdd)
                cell.Below<Button>()?.Clicked.Subscribe(_ => argument.OnClickEkement?.Invoke(cell, element)).AddTo(cell);
        }
    }
}

/// <summary>Cells in rows that scroll.</summary>
public sealed class IconGridParts : IconLineParts;
