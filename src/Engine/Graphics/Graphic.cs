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

    /// <summary>Multiplies everything that is drawn.</summary>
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

    /// <summary>A special look for what is drawn; none shows it as it is.</summary>
    public GraphicMaterial? Material
    {
        get => material;
        set => Change(ref material, value);
    }

    [Authored] bool? isTarget;

    /// <summary>
    /// Whether touches find it. Unless it is said, they find what belongs to a control, and decoration lets them through.
    /// </summary>
    public bool IsTarget
    {
        get => OwnWord ?? Node.Get<ITouchable>()?.IsTouchable == true;
        set
        {
            isTarget = value;
            InterfaceLayer.MarkChanged();
        }
    }

    /// <summary>Whether the panel or control below changes how this looks.</summary>
    private protected virtual bool TakesInk => false;

    /// <summary>Whether it consists of curves and letters alone, whose pixels are worth keeping.</summary>
    private protected virtual bool IsVector => false;

    /// <summary>The part of the element's space that the last recording colours.</summary>
    internal SKRect DrawnArea { get; private set; }

    /// <summary>What was said about touches, if anything.</summary>
    internal bool? OwnWord => isTarget;

    public Quadnode Quad => (Quadnode)Transform;

    /// <summary>
    /// Draws the element. The origin is its pivot, y points down, and the area is its rectangle in this space.
    /// Shadows and outlines may reach beyond it.
    /// </summary>
    protected internal abstract void Draw(SKCanvas canvas, SKRect area);

    /// <summary>What is shown has changed and must be drawn anew.</summary>
    public void MarkChanged()
    {
        Forget();
        MarkPicture();
    }

    /// <summary>The theme has become another one.</summary>
    internal virtual void TakeTheme() => MarkChanged();

    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable()
    {
        cache?.Dispose();
        InterfaceLayer.MarkChanged();
    }

    protected override void OnDestroy() => Forget();

    /// <summary>Sets what a property holds; another value makes the graphic draw anew.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkChanged();
    }

    /// <summary>What the graphic draws on a panel or control that looks like this.</summary>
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

    /// <summary>What shows the content of a mask, where it differs from <see cref="Record(Look)"/>.</summary>
    internal virtual SKPicture? RecordCut() => null;

    /// <summary>Paints what <see cref="Record(Look)"/> gave.</summary>
    /// <param name="isZooming">Kept pixels of a like size will do.</param>
    internal void Paint(SKCanvas canvas, SKPicture recorded, in SKMatrix matrix, SKPaint? fading, bool isZooming)
    {
        if (IsVector && material is null && RasterCache.IsWorthwhile && matrix is { Persp0: 0, Persp1: 0, Persp2: 1 })
        {
            cache ??= new();
            var origin = new SKPoint(matrix.TransX, matrix.TransY);
            if (isZooming && cache.TryStretch(canvas, origin, Growth(keptWith, matrix), fading))
                return;
            if (cache.IsDue(HashCode.Combine(matrix.ScaleX, matrix.ScaleY, matrix.SkewX, matrix.SkewY), atOnce: isZooming))
                Keep(cache, recorded, keptWith = matrix);
            if (cache.TryDraw(canvas, origin, fading))
                return;
        }
        canvas.SetMatrix(matrix);
        canvas.DrawPicture(recorded, fading);
    }

    /// <summary>How many times as large one matrix shows things as another; 0 if it changes their form too.</summary>
    static float Growth(in SKMatrix from, in SKMatrix to)
    {
        const float Alike = 0.01f;
        var growth = to.ScaleX / from.ScaleX;
        var isUpright = from is { SkewX: 0, SkewY: 0 } && to is { SkewX: 0, SkewY: 0 };
        return isUpright && MathF.Abs(to.ScaleY / from.ScaleY - growth) < Alike ? growth : 0;
    }

    static void Keep(RasterCache cache, SKPicture recorded, SKMatrix matrix) =>
        cache.Keep(SKRect.Inflate(matrix.MapRect(recorded.CullRect), 1, 1), new(matrix.TransX, matrix.TransY), (canvas, shift) =>
        {
            canvas.SetMatrix(matrix.PostConcat(SKMatrix.CreateTranslation(shift.X, shift.Y)));
            canvas.DrawPicture(recorded);
        });

    /// <summary>What is switched off may change without a new picture: a hidden counter counts on.</summary>
    void MarkPicture()
    {
        if (Node is { ActiveInHierarchy: true })
            InterfaceLayer.MarkChanged();
    }

    void Forget()
    {
        recording?.Dispose();
        drawing?.Dispose();
        recording = drawing = null;
    }

    /// <summary>The drawing itself stays the same, so that Skia need not paint it anew for a shader that moves.</summary>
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
        // Only with a search tree does the recorder find out how far the drawing reaches.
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
