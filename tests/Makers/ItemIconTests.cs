using Nerith.Formats;
using Nerith.Makers.ItemIcons;
using SkiaSharp;

namespace Nerith.Makers.Tests;

public sealed class ItemIconTests
{
    const int Cell = 112, Columns = 12;

    /// <summary>Lays the pictures of some sections side by side, to be looked at.</summary>
    [Theory]
    [InlineData("items", "Items")]
    [InlineData("others", "weapons Commons GachaTickets Products ../UI_battleResult")]
    [InlineData("keepsakes", "Titles Memorabilia Charms")]
    [InlineData("skills", "SkillCards ../RaidBoss Status")]
    public void Every_thing_can_be_seen_and_fits_its_picture(string name, string sections)
    {
        var files = sections.Split(' ')
            .SelectMany(section => Directory.GetFiles(Path.Combine(ContentFolder.Built, "AssetBundle/UI/Icons", section),
                "*.webp", SearchOption.AllDirectories).Order())
            .DistinctBy(file => Convert.ToBase64String(File.ReadAllBytes(file))).ToList();
        using var sheet = new SKBitmap(Columns * Cell, (files.Count + Columns - 1) / Columns * Cell);
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(new SKColor(0x52, 0x6C, 0x8C));
        var cutOff = new List<string>();
        foreach (var (index, file) in files.Index())
        {
            using var picture = SKBitmap.Decode(file);
            Assert.True(picture.Pixels.Count(pixel => pixel.Alpha > 200) > picture.Pixels.Length / 20,
                $"{file} shows next to nothing.");
            var cut = Enumerable.Range(0, picture.Width).Any(i => ((int[])[0, picture.Width - 1])
                .Any(edge => picture.GetPixel(i, edge).Alpha > 250 || picture.GetPixel(edge, i).Alpha > 250));
            if (cut && name != "skills")
                cutOff.Add(Path.GetFileName(file));
            using var image = SKImage.FromBitmap(picture);
            var area = SKRect.Create(index % Columns * Cell + 4, index / Columns * Cell + 4, Cell - 8, Cell - 8);
            canvas.DrawImage(image, area, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        using var output = File.Create(Path.Combine(Directory.CreateDirectory(Path.Combine(ContentFolder.Built, "../pictures/icons"))
            .FullName, $"items-{name}.png"));
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
        Assert.True(cutOff.Count == 0, $"Cut off at an edge: {string.Join(", ", cutOff)}");
    }

    [Theory]
    [InlineData("  round glod circle 50 50 9", "drawing.txt:2: there is no material \"glod\"")]
    [InlineData("  round 2 circle 50 50 9", "drawing.txt:2: material 2 is not given")]
    [InlineData("  round 1 circle 50 50", "drawing.txt:2: \"circle 50 50\" is not a shape")]
    [InlineData("  use bal gold", "drawing.txt:2: there is no drawing \"bal\"")]
    public void A_mistake_in_a_drawing_is_told_with_its_line(string line, string fault)
    {
        var folder = Directory.CreateTempSubdirectory("icons");
        var materials = Path.Combine(folder.FullName, "materials.txt");
        var drawing = Path.Combine(folder.FullName, "drawing.txt");
        File.WriteAllText(materials, "gold metal F0BE48");
        File.WriteAllLines(drawing, ["ball", line]);
        var library = new DrawingLibrary(materials, [drawing]);
        folder.Delete(recursive: true);
        Assert.Equal(fault, Assert.Throws<InvalidDataException>(() => library.Compose("ball gold")).Message);
    }
}
