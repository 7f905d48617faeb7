using System.ComponentModel;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Something that an interface element shows: a picture, a shape, a text. What it draws is recorded once and played
/// back until <see cref="MarkChanged"/> is called or the element gets another size.
/// </summary>
[OnQuad]
public abstract class Graphic : Component
{
    static readonly SKPictureRecorder recorder = new();
    static readonly SKRect everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);

    Color color = Color.White;
    GraphicMaterial? material;
    float alpha = 1;
    SKPicture? drawing, recording;
    RasterCache? cache;
    SKMatrix keptWith;
    SKRect recordedArea;
    Look? recordedOn;
    int materialVersion;

    /// <summary>The colour by which everything drawn is multiplied.</summary>
    [Authored]
    public virtual Color Color
    {
        get => color;
        set => Change(ref color, value);
    }

    /// <summary>Fades what is drawn without drawing it anew.</summary>
    [Authored, DefaultValue(1f)]
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            MarkPicture();
        }
    }

    /// <summary>A shader that changes what is drawn; null shows it as it is.</summary>
    public GraphicMaterial? Material
    {
        get => material;
        set => Change(ref material, value);
    }

    [Authored] bool? isTarget;

    /// <summary>
    /// Whether touches find the graphic. Unless this is set, they find graphics of controls and pass through
    /// decoration.
    /// </summary>
    public bool IsTarget
    {
        get => OwnChoice ?? Node.Get<ITouchable>()?.IsTouchable == true;
        set
        {
            isTarget = value;
            InterfaceLayer.MarkChanged();
        }
    }

    /// <summary>Whether the drawing depends on the look of the panel or control below.</summary>
    private protected virtual bool TakesInk => false;

    /// <summary>Whether the graphic consists of curves and letters alone, so that its pixels are worth keeping.</summary>
    private protected virtual bool IsVector => false;

    /// <summary>The part of the element's space that the last recording covers.</summary>
    internal SKRect DrawnArea { get; private set; }

    /// <summary>The value that was set for <see cref="IsTarget"/>; null if none was.</summary>
    internal bool? OwnChoice => isTarget;

    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>
    /// Draws the element. The origin is its pivot, y points down, and the area is its rectangle in this space.
    /// Shadows and outlines may reach beyond it.
    /// </summary>
    protected internal abstract void Draw(SKCanvas canvas, SKRect area);

    /// <summary>Has the graphic drawn again, because something about it has changed.</summary>
    public void MarkChanged()
    {
        Forget();
        MarkPicture();
    }

    /// <summary>Called when the theme has been replaced.</summary>
    internal virtual void TakeTheme() => MarkChanged();

    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable()
    {
        cache?.Dispose();
        InterfaceLayer.MarkChanged();
    }

    protected override void OnDestroy() => Forget();

    /// <summary>Sets the field of a property. If the value is new, the graphic is drawn again.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>The drawing of the graphic on a panel or control with this look.</summary>
    internal SKPicture Record(Look? surface)
    {
        var area = Quad.Rect.ToSkia();
        if (!TakesInk)
            surface = null;
        if (drawing is null || recordedArea != area || !ReferenceEquals(recordedOn, surface))
        {
            recordedArea = area;
            recordedOn = surface;
            Forget();
            drawing = Record(canvas => Draw(canvas, recordedArea));
        }
        if (recording is null || materialVersion != (material?.Version ?? 0))
            TakeMaterial(drawing);
        return recording!;
    }

    /// <summary>
    /// The drawing through which a mask shows its content, if that differs from <see cref="Record(Look)"/>.
    /// </summary>
    internal virtual SKPicture? RecordCut() => null;

    /// <summary>Paints what <see cref="Record(Look)"/> gave.</summary>
    /// <param name="isZooming">Whether kept pixels of a similar size may be stretched.</param>
    internal void Paint(SKCanvas canvas, SKPicture recorded, in SKMatrix matrix, SKPaint? fading, bool isZooming)
    {
        if (IsVector && material is null && RasterCache.IsWorthwhile && matrix is { Persp0: 0, Persp1: 0, Persp2: 1 })
        {
            cache ??= new();
            var origin = new SKPoint(matrix.TransX, matrix.TransY);
            if (isZooming && cache.TryStretch(canvas, origin, Growth(keptWith, matrix), fading))
                return;
            if (cache.IsDue(HashCode.Combine(matrix.ScaleX, matrix.ScaleY, matrix.SkewX, matrix.SkewY), atOnce: isZooming))
            {
                keptWith = matrix;
                Keep(cache, recorded, matrix);
            }
            if (cache.TryDraw(canvas, origin, fading))
                return;
        }
        canvas.SetMatrix(matrix);
        canvas.DrawPicture(recorded, fading);
    }

    /// <summary>
    /// How many times larger one matrix shows things than another; 0 if it changes their proportions too.
    /// </summary>
    static float Growth(in SKMatrix from, in SKMatrix to)
    {
        const float Alike = 0.01f;
        var growth = to.ScaleX / from.ScaleX;
        var isUpright = from is { SkewX: 0, SkewY: 0 } && to is { SkewX: 0, SkewY: 0 };
        return isUpright && MathF.Abs(to.ScaleY / from.ScaleY - growth) < Alike ? growth : 0;
    }

    static void Keep(RasterCache cache, SKPicture recorded, SKMatrix matrix) =>
        cache.Keep(SKRect.Inflate(matrix.MapRect(recorded.CullRect), 1, 1), new(matrix.TransX, matrix.TransY),
            (canvas, shift) =>
        {
            canvas.SetMatrix(matrix.PostConcat(SKMatrix.CreateTranslation(shift.X, shift.Y)));
            canvas.DrawPicture(recorded);
        });

    /// <summary>
    /// Has a new picture made. A graphic that is switched off, such as a hidden counter, may change without one.
    /// </summary>
    void MarkPicture()
    {
        if (Node is { ActiveInHierarchy: true })
            InterfaceLayer.MarkChanged();
    }

    void Forget()
    {
        recording?.Dispose();
        drawing?.Dispose();
        recording = null;
        drawing = null;
    }

    /// <summary>
    /// Applies the material to the drawing. The drawing itself stays the same, so that Skia need not paint it again for
    /// a shader that moves.
    /// </summary>
    void TakeMaterial(SKPicture plain)
    {
        cache?.Dispose();
        if (recording != plain)
            recording?.Dispose();
        materialVersion = material?.Version ?? 0;
        recording = material is null ? plain : Record(canvas => material.Draw(canvas, plain, recordedArea));
        DrawnArea = recording.CullRect;
    }

    private protected static SKPicture Record(Action<SKCanvas> draw)
    {
        // The recorder finds the bounds of the drawing only if it builds a search tree.
        var canvas = recorder.BeginRecording(everywhere, true);
        try
        {
            draw(canvas);
        }
        catch (Exception error)
        {
            Log.Error(error);
        }
        return recorder.EndRecording();
    }
}
