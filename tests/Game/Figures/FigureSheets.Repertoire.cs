/*
 * Draws weapons, everyday clips and battle effects as sheets of pictures, in which no two may be
 * equal. Each test lists its entries and hands them to Sheet with an action that arranges the
 * scene for one entry. That action runs inside the shoot, so camera and figures are set up there.
 * Arm hangs a weapon on a figure, and Stand calls it for fighting clips.
 */
using System.Numerics;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Monsters;

namespace Nerith.Game.Tests;

public sealed partial class FigureSheets
{
    [Fact]
    public async Task No_two_weapons_are_alike()
    {
        // Characters may share a style; drawn twice, it would give equal cells and fail in Sheet.
        var styles = cast.Select(character => character.Heroine.Weapon).Distinct();
        var forms = from style in styles from weapon in WeaponMaker.For(ContentFolder.Path, style) select (style, weapon);
        await Sheet("weapons", forms.ToList(), 7, 280, form =>
        {
            var weapon = Load(WeaponMaker.ModelOf(form.weapon)).Template.Instantiate();
            var meshes = weapon.AllBelow<MeshRenderer>().ToList();
            // Only meshes whose node bears the style's name stay visible.
            meshes.ForEach(mesh => mesh.Enabled = mesh.Node.Name == form.style);
            // The flat of the right hand's piece faces the camera; the left one is out of sight.
            var isLeft = form.style == "bow";
            weapon.Transform.LocalAngles = new(-45, 90, isLeft ? 38 : -38);
            // The bow is the left hand's piece, so it stays at the origin; otherwise that piece
            // goes 100 units aside.
            weapon.FindBelow("SK_L_Weapon")!.Transform.LocalPosition = new(isLeft ? 0 : 100, 0, 0);
            var (along, span) = form.style switch
            {
                "greatsword" => (0.43f, 1.05f),
                "spear" => (0.6f, 0.75f),
                "staff" => (0.52f, 0.5f),
                "bow" => (0, 1.1f),
                "sword" => (0.35f, 0.75f),
                "twin" => (0.2f, 0.75f),
                _ => (0f, form.style == "gun" ? 0.7f : 0.55f),
            };
            // Forward follows from the angles, so they must be set before this step.
            weapon.Transform.Position = -weapon.Transform.Forward * along;
            Look(height: 0, span);
        });
    }

    [Fact]
    public async Task No_two_everyday_clips_are_alike()
    {
        // A line counts if it starts with a lower-case letter, and its first word is the clip.
        // Empty and indented lines are skipped.
        var clips = File.ReadLines(Path.Combine(ContentFolder.Path, "Figures", "Motions", "everyday.txt"))
            .Where(line => line is [>= 'a' and <= 'z', ..]).Select(line => line.Split(' ')[0]);
        var models = cast.Where(character => character.Number == 1).Select(character => Load(character.Model)).ToList();
        await Sheet("everyday", clips.Index().ToList(), 8, 300, clip =>
        {
            Look(height: 0.98f, span: 2.05f);
            // Clips go round the models: with eight of them, clip 9 falls to model 1, counted from
            // 0.
            Stand(models[clip.Index % models.Count], default, 155, clip.Item, 0.4f);
        });
    }

    [Fact]
    public async Task Each_value_that_a_battle_sets_changes_the_look()
    {
        (ShaderName Name, Vector4 Value)[] looks =
        [
            ("_Disolve", default), ("_Grayscale", Vector4.One), ("_Flash", new(1, 1, 1, 0.7f)), ("_Disolve", new(0.3f)),
            ("_Disolve", new(0.55f)), ("_Disolve", new(0.8f))
        ];
        // If a value stopped having an effect, such as _Disolve at 0.3 and 0.55, two cells would
        // be equal and Sheet would fail.
        await Sheet("looks", [.. looks], 3, 420, look =>
        {
            Look(height: 0.85f, span: 2.6f);
            Scenode[] figures =
            [
                Stand(Load(cast[0].Model), new(-0.7f, 0, 0), 150, "battle", 0),
                Stand(Load(MonsterMaker.PathOf("em001")), new(0.6f, 0, 0.4f), 205, "idle", 0)
            ];
            // Gathered after Stand, so a weapon it has hung on the heroine changes with her.
            foreach (var renderer in figures.SelectMany(figure => figure.AllBelow<MeshRenderer>()))
                renderer.Values.Set(look.Name, look.Value);
        });
    }

    /// <summary>Gives a heroine's bare model one of her weapons.</summary>
    internal static void Arm(Scenode figure, string style) =>
        Load(WeaponMaker.ModelOf(WeaponMaker.For(ContentFolder.Path, style)[3])).Template.Instantiate(figure).FitTo(figure, style);
}
