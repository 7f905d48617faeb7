using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>A heroine in one of her costumes, which are counted from 1.</summary>
/// <param name="Source">The file that describes her.</param>
public sealed record Character(Heroine Heroine, int Number, string Source)
{
    static readonly SKColor Steel = new(0xC9, 0xD4, 0xE6);

    /// <summary>The id of the character's row in the master data.</summary>
    public int Id => Heroine.Id + Number switch { 1 => 0, 2 => 40, _ => 48 };

    public Costume Costume => Heroine.Costumes[Number - 1];

    public bool IsHeroine { get; private init; } = true;

    public string Name => IsHeroine ? $"PC_{Heroine.Id * 100 + Number}" : $"NPC_{Heroine.Id:D2}";

    /// <summary>The address at which the game loads the character, without an ending.</summary>
    public string Address => $"AssetBundle/Graphics/Prefabs/{(IsHeroine ? $"PCs/PC_{Heroine.Id:D2}" : $"NPCs/{Name}")}/{Name}";

    /// <summary>The path of the character's model in the built content.</summary>
    public string Model => ModelTemplate.ModelOf(Address);

    /// <summary>All heroines in all their costumes.</summary>
    public static List<Character> ReadAll(string content) =>
    [
        .. from source in Directory.GetFiles(Path.Combine(content, "Figures"), "*.json")
           let heroine = Heroine.Read(source)
           from number in Enumerable.Range(1, heroine.Costumes.Length)
           orderby heroine.Id
           select new Character(heroine, number, source)
    ];

    /// <summary>The people who appear only in stories.</summary>
    public static List<Character> People(string content) =>
    [
        .. from source in Directory.GetFiles(Path.Combine(content, "Figures", "People"), "*.json")
           let person = Heroine.Read(source)
           orderby person.Id
           select new Character(person, 1, source) { IsHeroine = false }
    ];

    /// <summary>The first of these people, who is also the guide of the tutorial.</summary>
    public static Character Guide(string content) => People(content)[0];

    internal SKColor ColourOf(Dye dye)
    {
        if (dye == Dye.Skin)
            return SKColor.Parse(Heroine.Skin);
        if (Costume.Colours.Words().ElementAtOrDefault((int)dye) is { } colour)
            return SKColor.Parse(colour);
        return dye == Dye.Steel
            ? Steel
            : throw new InvalidDataException($"Costume {Number} lacks its colour number {(int)dye + 1}, {dye}.");
    }
}

/// <param name="Wears">An outfit of the wardrobe, and the extras that go with it.</param>
/// <param name="Colours">Main, deep, light, white, accent, trim, leather, and perhaps steel.</param>
public sealed record Costume(string Wears, string Colours);
