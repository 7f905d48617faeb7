namespace Nerith.Engine;

/// <summary>
/// The knob of a switch. It lies on the left while the toggle above it is off, and slides to the right when that is
/// switched on.
/// </summary>
public sealed class SwitchThumb : Component, IUpdate
{
    Toggle? toggle;
    float margin;
    float share;

    public void Update()
    {
        var goal = toggle is { IsOn: true } ? 1 : 0;
        if (share == goal)
            return;
        var step = Time.UnscaledDelta / MathF.Max(0.001f, Theme.Current.Time("selected"));
        Place(share < goal ? MathF.Min(goal, share + step) : MathF.Max(goal, share - step));
    }

    protected override void OnStart()
    {
        toggle = Node.Above<Toggle>();
        margin = ((Quadnode)Transform).AnchoredPosition.X;
        Place(toggle is { IsOn: true } ? 1 : 0);
    }

    void Place(float to)
    {
        share = to;
        var quad = (Quadnode)Transform;
        var side = new Vector2(to, 0.5f);
        quad.Pivot = side;
        quad.AnchorMin = side;
        quad.AnchorMax = side;
        quad.AnchoredPosition = new(margin * (1 - 2 * to), 0);
    }
}
