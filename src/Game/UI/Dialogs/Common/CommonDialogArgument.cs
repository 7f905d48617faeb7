namespace Nerith.General;

/// <summary>The content of a common dialog. Parts that are null are hidden.</summary>
public sealed record CommonDialogArgument
{
    public string Title { get; init; } = "";
    public DialogLayer DialogLayer { get; init; }
    public OKButtonArgument OK { get; init; } = new();
    public CancelButtonArgument? Cancel { get; init; }
    public TextPartsArgument? Text { get; init; }
    public TextScrollPartsArgument? TextScroll { get; init; }
    public IconGridPartsArgument? IconGrid { get; init; }
    public IconLinePartsArgument? IconLine { get; init; }

    /// <summary>Whether the action cannot be undone. The OK button then has a warning colour.</summary>
    public bool IsDangerous { get; init; }

    /// <summary>Whether title and buttons get new texts; otherwise they keep those of the template.</summary>
    public bool IsTextOverride { get; init; } = true;
}

public interface IButtonArgument
{
    DialogResponse Responce { get; }

    /// <summary>The button's label. If it is empty, that of the template stays.</summary>
    string Text { get; }

    /// <summary>Runs when the button is pressed, before the dialog closes.</summary>
    Action? OnClick { get; }

    /// <summary>Enables and disables the button, which starts disabled. Null leaves it enabled.</summary>
    Observable<bool>? EnableObserver { get; }

    /// <summary>Whether the answer takes something from the player that does not come back; see <see cref="Control.Costs"/>.</summary>
    bool Costs => false;
}

public sealed record OKButtonArgument(string Text = "", Action? OnClick = null,
    DialogResponse Responce = DialogResponse.Confirm, Observable<bool>? EnableObserver = null, bool Costs = false)
    : IButtonArgument;

public sealed record CancelButtonArgument(string Text = "", Action? OnClick = null,
    DialogResponse Responce = DialogResponse.No, Observable<bool>? EnableObserver = null, bool Costs = false)
    : IButtonArgument;

public sealed record TextPartsArgument(string Message = "");

public sealed record TextScrollPartsArgument(string Message = "", Alignment Anchor = Alignment.UpperCenter)
{
    /// <summary>Paragraphs, in place of the one message.</summary>
    public IReadOnlyList<string>? Messages { get; init; }

    /// <summary>
    /// Reports how far the text is scrolled: from 1 at the top to 0 at the end. A text that needs no scrolling reports
    /// 0.
    /// </summary>
    public ActionObservable<float> ScrollChange { get; } = new();
}

/// <summary>A row of cells, one for each element of an array.</summary>
public record IconLinePartsArgument
{
    /// <summary>A text that replaces that of the dialog.</summary>
    public string Message { get; init; } = "";
    public required Scenode Prefab { get; init; }
    public IReadOnlyList<object> Array { get; init; } = [];
    public Action<Scenode, object>? InitPrefab { get; init; }

    /// <summary>Whether the first button of each cell calls <see cref="OnClickEkement"/>.</summary>
    public bool AutoClickAdd { get; init; }
    public Action<Scenode, object>? OnClickEkement { get; init; }
}

public sealed record IconGridPartsArgument : IconLinePartsArgument;
