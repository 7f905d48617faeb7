using Nerith.Gacha;
using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Makers.MasterData;
using Nerith.Rules;
using Nerith.Studio.Pictures;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Studio.Loops;

/// <summary>
/// For each gacha a movie in which the illustrations of all whom it features come to life, one after the other.
/// </summary>
sealed class GachaLoopMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Loops", "/Makers/Movies", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Figures", "Pictures");
        string[] tables = [Path.Combine(folder, "Shots.txt"), Path.Combine(folder, "Sceneries.json")];
        var shots = Shot.Read(tables[0]);
        var sceneries = Scenery.Read(tables[1]);
        var characters = Character.ReadAll(content);
        var master = MasterSet.Load(Path.Combine(build, "Public", "masterdata"));
        foreach (var gacha in master.Rows<MGachaFeatured>()
                     .Where(static row => row.GachaId != GachaRules.BeginnerGachaId
                         && (GachaItemType)row.Type != GachaItemType.Titem)
                     .GroupBy(static row => row.GachaId))
        {
            var cast = gacha.Select(row => (Id: row.PickupTargetId, Character: CharacterOn(row))).ToList();
            var movie = Path.Combine(build, "AssetBundle", "Graphics", "Movie", "Gacha", $"gacha_{gacha.Key}.webp");
            yield return new(
                [.. tables, .. cast.SelectMany(one => new[] { Path.Combine(build, one.Character.Model),
                    WeaponOf(one.Character).File }).Distinct()],
                [movie], () => File.WriteAllBytes(movie, Montage.Cut(cast.Select(one => Scene(one.Id, one.Character)))));
        }

        Character CharacterOn(MGachaFeatured row)
        {
            if ((GachaItemType)row.Type == GachaItemType.Character)
                return characters.Single(one => one.Id == row.PickupTargetId);
            var card = master.Get<MCard>(row.PickupTargetId);
            return characters.Single(one => one.Heroine.Id == card.HeroineId && one.Number == PictureMaker.CostumeOn(card));
        }

        (string File, string Style) WeaponOf(Character character) => PictureMaker.WeaponOf(content, build, character);

        IEnumerable<SkiaSharp.SKImage> Scene(int id, Character character)
        {
            var (file, style) = WeaponOf(character);
            var model = Model.Load(Path.Combine(build, character.Model));
            var weapon = Model.Load(file);
            var shot = shots[$"{id}"] with { Weapon = (weapon, style) };
            var scenery = sceneries[shot.Scenery];
            using (var picture = new LivingPicture(shot, scenery, seed: id))
                foreach (var frame in LoopRecorder.Film(film => new LivingFigure(Photographer.Place(model, shot,
                    scenery, film).Figure).Move,
                             settling: LoopRecorder.Round, (figure, share) => picture.At(share, figure)))
                    yield return frame;
            Photographer.Dismiss(model);
            Photographer.Dismiss(weapon);
        }
    }
}
