namespace Nerith.UI;

/// <summary>
/// The base of panels within a screen. A panel opens as soon as it is created: it drops into its place and fades in.
/// </summary>
public abstract class SubView : UIPanel
{
    const float BODY_START_POS = 900, BODY_RELAY_POS = -40, BODY_END_POS = 0;

    /// <summary>The part that moves. If it is null, the panel only fades.</summary>
    [Authored] readonly Quadnode? bodyCanvas = null;

    /// <summary>The base of the contexts with which panels are opened.</summary>
    public interface IContext;

    public abstract void OnAwake(IContext context);

    public void Close() => PlayClose();

    protected override void OnCreate()
    {
        bodyCanvas?.LocalPosition = bodyCanvas.LocalPosition with { Y = BODY_START_POS };
        PlayOpen();
    }

    private protected override Scenode Body => bodyCanvas?.Node ?? Node;

    protected override Tween OpenAnimation()
    {
        const float leg = OPEN_ANIMATION_TIME / 2;
        var opening = new Sequence().Append(Fade(0, 1, OPEN_ANIMATION_TIME));
        return bodyCanvas is null ? opening
            : opening.Join(bodyCanvas.MoveYTo(BODY_RELAY_POS, leg)).Insert(leg, bodyCanvas.MoveYTo(BODY_END_POS, leg));
    }

    protected override Tween ShowAnimation() => Fade(0, 1, SHOW_ANIMATION_TIME);

    protected override Tween HideAnimation() => Fade(1, 0, HIDE_ANIMATION_TIME);

    protected override Tween CloseAnimation()
    {
        var closing = new Sequence();
        if (bodyCanvas is not null)
            closing.Append(bodyCanvas.MoveYTo(BODY_START_POS, CLOSE_ANIMATION_TIME));
        return closing.Append(Fade(1, 0, CLOSE_ANIMATION_TIME));
    }

    Tween Fade(float from, float to, float seconds)
    {
        GetCanvasGroup.Alpha = from;
        return GetCanvasGroup.FadeTo(to, seconds);
    }
}
