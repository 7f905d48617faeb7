using Nerith.Makers.Content;
using Nerith.Makers.Monsters;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Bosses;

/// <summary>Takes the bosses of raids whole, one picture for each element, to stand before a scenery.</summary>
sealed class BossMaker : IContentMaker
{
    /// <summary>The model, and the kind of beast in MasterData/Quests/enemies.txt.</summary>
    const string Monster = "em007";

    const int Kind = 211, Size = 1024;

    static readonly Shot shot = new("idle", Time: 2, Face: "-", Camera: new(-32, -4, 0), Span: 6.4f, Place: new(0.5f, 0.3f));

    public IReadOnlyList<string> Code => ["Bosses", .. Photographer.Code];

    public Stage Stage => Stage.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var model = Path.Combine(build, MonsterMaker.PathOf(Monster));
        foreach (var hide in Hide.All.Where(static hide => hide.Element > 0))
        {
            var colours = Path.Combine(build, Hide.PathOf(Monster, hide.Letter));
            var file = Path.Combine(build, $"AssetBundle/UI/RaidBoss/{Kind * 10 + hide.Element}.webp");
            yield return new([model, colours], [file], () =>
            {
                var beast = Model.Load(model);
                var coloured = shot with { Hide = Texture.Decode(File.ReadAllBytes(colours)) };
                using (var photo = Photographer.Take(beast, coloured, null, Size, Size))
                    photo.Image.Save(file);
                Photographer.Dismiss(beast);
            });
        }
    }
}
