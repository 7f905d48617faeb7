using System.Collections.Concurrent;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The pictures that an effect's layers name, in one texture.</summary>
public sealed class EffectPictures : EffectFile, IDisposable
{
    static readonly ConcurrentStack<WeakReference<EffectPictures>> fresh = [];

    readonly Dictionary<string, PictureCell[]> frames;
    Task<EffectBrush>? brush;

    internal EffectPictures(EffectPack pack, string name)
    {
        Texture = Texture.DecodeForSurfaces(pack.Png, name);
        frames = pack.Cells.GroupBy(cell => cell.Name).ToDictionary(
            book => book.Key,
            book => book.Select(cell => new PictureCell(new(cell.X, cell.Y + cell.Height), new(cell.Width, -cell.Height))).ToArray());
        fresh.Push(new(this));
    }

    internal Texture Texture { get; }

    /// <summary>The brush by which the interface paints with the pictures.</summary>
    internal EffectBrush Brush => MakeBrush().GetAwaiter().GetResult();

    internal bool IsDisposed { get; private set; }

    /// <summary>Starts to make the brush in the background.</summary>
    internal Task<EffectBrush> MakeBrush() => brush ??= MakeBrush(Texture.Image, Brushes.Smooth);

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
                && pictures is { IsDisposed: false, brush: null, Texture.IsUploaded: false })
            {
                _ = pictures.Texture.Id;
                if (!Warmup.IsWanted)
                    return;
            }
    }

    internal PictureCell[]? Find(string picture) => frames.GetValueOrDefault(picture);

    public void Dispose()
    {
        IsDisposed = true;
        if (brush is not null)
            Brush.Dispose();
        Texture.Dispose();
    }
}

/// <summary>The place of a picture in its texture, in pixels.</summary>
readonly record struct PictureCell(Vector2 LowerLeft, Vector2 Size)
{
    public Vector2 At(float right, float up) => LowerLeft + Size * new Vector2(right, up);
}
