using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

/// <summary>A canvas of its own in a hidden window, whose picture tests look at.</summary>
static class Sheet
{
    static SKSizeI size;

    /// <summary>Runs a test in the game's thread, on an empty canvas of this size in units and pixels.</summary>
    public static Task Draw(int width, int height, Action<Scenode> test) => GameThread.Run(() =>
    {
        Loop.Start();
        // From this size on a unit is a pixel.
        var wide = Math.Max(width, (int)Canvas.Reference.X);
        var high = Math.Max(height, (int)Canvas.Reference.Y);
        Studio.OpenDisplay(wide, high);
        size = new SKSizeI(width, height);
        try
        {
            test(Add(Canvas.Create("Canvas").Node, "Sheet", 0, 0, width, height));
        }
        finally
        {
            Loop.Stop();
        }
    });

    /// <summary>An element at a place that counts from its parent's upper left corner.</summary>
    public static Scenode Add(Scenode parent, string name, float x, float y, float width, float height)
    {
        var quad = (Quadnode)new Scenode(name, parent).Transform;
        quad.AnchorMax = new Vector2(0, 1);
        quad.AnchorMin = quad.AnchorMax;
        quad.SizeDelta = new Vector2(width, height);
        quad.AnchoredPosition = new Vector2(x + width / 2, -y - height / 2);
        return quad.Node;
    }

    public static T Add<T>(Scenode parent, float x, float y, float width, float height) where T : Component, new() =>
        Add(parent, typeof(T).Name, x, y, width, height).Add<T>();

    /// <summary>The picture after the next frame.</summary>
    public static SKBitmap Show()
    {
        Loop.Step(1 / 30f);
        using var picture = Display.Current!.Capture();
        var bitmap = new SKBitmap(size.Width, size.Height);
        picture.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0);
        return bitmap;
    }

    /// <summary>Writes a picture for people to look at.</summary>
    public static void Save(SKBitmap picture, string name)
    {
        using var image = SKImage.FromBitmap(picture);
        Studio.Save(image, name);
    }
}
