using Nerith.Formats;
using SkiaSharp;

namespace Nerith.Robot;

/// <summary>Takes pictures without a screen: of a scene made on the spot, or of whatever stands in the world.</summary>
public static class Studio
{
    /// <summary>
    /// Starts the engine with an empty world, lets the caller set the scene, steps some frames, and draws the last one.
    /// It is also written to build/pictures under its name, to be looked at.
    /// </summary>
    public static Task<SKBitmap> Shoot(string name, Action arrange, int frames = 1, int width = 1334, int height = 750) =>
        GameThread.Run(() =>
    {
        OpenDisplay(width, height);
        Loop.Start();
        try
        {
            arrange();
            for (var i = 1; i <= frames; i++)
            {
                Loop.IsDrawing = i == frames;
                Loop.Step(1 / 30f);
            }
            return Develop(name);
        }
        finally
        {
            Loop.Stop();
        }
    });

    /// <summary>Gives the game's thread a hidden window of this size.</summary>
    public static void OpenDisplay(int width, int height)
    {
        var display = Display.Current ?? Display.Open("Robot", width, height, hidden: true);
        if ((display.Width, display.Height) != (width, height))
            display.Resize(width, height);
    }

    /// <summary>The display's picture as it is now; for code that runs in the game's thread.</summary>
    public static SKBitmap Develop(string name)
    {
        using var image = Display.Current!.Capture();
        Save(image, name);
        return SKBitmap.FromImage(image);
    }

    /// <summary>Writes a picture to build/pictures; the name may hold folders.</summary>
    public static void Save(SKImage image, string name)
    {
        var path = Path.Combine(Folder, name + ".png");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // There are thousands, and few are looked at: packing them tighter would take three times as long.
        using var pixels = image.PeekPixels();
        using var data = pixels?.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1))
            ?? image.Encode(SKEncodedImageFormat.Png, 100);
        // Tests in other processes may write a picture of the same name.
        var draft = $"{path}.{Environment.ProcessId}";
        File.WriteAllBytes(draft, data.AsSpan());
        File.Move(draft, path, overwrite: true);
    }

    static string Folder { get; } = Path.GetFullPath("../pictures", ContentFolder.Built);
}
