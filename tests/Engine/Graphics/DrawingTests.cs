using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class DrawingTests
{
    static readonly Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);

    static Image Box(Scenode parent, Color color, float x, float y, float width, float height)
    {
        var image = Sheet.Add<Image>(parent, x, y, width, height);
        image.Color = color;
        return image;
    }

    [Fact]
    public Task Later_siblings_and_higher_canvases_lie_on_top() => Sheet.Draw(60, 20, root =>
    {
        Box(root, red, 0, 0, 40, 20);
        var front = Box(root, green, 20, 0, 40, 20);
        var below = Canvas.Create("Below");
        below.Order = -1;
        Box(below.Node, blue, 0, 0, 60, 20);
        using var picture = Sheet.Show();
        AssertColors(picture, (10, red), (30, green), (50, green));
        front.Node.SiblingIndex = 0;
        AssertColors(Sheet.Show(), (10, red), (30, red), (50, green));
        front.Node.ActiveSelf = false;
        AssertColors(Sheet.Show(), (10, red), (30, red), (50, blue));
        below.Order = 1;
        AssertColors(Sheet.Show(), (10, blue), (30, blue), (50, blue));
    });

    [Fact]
    public Task Groups_fade_as_a_whole() => Sheet.Draw(60, 20, root =>
    {
        var group = Sheet.Add(root, "Group", 0, 0, 60, 20);
        var fade = group.Add<CanvasGroup>();
        fade.Alpha = 0.5f;
        Box(group, red, 0, 0, 40, 20);
        Box(group, green, 20, 0, 20, 20);
        var free = Box(group, blue, 40, 0, 20, 20);
        var own = free.Node.Add<CanvasGroup>();
        AssertColors(Sheet.Show(), (10, new(0.5f, 0, 0)), (30, new(0, 0.5f, 0)), (50, new(0, 0, 0.5f)));
        own.IgnoresParents = true;
        AssertColors(Sheet.Show(), (10, new(0.5f, 0, 0)), (50, blue));
        fade.Alpha = 0;
        AssertColors(Sheet.Show(), (10, Color.Black), (30, Color.Black));
    });

    [Fact]
    public Task Masks_cut_what_lies_below_them() => Sheet.Draw(60, 20, root =>
    {
        var frame = Sheet.Add(root, "Frame", 10, 0, 20, 20);
        frame.Add<RectangleMask>();
        var content = Box(frame, red, -10, 0, 60, 20);
        AssertColors(Sheet.Show(), (5, Color.Black), (20, red), (35, Color.Black));

        var half = new SKBitmap(2, 1);
        half.SetPixel(0, 0, SKColors.White);
        half.SetPixel(1, 0, SKColors.Transparent);
        var shape = Sheet.Add<RawImage>(root, 20, 0, 40, 20);
        shape.Texture = new Texture(SKImage.FromBitmap(half));
        shape.Node.Add<ShapeMask>().IsShown = false;
        content.Node.SetParent(shape.Node);
        AssertColors(Sheet.Show(), (25, red), (55, Color.Black));
        frame.Get<RectangleMask>()!.Enabled = false;
    });

    [Fact]
    public Task What_is_zoomed_follows_at_once_and_turns_sharp_afterwards() => Sheet.Draw(120, 20, root =>
    {
        var shape = Sheet.Add<Shape>(root, 40, 0, 40, 20);
        shape.Style = "goldLine";
        shape.Color = green;
        var hint = shape.Node.Add<ZoomHint>();
        Sheet.Show().Dispose();
        shape.Quad.LocalScale = new(1.5f);
        using var stretched = Sheet.Show();
        hint.Enabled = false;
        using var rested = Sheet.Show();
        shape.MarkChanged();
        using var fresh = Sheet.Show();

        int Lit(SKBitmap picture) => picture.Pixels.Count(static pixel => pixel.Green > 64);
        Assert.InRange(Lit(stretched), Lit(fresh) * 0.9, Lit(fresh) * 1.1);
        Assert.NotEqual(fresh.Pixels, stretched.Pixels);
        Assert.Equal(fresh.Pixels, rested.Pixels);
    });

    [Fact]
    public Task What_moves_as_a_whole_is_seen_two_frames_later_with_its_newest_content() => Sheet.Draw(120, 20, root =>
    {
        var group = Sheet.Add(root, "Group", 0, 0, 60, 20);
        var box = Box(group, red, 0, 0, 20, 20);
        Sheet.Show().Dispose();
        var hint = group.Add<Flattened>();
        group.Add<CanvasGroup>().Alpha = 0.5f;
        ((Quadnode)group.Transform).AnchoredPosition += new Vector2(60, 0);
        AssertColors(Sheet.Show(), (10, red), (70, Color.Black));
        AssertColors(Sheet.Show(), (10, red), (70, Color.Black));
        AssertColors(Sheet.Show(), (10, Color.Black), (70, new(0.5f, 0, 0)));
        box.Color = green;
        AssertColors(Sheet.Show(), (10, Color.Black), (70, new(0, 0.5f, 0)));
        hint.Enabled = false;
        AssertColors(Sheet.Show(), (10, Color.Black), (70, new(0, 0.5f, 0)));
    });

    [Fact]
    public Task What_is_painted_often_still_follows_every_change() => Sheet.Draw(120, 20, root =>
    {
        var mask = Box(root, Color.White, 0, 0, 40, 20);
        mask.Node.Add<ShapeMask>().IsShown = false;
        var masked = Box(mask.Node, red, 0, 0, 60, 20);
        var shape = Sheet.Add<Shape>(root, 80, 0, 40, 20);
        shape.Style = "card";
        shape.Color = green;
        var blinker = Box(root, blue, 0, 0, 120, 2);

        void Wear()
        {
            for (var frame = 0; frame < 6; frame++)
            {
                blinker.Node.ActiveSelf = !blinker.Node.ActiveSelf;
                Sheet.Show().Dispose();
            }
        }

        Wear();
        AssertColors(Sheet.Show(), (20, red), (50, Color.Black), (110, green));
        masked.Color = blue;
        shape.Quad.AnchoredPosition -= new Vector2(20, 0);
        AssertColors(Sheet.Show(), (20, blue), (70, green), (110, Color.Black));
        Wear();
        shape.Color = red;
        masked.Node.ActiveSelf = false;
        AssertColors(Sheet.Show(), (20, Color.Black), (70, red));
    });

    [Fact]
    public Task What_moves_in_several_places_leaves_no_trace() => Sheet.Draw(600, 400, root =>
    {
        const int Count = 30, Size = 40, Frames = 80;
        var chance = new Random(5);
        var boxes = Enumerable.Range(0, Count).Select(_ => Box(root, red, 0, 0, Size, Size)).ToList();
        var positions = new SKPointI[Count];
        for (var i = 0; i < Count; i++)
            Place(i);
        for (var frame = 0; frame < Frames; frame++)
        {
            // For a while the same few graphics move, above and below others.
            for (var mover = frame / 12; mover < Count; mover += 11)
                Place(mover);
            using var picture = Sheet.Show();
            for (var y = 5; y < 400; y += 10)
                for (var x = 5; x < 600; x += 10)
                    Assert.Equal(Expected(x, y).ToSkia(), picture.GetPixel(x, y));
        }

        void Place(int box)
        {
            positions[box] = new(chance.Next(56) * 10, chance.Next(36) * 10);
            boxes[box].Color = new Color[] { red, green, blue }[chance.Next(3)];
            boxes[box].Quad.AnchoredPosition = new(positions[box].X + Size / 2, -positions[box].Y - Size / 2);
        }

        Color Expected(int x, int y)
        {
            var top = Array.FindLastIndex(positions, position => SKRectI.Create(position.X, position.Y, Size, Size).Contains(x, y));
            return top < 0 ? Color.Black : boxes[top].Color;
        }
    });

    [Fact]
    public Task A_mask_cuts_what_reaches_far_below_it() => Sheet.Draw(60, 200, root =>
    {
        var mask = Sheet.Add<Shape>(root, 0, 0, 60, 40);
        mask.Style = "banner";
        mask.Node.Add<ShapeMask>().IsShown = false;
        Box(mask.Node, red, 0, -40, 60, 240);
        using var picture = Sheet.Show();
        Assert.Equal(SKColors.Red, picture.GetPixel(30, 20));
        Assert.DoesNotContain(Enumerable.Range(41, 159), y => picture.GetPixel(30, y).Red > 0);
    });

    [Fact]
    public Task A_sprite_keeps_its_border_when_it_is_stretched() => Sheet.Draw(60, 20, root =>
    {
        // Columns of 4 pixels: red, green, blue. Only the green ones stretch.
        var pixels = new SKBitmap(12, 4);
        for (var x = 0; x < 12; x++)
            for (var y = 0; y < 4; y++)
                pixels.SetPixel(x, y, x < 4 ? SKColors.Red : x < 8 ? SKColors.Lime : SKColors.Blue);
        var texture = new Texture(SKImage.FromBitmap(pixels));
        var image = Sheet.Add<Image>(root, 0, 0, 60, 20);
        image.Sprite = new Sprite(texture, new Rect(0, 0, 12, 4), Border: new Insets(4, 0, 4, 0));
        AssertColors(Sheet.Show(), (10, red), (30, green), (50, blue));
        image.Type = ImageType.Sliced;
        AssertColors(Sheet.Show(), (2, red), (15, green), (45, green), (58, blue));
        image.Type = ImageType.Filled;
        image.Fill = 0.5f;
        AssertColors(Sheet.Show(), (10, red), (25, green), (35, Color.Black));
        image.FillFrom = FillFrom.Counterclockwise;
        AssertColors(Sheet.Show(), (10, red), (35, Color.Black));
    });

    sealed class Skewed : Image, IMeshChange
    {
        public readonly List<Vertex> Stream = [];

        public void ChangeMesh(GraphicMesh mesh)
        {
            mesh.ReadStream(Stream);
            mesh.SetStream([.. Stream.Select(vertex => vertex with { Position = vertex.Position + new Vector2(20, 0) })]);
        }
    }

    [Fact]
    public Task Corners_of_an_image_can_be_moved() => Sheet.Draw(60, 20, root =>
    {
        var image = Sheet.Add<Skewed>(root, 0, 0, 20, 20);
        image.Color = red;
        AssertColors(Sheet.Show(), (10, Color.Black), (30, red));
        Assert.Equal([new(-10, -10), new(-10, 10), new(10, 10), new(10, 10), new(10, -10), new(-10, -10)],
            image.Stream.Select(vertex => vertex.Position));

        image.Sprite = new Sprite(new Texture(SKImage.FromBitmap(new SKBitmap(8, 8))), new Rect(0, 0, 8, 8),
            Border: new Insets(2));
        image.Type = ImageType.Sliced;
        Sheet.Show();
        Assert.Equal(54, image.Stream.Count);
        Assert.Equal(new Vector2(-10, -8), image.Stream[1].Position);
        Assert.Equal(new Vector2(-8, -10), image.Stream[18].Position);
    });

    [Fact]
    public Task A_material_changes_what_a_graphic_draws() => Sheet.Draw(60, 20, root =>
    {
        var bar = Box(root, red, 0, 0, 60, 20);
        bar.Material = new GraphicMaterial("UI/Gauge");
        bar.Material.Set("_Offset", new Vector4(0, 1, 0.5f, 0));
        AssertColors(Sheet.Show(), (20, red), (45, Color.Black));
        bar.Material.Set("_Offset", new Vector4(0, 1, 1, 0));
        AssertColors(Sheet.Show(), (20, red), (58, red));
        bar.Material = null;
        bar.Color = blue;
        AssertColors(Sheet.Show(), (20, blue));
    });

    [Theory]
    [InlineData("UI/AlphaMask")]
    [InlineData("UI/Lattice1")]
    [InlineData("UI/Greyscale")]
    public Task Every_shader_of_the_theme_draws(string shader) => Sheet.Draw(60, 20, root =>
    {
        var box = Box(root, Color.White, 0, 0, 60, 20);
        box.Material = new GraphicMaterial(shader);
        box.Material.Set("_Animation", 1);
        AssertColors(Sheet.Show(), (20, Color.White));
    });

    [Fact]
    public Task The_interface_looks_the_same_with_a_graphics_card_and_without() => Sheet.Draw(400, 200, root =>
    {
        var display = Display.Current!;
        var paintsItself = display.PaintsItself;
        var pictures = new List<SKBitmap>();
        try
        {
            foreach (var way in new[] { false, true })
            {
                display.PaintsItself = way;
                var page = Sheet.Add(root, "Page", 0, 0, 400, 200);
                page.Add<CanvasGroup>().Alpha = 0.9f;
                var card = Sheet.Add<Shape>(page, 10, 10, 180, 180);
                card.Style = "card";
                var text = Sheet.Add<Text>(card.Node, 10, 10, 160, 60);
                text.Style = "heading";
                text.Value = "Miravale";
                var bar = Box(card.Node, red, 10, 100, 160, 20);
                bar.Material = new GraphicMaterial("UI/Gauge");
                bar.Material.Set("_Offset", new Vector4(0, 1, 0.5f, 0));

                using var halves =
                    new SKBitmap(2, 2) { Pixels = [SKColors.Red, SKColors.Red, SKColors.Blue, SKColors.Blue] };
                var drawn = new RenderTexture(100, 100);
                drawn.Draw(new Texture(SKImage.FromBitmap(halves)));
                var hexagon = Sheet.Add<Shape>(page, 210, 10, 180, 156);
                hexagon.Style = "hexagon";
                hexagon.Node.Add<ShapeMask>();
                Sheet.Add<RawImage>(hexagon.Node, 0, 0, 180, 156).Texture = drawn;
                pictures.Add(Sheet.Show());
                page.DestroyNow();
                Sheet.Show().Dispose();
            }
        }
        finally
        {
            display.PaintsItself = paintsItself;
        }
        var difference = pictures[0].Pixels.Zip(pictures[1].Pixels,
            static (a, b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Blue - b.Blue));
        Assert.InRange(difference.Average(), 0, 2);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public Task A_damaged_picture_leaves_the_rest_alone(bool drawsRarely) => Sheet.Draw(60, 20, root =>
    {
        SKColor[] pattern = [.. Enumerable.Range(0, 64 * 64).Select(static i => new SKColor((byte)(i * i),
            (byte)(i * 7), 0))];
        using var picture = new SKBitmap(64, 64) { Pixels = pattern };
        using var file = picture.Encode(SKEncodedImageFormat.Webp, 90);
        Loop.DrawsRarely = drawsRarely;
        Sheet.Add<RawImage>(root, 0, 0, 30, 20).Texture = Texture.Decode(file.AsSpan()[..((int)file.Size / 4)]);
        Loop.DrawsRarely = false;
        Box(root, green, 30, 0, 30, 20);
        AssertColors(Sheet.Show(), (10, Color.Black), (45, green));
        Assert.Single(Robot.Logged.TakeErrors());
    });

    [Fact]
    public Task A_large_picture_of_a_menu_takes_no_memory_until_the_menu_opens() => Sheet.Draw(60, 20, root =>
    {
        Scenode menu;
        // As whoever loads a template from a file does.
        lock (Templates.Reading)
            menu = Snippet.Read("""<RawImage texture="Pictures/Backdrops/wisteria" size="1334 750"/>""");
        var picture = menu.Get<RawImage>()!.Texture!;
        Assert.True(picture.IsUndecoded);
        menu.Instantiate(root);
        Assert.False(picture.IsUndecoded);
        Assert.DoesNotContain(Sheet.Show().Pixels, static pixel => pixel == SKColors.Black);
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public Task A_picture_outlives_the_texture_it_was_taken_of(bool paintsItself) => Sheet.Draw(60, 20, _ =>
    {
        var display = Display.Current!;
        var former = display.PaintsItself;
        try
        {
            display.PaintsItself = paintsItself;
            var drawn = new RenderTexture(10, 10);
            using (var source = new SKBitmap(1, 1) { Pixels = [SKColors.Red] })
                drawn.Draw(new Texture(SKImage.FromBitmap(source)));
            using var taken = drawn.ToImage();
            drawn.Dispose();
            using var pixels = SKBitmap.FromImage(taken);
            Assert.Equal(SKColors.Red, pixels.GetPixel(5, 5));
        }
        finally
        {
            display.PaintsItself = former;
        }
    });

    [Fact]
    public Task A_picture_is_taken_even_where_nothing_is_drawn_any_more() => Sheet.Draw(60, 20, root =>
    {
        Box(root, red, 0, 0, 60, 20);
        Sheet.Show();
        Loop.IsDrawing = false;
        var taken = Display.Current!.CaptureNext();
        Loop.Step(0.1f);
        Loop.Step(0.1f);
        using var picture = SKBitmap.Decode(taken.Value!.ToPng());
        Assert.Equal(SKColors.Red, picture.GetPixel(30, 10));
    });

    [Fact]
    public Task An_atlas_draws_what_it_only_describes() => Sheet.Draw(60, 20, root =>
    {
        var atlas =
            new SpriteAtlas { Sprites = [new() { Name = "bar", Style = "goldLine", Size = new(30, 10), Border = new(5) }] };
        Assert.Null(atlas["other"]);
        var image = Sheet.Add<Image>(root, 0, 0, 60, 20);
        image.Sprite = atlas["bar"];
        image.Type = ImageType.Sliced;
        AssertColors(Sheet.Show(), (5, Color.Parse("gold")), (55, Color.Parse("gold")));
        image.SetNativeSize();
        Assert.Equal(new Vector2(30, 10), image.Quad.Rect.Size);
    });

    /// <summary>Colours in the middle row.</summary>
    static void AssertColors(SKBitmap picture, params (int X, Color Color)[] expected)
    {
        foreach (var (x, color) in expected)
        {
            var found = picture.GetPixel(x, picture.Height / 2);
            var difference = Math.Abs(found.Red / 255f - color.R) + Math.Abs(found.Green / 255f - color.G)
                + Math.Abs(found.Blue / 255f - color.B);
            Assert.True(difference < 0.03f, $"At {x} stands {found}, not {color}.");
        }
    }
}
