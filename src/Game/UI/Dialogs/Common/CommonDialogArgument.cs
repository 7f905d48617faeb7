using Nerith.UI;

namespace Nerith.General;

/// <summary>What a common dialog shows; a part that is not given is hidden.</summary>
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

    /// <summary>What OK does cannot be undone; the button looks like it.</summary>
    public bool IsDangerous { get; init; }

    /// <summary>Without it the title and the buttons keep the texts of their template.</summary>
    public bool IsTextOverride { get; init; } = true;
}

public interface IButtonArgument
{
    DialogResponse Responce { get; }

    /// <summary>Empty keeps the label of the template.</summary>
    string Text { get; }

    /// <summary>Runs at the press, before the dialog closes.</summary>
    Action? OnClick { get; }

    /// <summary>With it the button is off until it says otherwise.</summary>
    Observable<bool>? EnableObserver { get; }
}

public sealed record OKButtonArgument(string Text = "", Action? OnClick = null, DialogResponse Responce = DialogResponse.Confirm,
    Observable<bool>? EnableObserver = null) : IButtonArgument;

public sealed record CancelButtonArgument(string Text = "", Action? OnClick = null, DialogResponse Responce = DialogResponse.No,
    Observable<bool>? EnableObserver = null) : IButtonArgument;

public sealed record ToastButtonArgument(string Text = Word.DIALOG_NEXT, Action? OnClick = null,
    DialogResponse Responce = DialogResponse.Confirm, Observable<bool>? EnableObserver = null) : IButtonArgument;

public sealed record TextPartsArgument(string Message = "");

public sealed record TextScrollPartsArgument(string Message = "", Alignment Anchor = Alignment.UpperCenter)
{
    /// <summary>Paragraphs, in place of the one message.</summary>
    public IReadOnlyList<string>? Messages { get; init; }

    /// <summary>How far the text is scrolled: 1 at its top, 0 at its end, and also for a text that is seen whole.</summary>
    public ActionObservable<float> ScrollChange { get; } = new();
}

/// <summary>A cell for each element, made from a template.</summary>
public record IconLinePartsArgument
{
    /// <summary>Takes the place of the dialog's text.</summary>
    public string Message { get; init; } = "";
    public required Scenode Prefab { get; init; }
    public IReadOnlyList<object> Array { get; init; } = [];
    public Action<Scenode, object>? InitPrefab { get; init; }

    /// <summary>Whether the first button of each cell calls <see cref="OnClickEkement"/>.</summary>
    public bool AutoClickAdd { get; init; }
    public Action<Scenode, object>? OnClickEkement { get; init; }
}

public sealed record IconGridPartsArgument : IconLinePartsArgument;
