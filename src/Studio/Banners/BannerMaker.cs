using Nerith.Studio.Pictures;
using Nerith.Makers.Content;
using SkiaSharp;

namespace Nerith.Studio.Banners;

/// <summary>
/// Puts together the banners of events, gachas and campaigns, as content/Figures/Pictures/Banners.txt lists them.
/// </summary>
sealed class BannerMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Banners", "Pictures"];

    public BuildPhase Phase => BuildPhase.Collages;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Figures", "Pictures", "Banners.txt");
        string FileOf(string address) =>
            Path.Combine(build, address is ['/', .. var outside] ? outside : $"AssetBundle/UI/{address}") + ".webp";
        foreach (var line in TextLine.Read(table))
        {
            var cells = string.Join(' ', line.Words).Split('|', StringSplitOptions.TrimEntries);
            if (cells is not [var addresses, var place, var colours, var cast, var overline, var title]
                || colours.Words() is not [var deep, var light])
                throw line.Fault("a banner has 6 columns, the third of them two colours");
            var banner = line.Try(() => new Banner(SKColor.Parse(deep), SKColor.Parse(light), overline, title.Split('/')));
            string[] files = [.. addresses.Words().Select(FileOf)];
            string[] pictures =
            [
                .. place.Words().Select(name => FileOf($"BG/{name}")),
                .. cast.Words().Select(id => FileOf($"Icons/Characters/{id}/{id}_BUC"))
            ];
            yield return new([table, .. pictures], files, () => Make(banner, pictures, files));
        }
    }

    static void Make(Banner banner, string[] sources, string[] files)
    {
        var pictures = sources.Select(SKImage.FromEncodedData).ToList();
        using var painted = Paint(banner, pictures);
        foreach (var file in files)
            painted.Save(file);
        pictures.ForEach(picture => picture.Dispose());
    }

    static SKImage Paint(Banner banner, List<SKImage> pictures)
    {
        if (pictures is not [var ground, .. var figures])
            return banner.PaintLettering();
        return banner.Title is [""] ? banner.PaintPoster(ground, figures) : banner.Paint(ground, figures);
    }
}
