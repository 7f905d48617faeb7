using Nerith.Makers.Figures;
using Nerith.Makers.Monsters;
using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>
/// Lists the pictures that the game needs: their addresses, sizes, and how much of the figure they show.
/// </summary>
static class PictureOrders
{
    /// <summary>Metres that a picture shows from its upper edge to its lower.</summary>
    const float Face = 0.36f, Head = 0.44f, Bust = 0.62f, Half = 0.80f, Figure = 1.3f, All = 9;

    public static IEnumerable<PictureOrder> OfCharacter(Character character)
    {
        var id = character.Id;
        var colour = SKColor.Parse(character.Heroine.Theme);
        var at = $"AssetBundle/UI/Icons/Characters/{id}/{id}";
        Photo Own(PhotoSession session) => BustOf(session, character.Number);
        return
        [
            new(at, session => Badges.OnGround(Own(session), colour, 256, 256, Face, 0.48f)),
            new($"{at}_V", session => Badges.OnGround(Own(session), colour, 480, 600, Bust, 0.32f)),
            new($"{at}_P", session =>
                Badges.InFacet(Badges.OnGround(Own(session), colour, 192, 192, Head, 0.48f), isChosen: false, gleam: 0.3f)),
            new($"{at}_BUC", session => Own(session).Crop(512, 512, Bust, 0.34f)),
            new($"{at}_FT", session => FullOf(session).Crop(1024, 1024, All, 0)),
            new($"{at}_F", session => session.Scene(id).Crop(Illustration.Width, Illustration.Height, All, 0)),
        ];
    }

    public static IEnumerable<PictureOrder> OfHeroine(Character character)
    {
        var heroine = character.Heroine;
        var colour = SKColor.Parse(character.Heroine.Theme);
        var latin = Path.GetFileNameWithoutExtension(character.Source).ToUpperInvariant();
        var at = $"AssetBundle/UI/Character/PCs/PC_{heroine.Id:D2}/PC_{heroine.Id:D2}";
        SKImage Icon(PhotoSession session, int size, float span) =>
            Badges.OnGround(BustOf(session), colour, size, size, span, 0.48f);
        return
        [
            new($"{at}_IconFace", session => Icon(session, 256, Face)),
            new($"{at}_IconFaceSmall", session => Icon(session, 96, 0.30f)),
            new($"{at}_StatusFace", session => BustOf(session).Crop(256, 256, Head, 0.46f)),
            new($"{at}_DiaFace", session => Badges.InFacet(Icon(session, 192, Head), isChosen: false)),
            new($"{at}_DiaOnFace", session => Badges.InFacet(Icon(session, 192, Head), isChosen: true)),
            new($"{at}_BUC", session => BustOf(session).Crop(512, 512, Bust, 0.34f)),
            new($"{at}_BUC_L", session => BustOf(session).Crop(768, 768, Half, 0)),
            new($"{at}_BUC_Blur", session => Badges.Blurred(BustOf(session).Image, 256)),
            new($"{at}_Charm", _ => Badges.Charm(latin[..1], colour, 192)),
            new($"{at}_name", _ => Badges.Name(heroine.Name, null, colour, 320, 96)),
            new($"{at}_NameL", _ => Badges.Name(heroine.Name, string.Join(' ', latin.ToCharArray()), colour, 640, 192)),
            new($"{at}_FullName", _ => Badges.Name(heroine.Name, heroine.Title, colour, 640, 192)),
            new($"AssetBundle/UI/Profiles/PC_{heroine.Id:D2}_Profile", session => FullOf(session).Crop(1024, 1024, All, 0)),
            // The program's icon shows the first heroine.
            .. heroine.Id == 1 ? [new("Pictures/Icon/face", session => Icon(session, 512, Face))] : (PictureOrder[])[],
            // These come with the program: they are shown before anything is downloaded.
            new($"Pictures/Heroines/{heroine.Id}_Bust", session => BustOf(session).Crop(768, 768, Half, 0)),
            new($"Pictures/Heroines/{heroine.Id}_Full", session => FullOf(session).Crop(1024, 1024, All, 0)),
            new($"Pictures/Heroines/{heroine.Id}_Scene", session =>
                session.Scene(character.Id).Crop(Illustration.Width, Illustration.Height, All, 0)),
        ];
    }

    public static IEnumerable<PictureOrder> OfCard(int id)
    {
        var at = $"AssetBundle/UI/Cards/{id}/{id}";
        return
        [
            new(at, session => session.Scene(id).Crop(256, 256, session.IsOnStage(id) ? Head : Face, 0.46f)),
            new($"{at}_V", session => session.Scene(id).Crop(480, 600, session.IsOnStage(id) ? All : Half, 0.32f)),
            new($"{at}_S", session => session.Scene(id).Crop(320, 400, session.IsOnStage(id) ? Figure : Bust, 0.34f)),
            new($"{at}_F", session => session.Scene(id).Crop(Illustration.Width, Illustration.Height, All, 0)),
            new($"{at}_BtlCutIn", session => session.Scene(id).Crop(1024, 320, Head, 0.5f)),
        ];
    }

    /// <summary>The enemies of a kind have its number, followed by that of their element.</summary>
    public static IEnumerable<PictureOrder> OfEnemies(string shot, int kind, Func<MonsterColors, string> fileOf) =>
        from colours in MonsterColors.All
        where colours.Element > 0
        let name = $"MOB_{kind * 10 + colours.Element:D2}"
        select new PictureOrder($"AssetBundle/UI/Character/MOBs/{name}/{name}",
            session => Badges.InGloom(session.CutOut(shot, 256, fileOf(colours)), colours.Crystal));

    static Photo BustOf(PhotoSession session, int costume = 1) => session.CutOut($"bust{costume}", 768);

    static Photo FullOf(PhotoSession session) => session.CutOut("full", 1024);
}
