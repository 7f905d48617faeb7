namespace Nerith.UI;

/// <summary>
/// Stands on a control at which the tutorial can point. It makes the copy that an <see cref="EmphasisLayer"/> lifts above its
/// guard; while the copy lives, the back key does nothing. In a template: <c>sourceObject="."</c> and a <c>&lt;Highlight/&gt;</c> inside.
/// </summary>
[OnQuad]
public abstract class TutorialEmphasis : Component
{
    [Authored] readonly Scenode? sourceObject = null;

    /// <summary>The copy is put beside this one; without it, straight on the canvas.</summary>
    [Authored] Scenode? parent;

    BackButtonManager.Handle? handle;

    [Authored] protected Scenode? HighlightObject { get; } = null;

    /// <summary>A copy of the source that covers it exactly; none without a source.</summary>
    public virtual Scenode? CreateTutorialClone()
    {
        if (sourceObject.Alive()?.Transform is not Quadnode source)
            return null;
        var copy = source.Node.Clone();
        var place = (Quadnode)copy.Transform;
        // One that glides in whenever it is activated has just set out again, and goes the rest of its way from there.
        var setOut = place.AnchoredPosition - source.AnchoredPosition;
        // Hung on a point, it keeps its size under any parent.
        (place.AnchorMin, place.AnchorMax, place.SizeDelta) = (new(0.5f), new(0.5f), source.Rect.Size);
        place.LocalPosition = source.LocalPosition + new Vector3(setOut, 0);
        copy.SetParent(parent.Alive()?.Parent ?? source.Root.Node, keepWorld: true);
        foreach (var button in copy.AllBelow<Button>(inactive: true))
            // Whoever points at the control does its work, which the copy must not do a second time.
            button.Clicked.Unbind();
        copy.Below<TutorialEmphasis>(inactive: true)?.RejectBackAction();
        return copy;
    }

    public void SetParent(Scenode? beside) => parent = beside;

    public void SetHighLight(bool isActive) => HighlightObject.Alive()?.ActiveSelf = isActive;

    public void RejectBackAction() => handle ??= BackButtonManager.RegisterBackAction(null);

    /// <summary>Gives the back key free early, for a step that points at the back button itself.</summary>
    public void RestoreBackAction()
    {
        handle?.Dispose();
        handle = null;
    }

    protected override void OnDestroy() => RestoreBackAction();
}

/// <summary>A button at which the tutorial can point.</summary>
public sealed class TutorialEmphasisButton : TutorialEmphasis
{
    [Authored] ButtonEx? buttonEx;

    /// <summary>The one that was named, else the one beside it.</summary>
    public ButtonEx? Button => buttonEx ?? Node.Get<ButtonEx>();

    public void SetButton(ButtonEx button) => buttonEx = button;

    public Scenode? GetHightLightObject() => HighlightObject;

    /// <summary>Leaves a highlighted copy as the only thing to tap; the tap ends the emphasis and presses the button itself.</summary>
    /// <param name="emphasize">A layer's <see cref="EmphasisLayer.EmphasisToggle"/>, which keeps the copy where it is.</param>
    /// <param name="tapped">Runs before the button's own work.</param>
    public void LeadTo(Action<Scenode?> emphasize, Action? tapped = null)
    {
        var copy = CreateTutorialClone()!.Below<TutorialEmphasisButton>()!;
        foreach (var (icon, original) in copy.Node.AllBelow<ItemIcon>(inactive: true).Zip(Node.AllBelow<ItemIcon>(inactive: true)))
            Mirror(icon, original);
        emphasize(copy.Node);
        copy.SetHighLight(true);
        copy.AddTutorialEmphasisButtonEvent().Take(1).Subscribe(_ =>
        {
            emphasize(null);
            tapped?.Invoke();
            Button.Alive()?.Clicked.Invoke();
        });
    }

    public Observable<Unit> AddTutorialEmphasisButtonEvent() => (Button?.Clicked ?? Observable.Never<Unit>()).TakeUntilDestroy(this);

    /// <summary>A copy has the marks of its original already, but neither its picture nor any use for a long press.</summary>
    static void Mirror(ItemIcon copy, ItemIcon original)
    {
        copy.SetItemType(original.Type);
        copy.ItemID = original.ItemID;
        copy.LongClick = null;
        if (original.ItemID > 0)
            copy.ReflectIcon();
    }
}

/// <summary>A toggle at which the tutorial can point.</summary>
public sealed class TutorialEmphasisToggle : TutorialEmphasis
{
    [Authored] readonly ToggleEx? toggleEx = null;

    ToggleEx? Toggle => toggleEx ?? Node.Get<ToggleEx>();

    public bool IsOn() => Toggle is { IsOn: true };

    public Observable<bool> AddTutorialEmphasisToggleEvent() => (Toggle?.Changed ?? Observable.Never<bool>()).TakeUntilDestroy(this);
}

/// <summary>A panel or icon that the tutorial only shows.</summary>
public sealed class TutorialEmphasisScenode : TutorialEmphasis;
