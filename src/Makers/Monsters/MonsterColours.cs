using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Monsters;

/// <summary>
/// The colours of monsters of one element. Its texture has the same layout for every element, so that the game can
/// exchange it.
/// </summary>
/// <param name="Letter">Stands for the element in the name of the picture.</param>
/// <param name="Colours">One for each <see cref="Material"/>.</param>
public sealed record MonsterColours(int Element, string Letter, string Colours)
{
    const int Stripe = 16, Height = 64;

    static readonly int stripes = Enum.GetValues<Material>().Length;

    public static IReadOnlyList<MonsterColours> All { get; } =
    [
        new(3, "A", "#8A7664 #463A3C #E6D6B4 #F0A030 #FFF0A0"),
        new(2, "B", "#52709C #26304E #D0E4F4 #38B0F8 #C8FCFF"),
        new(1, "C", "#70404A #32202E #E4C0A8 #F8482C #FFE070"),
        new(4, "D", "#4C7A6C #223A3C #D8E8C8 #58D848 #ECFFA0"),
        new(0, "", "#6C6A84 #302E44 #DAD8E6 #A884F0 #F8E8FF"),
    ];

    public SKColor Crystal => ColourOf(Material.Crystal);

    /// <summary>The path of the texture. All variants of a monster share it.</summary>
    public static string PathOf(string monster, string letter)
    {
        var kind = MonsterMaker.KindOf(monster);
        return $"AssetBundle/Graphics/Textures/MOBs/{kind}/{kind}_{letter}_alb.png";
    }

    internal static Region PlaceOf(Material material) => new(((int)material + 0.4f) / stripes, 0.04f, 0.2f / stripes, 0.92f);

    internal SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(stripes * Stripe, Height));
        foreach (var material in Enum.GetValues<Material>())
        {
            var colour = ColourOf(material);
            var top = material == Material.Crystal ? colour.Towards(ColourOf(Material.Glow), 0.85f) : colour.Lighter(0.14f);
            surface.Canvas.Gradient(Stripe, Height, top, colour,
                material == Material.Glow ? colour.Towards(Crystal, 0.6f) : colour.Darker(0.66f));
            surface.Canvas.Translate(Stripe, 0);
        }
        return surface.Snapshot();
    }

    SKColor ColourOf(Material material) => SKColor.Parse(Colours.Split(' ')[(int)material]);
}

/// <summary>A material of a monster's parts, each with its own stripe of the texture.</summary>
enum Material { Hide, Dark, Pale, Crystal, Glow }
