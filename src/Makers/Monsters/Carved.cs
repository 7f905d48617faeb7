using System.Numerics;
using Nerith.Makers.Forms;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>
/// Limbs that flow into each other, cut into planes: large ones where the form is calm, small ones where it turns. If one of them lies in
/// the middle, those beside it have their like on the other side.
/// </summary>
/// <param name="Limbs">Two places make a limb, each with its radius. Below 0 it is a hollow.</param>
/// <param name="Cut">Metres by which a plane may miss the form: the more, the larger the planes are.</param>
sealed record Carved(Material Material, string[] Joints, (float X, float Y, float Z, float Radius)[] Limbs, float Cut) : BodyPart(Material, Joints)
{
    /// <summary>Metres within which limbs flow into each other.</summary>
    public float Blend { get; init; } = 0.1f;

    /// <summary>Metres between the places at which the form is measured.</summary>
    public float Grain { get; init; } = 0.035f;

    public override Mesh Form
    {
        get
        {
            var isInMiddle = Limbs.Any(static end => end.X == 0);
            var limbs = Limbs.Chunk(2).SelectMany(limb => isInMiddle ? BothSides(limb) : [limb]).ToArray();
            var solid = limbs.Where(static limb => limb[0].Radius > 0).ToArray();
            var hollows = limbs.Except(solid).ToArray();
            var form = new SoftForm(place =>
            {
                var distance = solid.Aggregate(float.MaxValue, (nearest, limb) => SoftForm.Blend(nearest, DistanceOf(limb, place), Blend));
                return hollows.Aggregate(distance, (nearest, limb) => -SoftForm.Blend(-nearest, DistanceOf(limb, place), Blend / 2));
            });
            var room = new Vector3(3 * Grain + Blend / 4);
            var least = solid.SelectMany(static limb => limb).Select(static end => PlaceOf(end) - new Vector3(end.Radius)).Aggregate(Vector3.Min);
            var most = solid.SelectMany(static limb => limb).Select(static end => PlaceOf(end) + new Vector3(end.Radius)).Aggregate(Vector3.Max);
            // Only its form decides where planes end, so nothing else may differ.
            var skin = form.Skin(least - room, most + room, Grain).Change(static vertex => vertex with { Normal = Vector3.UnitY, Shade = 1 });
            return Simplification.Of(skin, Cut).Facet();
        }
    }

    static IEnumerable<(float X, float Y, float Z, float Radius)[]> BothSides((float X, float Y, float Z, float Radius)[] limb) =>
        limb.All(static end => end.X == 0) ? [limb] : [limb, [.. limb.Select(static end => end with { X = -end.X })]];

    static Vector3 PlaceOf((float X, float Y, float Z, float Radius) end) => new(end.X, end.Y, end.Z);

    static float DistanceOf((float X, float Y, float Z, float Radius)[] limb, Vector3 place) =>
        SoftForm.Bone(place, PlaceOf(limb[0]), PlaceOf(limb[1]), MathF.Abs(limb[0].Radius), MathF.Abs(limb[1].Radius));
}
