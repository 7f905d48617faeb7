/*
 * Applies text, colours and layout to the nodes of a speech balloon, while SerifBalloon decides
 * what they contain. Show comes first, as it sets the size and switches between name plate and
 * time text; ShowName or ShowCaption then fills the one that is visible, and PointTail follows
 * once the balloon is placed.
 */
namespace Nerith.CommonWindow;

/// <summary>The nodes of a speech balloon.</summary>
public sealed class SerifBalloonView : Component
{
    /// <summary>
    /// Place of the name plate without a shift. ShowName adds the shift times 150, so (0, 0.04)
    /// gives (16, 20).
    /// </summary>
    static readonly Vector2 platePlace = new(16, 14);

    [Authored] readonly Text line = null!, speaker = null!, timeText = null!;
    [Authored] readonly Shape nameplate = null!;
    [Authored] readonly Quadnode tail = null!;
    [Authored] readonly Scenode toolTip = null!;

    Action? help;

    public void Show(string text, BalloonParameter style, Vector2 size, string? tailName)
    {
        ((Quadnode)Transform).SizeDelta = size;
        line.Value = text;
        line.Size = style.FontSize;
        line.Color = style.Color;
        // Only the child with the given name stays visible; null matches none and hides them all.
        foreach (var form in tail.Node.Children)
            form.ActiveSelf = form.Name == tailName;
        nameplate.Node.ActiveSelf = tailName is not null;
        timeText.Node.ActiveSelf = tailName is null;
    }

    public void ShowName(string name, Color color, Vector2 shift)
    {
        speaker.Value = name;
        nameplate.Color = color;
        ((Quadnode)nameplate.Transform).AnchoredPosition = platePlace + shift * SerifBalloonTraits.Unit;
    }

    public void ShowCaption(string caption, Color color)
    {
        timeText.Value = caption;
        timeText.Color = color;
    }

    public void OfferHelp(Action? action)
    {
        help = action;
        toolTip.ActiveSelf = action is not null;
    }

    /// <param name="x">Distance from the balloon's middle. The tail leans to that side.</param>
    public void PointTail(float x)
    {
        tail.AnchoredPosition = tail.AnchoredPosition with { X = x };
        // Negative values mirror the tail; zero counts as the right side.
        tail.LocalScale = new(x < 0 ? -1 : 1, 1, 1);
    }

    void Help() => help?.Invoke();
}
