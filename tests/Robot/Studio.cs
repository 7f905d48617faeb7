using SkiaSharp;

namespace Nerith.Robot;

/// <summary>Takes pictures without a screen: of a scene made on the spot, or of whatever stands in the world.</summary>
public static class Studio
{
    /// <summary>
    /// Starts the engine with an empty world, lets the caller set the scene, steps some frames, and gives the last picture.
    /// It is also written to build/pictures under its name, to be looked at.
    /// </summary>
    public static Task<SKBitmap> Shoot(string name, Action arrange, int frames = 1, int width = 1334, int height = 750) => GameThread.Run(() =>
    {
        var display = Display.Current ?? Display.Open("Studio", width, height, hidden: true);
        if (display.Width != width || display.Height != height)
            display.Resize(width, height);
        Loop.Start();
        try
        {
            arrange();
            for (var i = 0; i < frames; i++)
                Loop.Step(1 / 30f);
            return Develop(name);
        }
        finally
        {
            Loop.Stop();
        }
    });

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
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    static string Folder { get; } = FindFolder();

    static string FindFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder is not null && !File.Exists(Path.Combine(folder.FullName, "Nerith.slnx")))
            folder = folder.Parent;
        return Path.Combine(folder?.FullName ?? Path.GetTempPath(), "build", "pictures");
    }
}
