namespace Nerith.UI;

/// <summary>
/// The base of tweens that are made one frame late, because layouts must place the element first. Until then the
/// element is invisible.
/// </summary>
[OnQuad]
public abstract class AppearingTween : Component
{
    static readonly Vector2 sizeWithoutCanvas = new(1344, 760);

    IDisposable? pending;

    /// <summary>The opacity that the element has when it is shown.</summary>
    [Authored] public float CanvasAlpha { get; set; } = 1;

    protected CanvasGroup CanvasGroup { get; private set; } = null!;

    protected Quadnode Quad => (Quadnode)Transform;

    protected abstract void Build();

    protected void BuildNextFrame()
    {
        pending?.Dispose();
        pending = Observable.NextFrame().Subscribe(_ => Build());
    }

    /// <summary>The sum of a distance in units and one in shares of the canvas's size.</summary>
    protected Vector2 Offset(Vector2 units, Vector2 shares) =>
        units + shares * (Node.Above<Canvas>()?.Transform is Quadnode canvas ? canvas.Rect.Size : sizeWithoutCanvas);

    protected override void OnCreate()
    {
        // An alpha of 0 comes from another tween on this element, or from the original of this copy.
        if (Node.Get<CanvasGroup>() is { Alpha: > 0 } own)
            CanvasAlpha = own.Alpha;
        CanvasGroup = Node.GetOrAdd<CanvasGroup>();
        CanvasGroup.Alpha = 0;
    }

    protected override void OnDestroy() => pending?.Dispose();
}
