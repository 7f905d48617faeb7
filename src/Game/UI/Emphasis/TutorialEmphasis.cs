namespace Nerith.UI;

/// <summary>
/// Allows the tutorial to point at a control. It makes the copy that an <see cref="EmphasisLayer"/> shows above its
/// guard. As long as the copy exists, the back key does nothing. In a template: <c>sourceObject="."</c> and a
/// <c>&lt;Highlight/&gt;</c> inside.
/// </summary>
[OnQuad]
public abstract class TutorialEmphasis : Component
{
    [Authored] readonly Scenode? sourceObject = null;

    /// <summary>The copy becomes a sibling of this node. If it is null, the copy is placed on the canvas.</summary>
    [Authored] Scenode? parent;

    BackButtonManager.Handle? handle;

    [Authored] protected Scenode? HighlightObject { get; } = null;

    /// <summary>Makes a copy of the source at exactly the same place; null without a source.</summary>
    public virtual Scenode? CreateTutorialClone()
    {
        if (sourceObject.Alive()?.Transform is not Quadnode source)
            return null;
        var copy = source.Node.Clone();
        var quad = (Quadnode)copy.Transform;
        // A control that slides in when it is activated has just moved the copy to its start; the copy slides to the
        // source from there.
        var setOut = quad.AnchoredPosition - source.AnchoredPosition;
        // With both anchors on one point, the copy keeps its size under any parent.
        quad.AnchorMin = new(0.5f);
        quad.AnchorMax = new(0.5f);
        quad.SizeDelta = source.Rect.Size;
        quad.LocalPosition = source.LocalPosition + new Vector3(setOut, 0);
        copy.SetParent(parent.Alive()?.Parent ?? source.Root.Node, keepWorld: true);
        foreach (var button in copy.AllBelow<Button>(inactive: true))
            // The tutorial presses the original button, so the copy must not run the same actions.
            button.Clicked.Unbind();
        copy.Below<TutorialEmphasis>(inactive: true)?.RejectBackAction();
        return copy;
    }

    public void SetParent(Scenode? beside) => parent = beside;

    public void SetHighLight(bool isActive) => HighlightObject.Alive()?.ActiveSelf = isActive;

    public void RejectBackAction() => handle ??= BackButtonManager.RegisterBackAction(null);

    /// <summary>Lets the back key work again, for a step that points at the back button.</summary>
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

    /// <summary>The button that was set, or else the one on the same node.</summary>
    public ButtonEx? Button => buttonEx ?? Node.Get<ButtonEx>();

    public void SetButton(ButtonEx button) => buttonEx = button;

    public Scenode? GetHightLightObject() => HighlightObject;

    /// <summary>
    /// Shows a highlighted copy as the only button that can be tapped. A tap ends the emphasis and presses the original
    /// button.
    /// </summary>
    /// <param name="emphasize">
    /// The <see cref="EmphasisLayer.EmphasisToggle"/> of the layer on which the copy is shown.
    /// </param>
    /// <param name="tapped">Runs before the actions of the original button.</param>
    public void LeadTo(Action<Scenode?> emphasize, Action? tapped = null)
    {
        var copy = CreateTutorialClone()!.Below<TutorialEmphasisButton>()!;
        foreach (var (icon, original) in copy.Node.AllBelow<ItemIcon>(inactive: true)
            .Zip(Node.AllBelow<ItemIcon>(inactive: true)))
            Mirror(icon, original);
        emphasize(copy.Node);
        copy.SetHighLight(true);
        // Who leaves the screen in another way must not be left with its light, which blocks everything else.
        Node.WhenDestroyed(() =>
        {
            if (copy.IsAlive)
                emphasize(null);
        });
        copy.AddTutorialEmphasisButtonEvent().Take(1).Subscribe(_ =>
        {
            emphasize(null);
            tapped?.Invoke();
            Button.Alive()?.Clicked.Invoke();
        });
    }

    public Observable<Unit> AddTutorialEmphasisButtonEvent() =>
        (Button?.Clicked ?? Observable.Never<Unit>()).TakeUntilDestroy(this);

    /// <summary>Gives the copy of an icon the original's picture, and removes its long press.</summary>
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

    public Observable<bool> AddTutorialEmphasisToggleEvent() =>
        (Toggle?.Changed ?? Observable.Never<bool>()).TakeUntilDestroy(this);
}

/// <summary>A panel or icon that the tutorial only shows.</summary>
public sealed class TutorialEmphasisScenode : TutorialEmphasis;
