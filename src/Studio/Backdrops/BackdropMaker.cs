using Nerith.Makers.Content;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Backdrops;

/// <summary>
/// Paints backgrounds of menus and celebrations: sceneries without a figure, as
/// content/Figures/Pictures/Backdrops.json has them.
/// </summary>
sealed class BackdropMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Backdrops", "Pictures"];

    public BuildPhase Phase => BuildPhase.Collages;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Figures", "Pictures", "Backdrops.json");
        foreach (var (name, scenery) in Scenery.Read(table))
        {
            var file = Path.Combine(build, "Pictures", "Backdrops", name + ".webp");
            yield return new([table], [file], () =>
            {
                using var picture = Paint(scenery);
                picture.Save(file);
            });
        }
    }

    static SKImage Paint(Scenery scenery) => Drawing.Paint(Illustration.Width, Illustration.Height, canvas =>
    {
        // Landmarks are painted on the right, as figures appear on the left.
        var easel = new Easel(scenery, new Random(3), head: new(Illustration.Width * 0.3f, Illustration.Height * 0.4f));
        using var backdrop = easel.Backdrop();
        canvas.DrawImage(backdrop, new SKRect(0, 0, Illustration.Width, Illustration.Height), Drawing.Sharp);
    });
}
