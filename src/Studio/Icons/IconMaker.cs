using Nerith.Makers.Content;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Icons;

/// <summary>
/// Makes the icon of the program and its window: the first heroine's face in a facet with a gold edge.
/// </summary>
sealed class IconMaker : IContentMaker
{
    const string Face = "Pictures/Icon/face.webp", Folder = "Pictures/Icon";

    static readonly int[] sizes = [16, 24, 32, 48, 64, 128, 256, 512];

    public IReadOnlyList<string> Code => ["Icons", "Pictures"];

    public BuildPhase Phase => BuildPhase.Collages;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        string FileOf(string ending) => Path.Combine(build, Folder, "miravale" + ending);
        var face = Path.Combine(build, Face);
        yield return new([face], [FileOf(".png"), FileOf(".ico"), FileOf(".icns")], () =>
        {
            using var icon = Badges.InFacet(SKImage.FromEncodedData(face), isChosen: true);
            var pictures = sizes.ToDictionary(size => size, size => Shrink(icon, size));
            File.WriteAllBytes(FileOf(".png"), pictures[256]);
            File.WriteAllBytes(FileOf(".ico"), IconFile.ForWindows(pictures));
            File.WriteAllBytes(FileOf(".icns"), IconFile.ForMac(pictures));
        });
    }

    static byte[] Shrink(SKImage icon, int size)
    {
        using var small = Drawing.Paint(size, size, canvas =>
            canvas.DrawImage(icon, new SKRect(0, 0, size, size),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
        using var data = small.Encode(SKEncodedImageFormat.Png, quality: 100);
        return data.ToArray();
    }
}
