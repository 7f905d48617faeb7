using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class QuadnodeTests : IDisposable
{
    public QuadnodeTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    static readonly float[] shares = [0, 0.25f, 0.5f, 1];

    public static TheoryData<Vector2, Vector2, Vector2> Hangings()
    {
        var data = new TheoryData<Vector2, Vector2, Vector2>();
        foreach (var min in shares)
            foreach (var max in shares.Where(max => max >= min))
                foreach (var pivot in shares)
                    data.Add(new(min, 1 - max), new(max, 1 - min), new(pivot, 1 - pivot / 2));
        return data;
    }

    /// <summary>All numbers are whole or quarters, so that nothing may be off by even the last bit.</summary>
    [Theory, MemberData(nameof(Hangings))]
    public void A_rectangle_hangs_on_its_anchors(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot)
    {
        var parent = Canvas.Create("canvas").Quad.Add("parent", new(400, 320));
        parent.Pivot = new(0.25f, 0.75f);
        var quad = parent.Add("child", default);
        quad.AnchorMin = anchorMin;
        quad.AnchorMax = anchorMax;
        quad.Pivot = pivot;
        Vector2 offsetMin = new(-16, 8), offsetMax = new(48, 96);
        quad.OffsetMin = offsetMin;
        quad.OffsetMax = offsetMax;

        var lower = parent.Rect.At(anchorMin) + offsetMin;
        var upper = parent.Rect.At(anchorMax) + offsetMax;
        Assert.Equal(upper - lower, quad.Rect.Size);
        Assert.Equal(lower, quad.InParent(quad.Rect.At(Vector2.Zero)));
        Assert.Equal(upper, quad.InParent(quad.Rect.At(Vector2.One)));
        Assert.Equal((offsetMin, offsetMax), (quad.OffsetMin, quad.OffsetMax));

        // Moving by either way to name a place gives the same rectangle.
        var position = quad.AnchoredPosition;
        quad.LocalPosition += new Vector3(32, -8, 5);
        Assert.Equal(position + new Vector2(32, -8), quad.AnchoredPosition);
        Assert.Equal(5, quad.LocalPosition.Z);

        // A width and height that are set hold, whatever the anchors give.
        quad.Width = 200;
        quad.Height = 56;
        Assert.Equal(new Vector2(200, 56), quad.Rect.Size);

        // The parent's growth moves each edge with its anchor.
        quad.AnchoredPosition = Vector2.Zero;
        quad.SizeDelta = Vector2.Zero;
        parent.SizeDelta += new Vector2(80, 160);
        Assert.Equal(parent.Rect.At(anchorMin), quad.InParent(quad.Rect.At(Vector2.Zero)));
        Assert.Equal(parent.Rect.At(anchorMax), quad.InParent(quad.Rect.At(Vector2.One)));
    }
}
