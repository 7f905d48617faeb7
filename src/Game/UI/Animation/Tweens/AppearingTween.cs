namespace Nerith.UI;

/// <summary>Tweens that are built a frame late, when the element has found its place. Until then it is not seen.</summary>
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

    /// <summary>A way that is given in units and in shares of the canvas.</summary>
    protected Vector2 Way(Vector2 units, Vector2 shares) =>
        units + shares * (Node.Above<Canvas>()?.Transform is Quadnode canvas ? canvas.Rect.Size : sizeWithoutCanvas);

    protected override void OnCreate()
    {
        // A group that is not seen was hidden by another of these, or by the original of this copy.
        if (Node.Get<CanvasGroup>() is { Alpha: > 0 } own)
            CanvasAlpha = own.Alpha;
        CanvasGroup = Node.GetOrAdd<CanvasGroup>();
        CanvasGroup.Alpha = 0;
    }

    protected override void OnDestroy() => pending?.Dispose();
}
