using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Monsters;

/// <summary>
/// The colours of monsters of one element. Its texture has the same layout for every element, so that the game can
/// exchange it.
/// </summary>
/// <param name="Letter">Stands for the element in the name of the picture.</param>
/// <param name="Colors">One for each <see cref="Material"/>.</param>
public sealed record MonsterColors(int Element, string Letter, string Colors)
{
    const int Stripe = 64, Height = 256;

    /// <summary>Pixels at the edge of a cell that no surface shows, so that neighbours don't shine through from afar.</summary>
    const float Gap = 2;

    /// <summary>From the planes that look up to those that look down.</summary>
    static readonly float[] brightness = [1.3f, 1.05f, 0.8f, 0.58f];

    static readonly SKColor smoke = new(0x4A, 0x44, 0x62);

    static readonly int stripes = Enum.GetValues<Material>().Length;

    public static IReadOnlyList<MonsterColors> All { get; } =
    [
        new(3, "A", "#A08478 #5C4A5C #EEE6E0 #F0A030 #FFF0A0"),
        new(2, "B", "#6C90BC #3C5084 #D0E4F4 #38B0F8 #C8FCFF"),
        new(1, "C", "#A45C6C #54304C #E4C0A8 #F8482C #FFE070"),
        new(4, "D", "#649C8C #305C60 #D8E8C8 #58D848 #ECFFA0"),
        new(0, "", "#8A80BC #443C78 #DAD8E6 #A884F0 #F8E8FF"),
    ];

    public SKColor Crystal => ColorOf(Material.Crystal);

    /// <summary>The path of the texture. All variants of a monster share it.</summary>
    public static string PathOf(string monster, string letter)
    {
        var kind = MonsterMaker.KindOf(monster);
        return $"AssetBundle/Graphics/Textures/MOBs/{kind}/{kind}_{letter}_alb.png";
    }

    /// <summary>
    /// The number of cells in a material's stripe, one below the other: 1, or one for each brightness of its planes.
    /// </summary>
    internal static int CellsOf(Material material) => IsClouded(material) ? brightness.Length : 1;

    /// <summary>Whether the material is crystal with a cloud in it, cut into planes with edges that catch the light.</summary>
    internal static bool IsClouded(Material material) => material is Material.Hide or Material.Dark;

    internal static Region RegionOf(Material material, int cell = 0)
    {
        var height = (float)Height / CellsOf(material);
        return new(((int)material * Stripe + Gap) / (stripes * Stripe), (cell * height + Gap) / Height,
            (Stripe - 2 * Gap) / (stripes * Stripe), (height - 2 * Gap) / Height);
    }

    internal SKImage Paint()
    {
        using var surface = SKSurface.Create(new SKImageInfo(stripes * Stripe, Height));
        var canvas = surface.Canvas;
        foreach (var material in Enum.GetValues<Material>())
        {
            var colour = ColorOf(material);
            canvas.Save();
            canvas.Translate((int)material * Stripe, 0);
            if (IsClouded(material))
                foreach (var light in brightness)
                {
                    PaintPlane(canvas, colour, light);
                    canvas.Translate(0, (float)Height / brightness.Length);
                }
            else
            {
                var top = material == Material.Crystal ? colour.Towards(ColorOf(Material.Glow), 0.85f) : colour.Lighter(0.14f);
                canvas.Gradient(Stripe, Height, top, colour,
                    material == Material.Glow ? colour.Towards(Crystal, 0.6f) : colour.Darker(0.66f));
            }
            canvas.Restore();
        }
        return surface.Snapshot();
    }

    /// <summary>
    /// Paints half a plane, whose right angle lies in the upper right corner. The element's light shows through at one
    /// end and drowns in smoke towards the other; two edges gleam.
    /// </summary>
    void PaintPlane(SKCanvas canvas, SKColor colour, float light)
    {
        const float Size = Stripe;
        SKColor Lit(SKColor plain) => light > 1 ? plain.Lighter(light - 1) : plain.Darker(light);
        canvas.Save();
        canvas.ClipRect(new(0, 0, Size, Size));
        using (var depth = new SKPaint())
        {
            SKColor[] colors =
                [Lit(colour.Towards(Crystal, 0.75f).Lighter(0.12f)), Lit(colour.Towards(Crystal, 0.15f)), Lit(colour.Towards(smoke, 0.55f))];
            depth.Shader = SKShader.CreateLinearGradient(new(Size, Size), new(Size * 0.2f, 0), colors, SKShaderTileMode.Clamp);
            canvas.DrawRect(0, 0, Size, Size, depth);
        }
        using (var edge = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 2 })
        {
            edge.Color = colour.Towards(ColorOf(Material.Glow), 0.6f).Lighter(0.3f).WithAlpha(70);
            canvas.DrawRect(Gap, Gap, Size - 2 * Gap, Size - 2 * Gap, edge);
        }
        canvas.Restore();
    }

    SKColor ColorOf(Material material) => SKColor.Parse(Colors.Split(' ')[(int)material]);
}

/// <summary>A material of a monster's parts, each with its own stripe of the texture.</summary>
enum Material { Hide, Dark, Pale, Crystal, Glow }
