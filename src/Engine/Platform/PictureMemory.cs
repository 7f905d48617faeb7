using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Memory for pictures as large as the display. From the system it comes in pages of 4 KB, and on some machines it takes longer to
/// touch a thousand of them for the first time than to paint the picture; Linux gives pages of 2 MB to who asks for them.
/// </summary>
static unsafe class PictureMemory
{
    const int Page = 2 << 20, AdviseHugePages = 14;

    static readonly delegate* unmanaged<void*, nuint, int, int> advise =
        (delegate* unmanaged<void*, nuint, int, int>)UnusedMemory.Native("madvise");

    /// <summary>A picture that is painted all over before it is looked at.</summary>
    public static SKBitmap Take(int width, int height)
    {
        var form = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (advise is null || form.BytesSize < Page)
            return new SKBitmap(form);
        var size = (nuint)(form.BytesSize + Page - 1) / Page * Page;
        var pixels = NativeMemory.AlignedAlloc(size, Page);
        advise(pixels, size, AdviseHugePages);
        var picture = new SKBitmap();
        picture.InstallPixels(form, (nint)pixels, form.RowBytes, static (memory, _) => NativeMemory.AlignedFree((void*)memory));
        return picture;
    }
}
