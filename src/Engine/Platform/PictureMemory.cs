using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Allocates memory for pictures as large as the display. The system gives memory in pages of 4 KB, and on some
/// machines touching a thousand of them for the first time takes longer than painting the picture. On Linux this asks
/// for pages of 2 MB.
/// </summary>
static unsafe class PictureMemory
{
    const int Page = 2 << 20, AdviseHugePages = 14;

    static readonly delegate* unmanaged<void*, nuint, int, int> advise =
        (delegate* unmanaged<void*, nuint, int, int>)UnusedMemory.Native("madvise");

    /// <summary>Allocates a picture with undefined content, which must be painted all over.</summary>
    public static SKBitmap Take(int width, int height)
    {
        var form = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (advise is null || form.BytesSize < Page)
            return new SKBitmap(form);
        var size = (nuint)(form.BytesSize + Page - 1) / Page * Page;
        var pixels = NativeMemory.AlignedAlloc(size, Page);
        advise(pixels, size, AdviseHugePages);
        var picture = new SKBitmap();
        picture.InstallPixels(form, (nint)pixels, form.RowBytes,
            static (memory, _) => NativeMemory.AlignedFree((void*)memory));
        return picture;
    }
}
