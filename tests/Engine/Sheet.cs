using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

/// <summary>A canvas of its own in a hidden window, whose picture tests look at.</summary>
static class Sheet
{
    /// <summary>Runs a test in the game's thread, on an empty canvas of this size in units and pixels.</summary>
    public static Task Draw(int width, int height, Action<Scenode> test) => GameThread.Run(() =>
    {
        Loop.Start();
        var display = Display.Current ?? Display.Open("Test", width, height, hidden: true);
        display.Resize(width, height);
        try
        {
            var root = Add(null, "Canvas", width / 2f, height / 2f, width, height);
            root.Add<Canvas>();
            test(root);
        }
        finally
        {
            Loop.Stop();
        }
    });

    /// <summary>An element at a place that counts from its parent's upper left corner.</summary>
    public static Scenode Add(Scenode? parent, string name, float x, float y, float width, float height)
    {
        var quad = new Quadnode();
        var node = new Scenode(name, quad);
        if (parent is null)
            Scenes.Active.Add(node);
        else
            node.Attach(parent);
        quad.AnchorMin = quad.AnchorMax = new Vector2(0, 1);
        quad.SizeDelta = new Vector2(width, height);
        quad.AnchoredPosition = new Vector2(x + width / 2, -y - height / 2);
        Lifecycle.Wake(node);
        return node;
    }

    public static T Add<T>(Scenode parent, float x, float y, float width, float height) where T : Component, new() =>
        Add(parent, typeof(T).Name, x, y, width, height).Add<T>();

    /// <summary>The picture after the next frame.</summary>
    public static SKBitmap Show()
    {
        Loop.Step(1 / 30f);
        using var picture = Display.Current!.Capture();
        return SKBitmap.FromImage(picture);
    }

    /// <summary>Writes a picture for people to look at.</summary>
    public static void Save(SKBitmap picture, string name)
    {
        var folder = Path.Combine(AppContext.BaseDirectory[..AppContext.BaseDirectory.IndexOf("/tests/", StringComparison.Ordinal)], "build", "pictures");
        Directory.CreateDirectory(folder);
        using var file = File.Create(Path.Combine(folder, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
