using Nerith.Makers.Content;
using Nerith.Makers.Monsters;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Bosses;

/// <summary>Takes the bosses of raids whole, one picture for each element, to stand before a scenery.</summary>
sealed class BossMaker : IContentMaker
{
    const int Size = 1024;

    /// <summary>
    /// The models, the kinds of beast in MasterData/Quests/enemies.txt, and where the head is so that the whole body fits.
    /// </summary>
    static readonly (string Monster, int Kind, float Span, Vector2 Head)[] bosses =
        [("em007", 211, 6.4f, new(0.5f, 0.3f)), ("em008", 212, 5.6f, new(0.82f, 0.5f))];

    public IReadOnlyList<string> Code => ["Bosses", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        foreach (var (monster, kind, span, head) in bosses)
            foreach (var colours in MonsterColors.All.Where(static colours => colours.Element > 0))
            {
                var model = Path.Combine(build, MonsterMaker.PathOf(monster));
                var texture = Path.Combine(build, MonsterColors.PathOf(monster, colours.Letter));
                var file = Path.Combine(build, $"AssetBundle/UI/RaidBoss/{kind * 10 + colours.Element}.webp");
                yield return new([model, texture], [file], () =>
                {
                    var beast = Model.Load(model);
                    var coloured = new Shot("idle", Time: 2, Face: "-", Camera: new(-32, -4, 0), span, head)
                    {
                        Texture = Texture.Decode(File.ReadAllBytes(texture))
                    };
                    using (var photo = Photographer.Take(beast, coloured, null, Size, Size))
                        photo.Image.Save(file);
                    Photographer.Dismiss(beast);
                });
            }
    }
}
