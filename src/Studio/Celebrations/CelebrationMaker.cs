using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Studio.Pictures;

namespace Nerith.Studio.Celebrations;

/// <summary>
/// Takes the pictures of heroines who are glad with the player: each character with every gesture of
/// content/Figures/Pictures/Celebrations.txt.
/// </summary>
sealed class CelebrationMaker : IContentMaker
{
    const int Size = 768;

    public IReadOnlyList<string> Code => ["Celebrations", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Figures", "Pictures", "Celebrations.txt");
        var gestures = Shot.Read(table);
        foreach (var character in Character.ReadAll(content))
        {
            var model = Path.Combine(build, character.Model);
            var weapon = PictureMaker.WeaponOf(content, build, character);
            var files = gestures.Keys.ToDictionary(gesture => gesture, gesture =>
                Path.Combine(build, "AssetBundle", "UI", "Celebrations", $"{character.Id}_{gesture}.webp"));
            yield return new([table, model, weapon.File], [.. files.Values], () =>
            {
                using var session = new PhotoSession(model, gestures, [])
                {
                    Weapon = (Model.Load(weapon.File), weapon.Style)
                };
                foreach (var (gesture, file) in files)
                    session.CutOut(gesture, Size).Image.Save(file);
            });
        }
    }
}
