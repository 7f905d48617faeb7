namespace Nerith.Scenario;

/// <summary>
/// A region of a scene's interface that slides, grows and fades in and out. The template defines its visible position.
/// </summary>
public sealed class ScenarioUIObject : Component, IUpdate
{
    const float almostNear = 0.01f;

    /// <summary>Offset, scale and alpha of the region when it is out.</summary>
    [Authored] readonly Vector2 posOut = Vector2.Zero, scaleOut = Vector2.One;
    [Authored] readonly float alphaOut = 0;

    /// <summary>Seconds before the region starts to move.</summary>
    [Authored] readonly float delayIn = 0, delayOut = 0;

    /// <summary>Whether the region is part of a menu, and so stays out until the menu opens.</summary>
    [Authored] bool menuItem;

    Vector2? posIn;

    /// <summary>Current, target and saved state, from 0 (out) to 1 (in).</summary>
    float shown, goal, saved;
    float delay;

    public bool IsTransitting => shown != goal;

    public void In(bool immediately = false) => StartMove(1, delayIn, immediately);

    public void Out(bool immediately = false) => StartMove(0, delayOut, immediately);

    public void SaveCurrentState() => saved = goal;

    /// <summary>Returns to the saved state.</summary>
    public void Reverse(bool immediately = false) => StartMove(saved, 0, immediately);

    public void Hide()
    {
        delay = 0;
        Node.ActiveSelf = false;
    }

    public void SetMenuItem(bool isMenuItem) => menuItem = isMenuItem;

    /// <summary>Moves the region half of the remaining way in each frame.</summary>
    public void Update()
    {
        if (delay > 0)
            delay -= Time.UnscaledDelta;
        else if (IsTransitting)
            Show(MathF.Abs(goal - shown) < almostNear ? goal : (shown + goal) / 2);
    }

    protected override void OnStart()
    {
        Out(immediately: true);
        if (!menuItem)
            In();
    }

    void StartMove(float to, float after, bool immediately)
    {
        goal = to;
        delay = after;
        // A region that moves out no longer takes touches.
        Node.GetOrAdd<CanvasGroup>().BlocksTouches = to > 0;
        if (immediately)
            Show(to);
    }

    void Show(float share)
    {
        var quad = (Quadnode)Transform;
        shown = share;
        posIn ??= quad.AnchoredPosition;
        quad.AnchoredPosition = posIn.Value + posOut * (1 - share);
        quad.LocalScale = new(Vector2.Lerp(scaleOut, Vector2.One, share), 1);
        Node.GetOrAdd<CanvasGroup>().Alpha = float.Lerp(alphaOut, 1, share);
    }
}
