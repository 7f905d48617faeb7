using Nerith.Makers.Figures;
using Nerith.Makers.Monsters;
using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>Which pictures the game needs of whom: their addresses, sizes, and how much of the figure they show.</summary>
static class Orders
{
    /// <summary>Metres that a picture shows from its upper edge to its lower.</summary>
    const float Face = 0.36f, Head = 0.44f, Bust = 0.62f, Half = 0.80f, All = 9;

    public static IEnumerable<Order> OfCharacter(Character character)
    {
        var (id, colour) = (character.Id, SKColor.Parse(character.Heroine.Theme));
        var at = $"AssetBundle/UI/Icons/Characters/{id}/{id}";
        Photo Own(Sitting sitting) => BustOf(sitting, character.Number);
        return
        [
            new(at, sitting => Badges.OnGround(Own(sitting), colour, 256, 256, Face, 0.48f)),
            new($"{at}_V", sitting => Badges.OnGround(Own(sitting), colour, 480, 600, Bust, 0.32f)),
            new($"{at}_P", sitting =>
                Badges.InFacet(Badges.OnGround(Own(sitting), colour, 192, 192, Head, 0.48f), isChosen: false, gleam: 0.3f)),
            new($"{at}_BUC", sitting => Own(sitting).Crop(512, 512, Bust, 0.34f)),
            new($"{at}_FT", sitting => FullOf(sitting).Crop(1024, 1024, All, 0)),
            new($"{at}_F", sitting => sitting.Scene(id).Crop(Illustration.Width, Illustration.Height, All, 0)),
        ];
    }

    public static IEnumerable<Order> OfHeroine(Character character)
    {
        var (heroine, colour) = (character.Heroine, SKColor.Parse(character.Heroine.Theme));
        var latin = Path.GetFileNameWithoutExtension(character.Source).ToUpperInvariant();
        var at = $"AssetBundle/UI/Character/PCs/PC_{heroine.Id:D2}/PC_{heroine.Id:D2}";
        SKImage Icon(Sitting sitting, int size, float span) => Badges.OnGround(BustOf(sitting), colour, size, size, span, 0.48f);
        return
        [
            new($"{at}_IconFace", sitting => Icon(sitting, 256, Face)),
            new($"{at}_IconFaceSmall", sitting => Icon(sitting, 96, 0.30f)),
            new($"{at}_StatusFace", sitting => BustOf(sitting).Crop(256, 256, Head, 0.46f)),
            new($"{at}_DiaFace", sitting => Badges.InFacet(Icon(sitting, 192, Head), isChosen: false)),
            new($"{at}_DiaOnFace", sitting => Badges.InFacet(Icon(sitting, 192, Head), isChosen: true)),
            new($"{at}_BUC", sitting => BustOf(sitting).Crop(512, 512, Bust, 0.34f)),
            new($"{at}_BUC_L", sitting => BustOf(sitting).Crop(768, 768, Half, 0)),
            new($"{at}_BUC_Blur", sitting => Badges.Blurred(BustOf(sitting).Image, 256)),
            new($"{at}_Charm", _ => Badges.Charm(latin[..1], colour, 192)),
            new($"{at}_name", _ => Badges.Name(heroine.Name, null, colour, 320, 96)),
            new($"{at}_NameL", _ => Badges.Name(heroine.Name, string.Join(' ', latin.ToCharArray()), colour, 640, 192)),
            new($"{at}_FullName", _ => Badges.Name(heroine.Name, heroine.Title, colour, 640, 192)),
            new($"AssetBundle/UI/Profiles/PC_{heroine.Id:D2}_Profile", sitting => FullOf(sitting).Crop(1024, 1024, All, 0)),
            // These come with the program: they are shown before anything is downloaded.
            new($"Pictures/Heroines/{heroine.Id}_Bust", sitting => BustOf(sitting).Crop(768, 768, Half, 0)),
            new($"Pictures/Heroines/{heroine.Id}_Full", sitting => FullOf(sitting).Crop(1024, 1024, All, 0)),
            new($"Pictures/Heroines/{heroine.Id}_Scene", sitting =>
                sitting.Scene(character.Id).Crop(Illustration.Width, Illustration.Height, All, 0)),
        ];
    }

    public static IEnumerable<Order> OfCard(int id)
    {
        var at = $"AssetBundle/UI/Cards/{id}/{id}";
        return
        [
            new(at, sitting => sitting.Scene(id).Crop(256, 256, Face, 0.46f)),
            new($"{at}_V", sitting => sitting.Scene(id).Crop(480, 600, Half, 0.32f)),
            new($"{at}_S", sitting => sitting.Scene(id).Crop(320, 400, Bust, 0.34f)),
            new($"{at}_F", sitting => sitting.Scene(id).Crop(Illustration.Width, Illustration.Height, All, 0)),
            new($"{at}_BtlCutIn", sitting => sitting.Scene(id).Crop(1024, 320, Face, 0.45f)),
        ];
    }

    /// <summary>The enemies of a kind have its number, followed by that of their element.</summary>
    public static IEnumerable<Order> OfEnemies(string shot, int kind, Func<Hide, string> fileOf) =>
        from hide in Hide.All
        where hide.Element > 0
        let name = $"MOB_{kind * 10 + hide.Element:D2}"
        select new Order($"AssetBundle/UI/Character/MOBs/{name}/{name}",
            sitting => Badges.InGloom(sitting.CutOut(shot, 256, fileOf(hide)), hide.Crystal));

    static Photo BustOf(Sitting sitting, int costume = 1) => sitting.CutOut($"bust{costume}", 768);

    static Photo FullOf(Sitting sitting) => sitting.CutOut("full", 1024);
}
