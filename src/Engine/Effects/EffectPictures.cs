using System.Collections.Concurrent;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The pictures that an effect's layers name, in one texture.</summary>
public sealed class EffectPictures : EffectFile, IDisposable
{
    static readonly ConcurrentStack<WeakReference<EffectPictures>> fresh = [];

    /// <summary>Those that take memory to be drawn, besides that of their file.</summary>
    static readonly PerGame<HashSet<EffectPictures>> drawn = new(static () => []);

    readonly Dictionary<string, PictureCell[]> frames;
    readonly Texture texture;
    Task<EffectBrush>? brush;
    int lastDrawn;

    internal EffectPictures(EffectPack pack, string name)
    {
        texture = Texture.DecodeForSurfaces(pack.Png, name);
        frames = pack.Cells.GroupBy(cell => cell.Name).ToDictionary(
            book => book.Key,
            book => book.Select(cell => new PictureCell(new(cell.X, cell.Y + cell.Height), new(cell.Width, -cell.Height))).ToArray());
        fresh.Push(new(this));
    }

    /// <summary>The texture for the 3D renderer, which is about to draw with it.</summary>
    internal Texture Texture
    {
        get
        {
            MarkDrawn();
            return texture;
        }
    }

    /// <summary>The brush by which the interface paints with the pictures.</summary>
    internal EffectBrush Brush => MakeBrush().GetAwaiter().GetResult();

    internal bool IsDisposed { get; private set; }

    /// <summary>Starts to make the brush in the background.</summary>
    internal Task<EffectBrush> MakeBrush()
    {
        MarkDrawn();
        return brush ??= MakeBrush(texture.Image, Brushes.Smooth);
    }

    static Task<EffectBrush> MakeBrush(SKImage picture, SKSamplingOptions sampling) =>
        Task.Run(() => new EffectBrush(picture, sampling));

    internal static EffectPictures Read(AssetFile file) => new(EffectPack.Read(file.Open()), file.Path);

    /// <summary>
    /// Uploads the pictures that were loaded last to the 3D renderer, or all of them during a <see cref="Warmup"/>. One
    /// a frame spares the frame in which many effects begin together.
    /// </summary>
    internal static void UploadFresh()
    {
        while (fresh.TryPop(out var next))
            if (next.TryGetTarget(out var pictures)
                && pictures is { IsDisposed: false, brush: null, texture.IsUploaded: false })
            {
                _ = pictures.Texture.Id;
                if (!Warmup.IsWanted)
                    return;
            }
    }

    /// <summary>
    /// Keeps only the files of pictures that this scene has not drawn, such as those of the title. They are decoded again when
    /// they are next drawn.
    /// </summary>
    internal static void ForgetUnused()
    {
        // A scene that has just begun has not shown yet what it draws.
        var start = Scenes.Active.FirstFrame;
        if (Time.Frame - start is 0 or 1)
            return;
        foreach (var pictures in drawn.Value.Where(pictures => pictures.lastDrawn < start).ToList())
        {
            pictures.brush?.GetAwaiter().GetResult().Dispose();
            pictures.brush = null;
            pictures.texture.Unload();
            drawn.Value.Remove(pictures);
        }
    }

    internal PictureCell[]? Find(string picture) => frames.GetValueOrDefault(picture);

    public void Dispose()
    {
        IsDisposed = true;
        drawn.Value.Remove(this);
        brush?.GetAwaiter().GetResult().Dispose();
        texture.Dispose();
    }

    void MarkDrawn()
    {
        lastDrawn = Time.Frame;
        drawn.Value.Add(this);
    }
}

/// <summary>The place of a picture in its texture, in pixels.</summary>
readonly record struct PictureCell(Vector2 LowerLeft, Vector2 Size)
{
    public Vector2 At(float right, float up) => LowerLeft + Size * new Vector2(right, up);
}
