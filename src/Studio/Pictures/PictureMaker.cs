using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.MasterData;
using Nerith.Makers.Monsters;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Studio.Pictures;

/// <summary>Takes the pictures of heroines, characters, support cards and enemies from their models.</summary>
sealed class PictureMaker : IContentMaker
{
    /// <summary>
    /// The weapon for each costume, as an index into those of the heroine's kind: rarer costumes have finer weapons.
    /// </summary>
    static readonly int[] weaponOfCostume = [0, 3, 5];

    public IReadOnlyList<string> Code => Photographer.Code;

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Figures", "Pictures");
        string[] tables =
            [Path.Combine(folder, "Shots.txt"), Path.Combine(folder, "Sceneries.json"), Path.Combine(folder, "Settings.json")];
        var shots = Shot.ReadAll(folder, build);
        var sceneries = Scenery.Read(tables[1]);
        var cards = MasterSet.Load(Path.Combine(build, "Public", "masterdata")).Rows<MCard>()
            .ToLookup(card => (card.HeroineId, CostumeOn(card)), card => card.Id);
        foreach (var character in Character.ReadAll(content))
        {
            var own = cards[(character.Heroine.Id, character.Number)].ToList();
            var settings = own.SelectMany(card => Shot.Of(shots, card).Setting?.Files ?? []).Distinct();
            yield return Step([character.Source, .. settings], character.Model,
            [
                .. PictureOrders.OfCharacter(character),
                .. character.Number == 1 ? PictureOrders.OfHeroine(character) : [],
                .. own.SelectMany(PictureOrders.OfCard),
            ], WeaponOf(content, build, character));
        }
        foreach (var kinds in shots.Keys.Select(name => name.Split('/')).Where(words => words.Length == 2)
            .GroupBy(words => words[0]))
        {
            string FileOf(MonsterColors colours) => Path.Combine(build, MonsterColors.PathOf(kinds.Key, colours.Letter));
            yield return Step([.. MonsterColors.All.Select(FileOf)], MonsterMaker.PathOf(kinds.Key),
                [.. kinds.SelectMany(words => PictureOrders.OfEnemies(string.Join('/', words), int.Parse(words[1]), FileOf))]);
        }

        ContentStep Step(string[] sources, string model, PictureOrder[] orders, (string File, string Style)? weapon = null)
        {
            sources = weapon is null ? sources : [.. sources, weapon.Value.File];
            string[] files = [.. orders.Select(order => Path.Combine(build, order.Path + ".webp"))];
            return new([.. sources, Path.Combine(build, model), .. tables], files, () =>
            {
                using var session = new PhotoSession(Path.Combine(build, model), shots, sceneries)
                {
                    Weapon = weapon is var (weaponFile, style) ? (Model.Load(weaponFile), style) : null
                };
                foreach (var (order, file) in orders.Zip(files))
                    using (var picture = order.Make(session))
                        picture.Save(file);
            });
        }
    }

    /// <summary>The weapon of a character: the model's file, and the shape for the heroine's style.</summary>
    public static (string File, string Style) WeaponOf(string content, string build, Character character)
    {
        var weapon = WeaponMaker.For(content, character.Heroine.Weapon)[weaponOfCostume[character.Number - 1]];
        return (Path.Combine(build, WeaponMaker.ModelOf(weapon)), character.Heroine.Weapon);
    }

    /// <summary>The rarer the card, the rarer the costume.</summary>
    public static int CostumeOn(MCard card) => Math.Max(1, card.Rare - 1);
}
