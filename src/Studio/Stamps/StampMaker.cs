using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Stamps;

/// <summary>
/// Takes the faces of the stamps that players send each other, as content/Figures/Pictures/Stamps.txt has them.
/// </summary>
sealed class StampMaker : IContentMaker
{
    const int Size = 256;

    public IReadOnlyList<string> Code => ["Stamps", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Figures", "Pictures", "Stamps.txt");
        var cast = Character.ReadAll(content).Where(static character => character.Number == 1)
            .ToDictionary(static character => Path.GetFileNameWithoutExtension(character.Source));
        foreach (var stamps in Shot.Read(table).GroupBy(static stamp => stamp.Value.Scenery))
        {
            var heroine = cast.GetValueOrDefault(stamps.Key)
                ?? throw new InvalidDataException($"Stamps.txt: \"{stamps.Key}\" is no heroine.");
            var model = Path.Combine(build, heroine.Model);
            var files = stamps.ToDictionary(static stamp => stamp.Key,
                stamp => Path.Combine(build, "AssetBundle", "UI", "Stamps", stamp.Key + ".webp"));
            yield return new([table, model], [.. files.Values], () =>
            {
                using var session = new PhotoSession(model, stamps.ToDictionary(), []);
                var colour = SKColor.Parse(heroine.Heroine.Theme);
                foreach (var (stamp, file) in files)
                {
                    using var picture = Badges.OnGround(session.CutOut(stamp, Size), colour, Size, Size,
                        stamps.First().Value.Span, 0.5f);
                    picture.Save(file);
                }
            });
        }
    }
}
