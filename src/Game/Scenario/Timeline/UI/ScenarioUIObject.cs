namespace Nerith.Scenario;

/// <summary>A region of a scene's interface that slides, grows and fades in and out. It is in where it was authored.</summary>
public sealed class ScenarioUIObject : Component, IUpdate
{
    const float almostNear = 0.01f;

    /// <summary>How far from its place it is when it is out, and how large and opaque.</summary>
    [Authored] readonly Vector2 posOut = Vector2.Zero, scaleOut = Vector2.One;
    [Authored] readonly float alphaOut = 0;

    /// <summary>Seconds before it begins to move.</summary>
    [Authored] readonly float delayIn = 0, delayOut = 0;

    /// <summary>A menu's item stays out until the menu opens.</summary>
    [Authored] bool menuItem;

    Vector2? posIn;

    /// <summary>From 0, out, to 1, in.</summary>
    float shown, aim, saved;
    float delay;

    public bool IsTransitting => shown != aim;

    public void In(bool immediately = false) => Head(1, delayIn, immediately);

    public void Out(bool immediately = false) => Head(0, delayOut, immediately);

    public void SaveCurrentState() => saved = aim;

    /// <summary>Goes back to where it was heading when its state was saved.</summary>
    public void Reverse(bool immediately = false) => Head(saved, 0, immediately);

    public void Hide()
    {
        delay = 0;
        Node.ActiveSelf = false;
    }

    public void SetMenuItem(bool isMenuItem) => menuItem = isMenuItem;

    /// <summary>Each frame halves the way that is left.</summary>
    public void Update()
    {
        if (delay > 0)
            delay -= Time.UnscaledDelta;
        else if (IsTransitting)
            Show(MathF.Abs(aim - shown) < almostNear ? aim : (shown + aim) / 2);
    }

    protected override void OnStart()
    {
        Out(immediately: true);
        if (!menuItem)
            In();
    }

    void Head(float to, float after, bool immediately)
    {
        aim = to;
        delay = after;
        // What is on its way out takes no more touches.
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
