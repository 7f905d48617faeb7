/*
 * Plays short stories in which a hand reaches for a surface or holds a thing, then measures how
 * near its skin comes. For reaching, Put builds a shape whose depth a formula gives; for holding,
 * a story attaches a prefab, and its triangles are measured. In both cases HandPoints sorts the
 * posed vertices by bone. Measuring has to wait for the end of the story, because arm and fingers
 * move until then.
 */
using System.Numerics;

namespace Nerith.Game.Tests;

public sealed class LandedHandTests
{
    /// <summary>
    /// Radii in metres. Put builds the shapes with them and Depth measures with them, so both must
    /// use the same values.
    /// </summary>
    const float Ball = 0.09f, Pole = 0.016f;

    /// <summary>
    /// The hand is sent to a point above, in or on the surface. The ends of its fingers come to lie on it, no more than
    /// 6 mm in or off; so does the palm, except that a cuff may hang over the edge of it.
    /// </summary>
    [Theory]
    [InlineData("table", 0.03f)]
    [InlineData("table", -0.03f)]
    [InlineData("ball", 0.03f)]
    [InlineData("pole", 0)]
    public async Task A_hand_lies_flat_on_a_table_and_round_on_a_ball_and_closes_round_a_pole(string thing, float above)
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |\nSTAY name=1 | | | |");
        await player.WaitForEnd();
        var middle = new Vector3(0.1f, 1, 0.35f);
        // The shape must stand before the story sends the hand, which can only come to rest on
        // what is there.
        var shape = Put(thing, middle);
        // Only the target moves by "above", not the surface: 3 cm over or under the table must end
        // in the same contact.
        Story.Begin($"ATTACH_PREFAB name=1-right position=0,0,0 | POS | {middle.X},{middle.Y + above},{middle.Z} | | |\nWAIT | 90");
        await player.WaitForEnd();

        var hand = HandPoints(Story.Host.CharacterModel.Find("chara001")!.Model, 'R');
        // The sign is kept, so the deepest point of each finger end counts: 7 mm inside fails, and
        // so does 7 mm off.
        foreach (var finger in (string[])["Index2", "Fingers2", "Thumb2"])
            Assert.InRange(hand[finger].Min(Depth), -0.006f, 0.006f);
        // Here the sign is dropped before the minimum, so one point near the surface is enough,
        // even if a cuff hangs below it.
        Assert.InRange(hand["Hand"].Min(point => MathF.Abs(Depth(point))), 0, 0.006f);
        // Round a pole they reach its other side.
        Assert.True(thing != "pole" || hand["Index2"].Min(point => shape.ToLocal(point).Y) < -Pole);

        // Signed distance from the surface: positive outside, negative inside. The ball's centre
        // lies one radius below its top, so a point 0.01 above the top is 0.10 from the centre and
        // gives 0.01. The pole runs along X, so only Y and Z count. The pattern matches any point
        // and merely names it; the final 0 is not reached.
        float Depth(Vector3 world) => shape.ToLocal(world) is var point ? thing switch
        {
            "table" => point.Y,
            "ball" => Vector3.Distance(point, -Vector3.UnitY * Ball) - Ball,
            _ => new Vector2(point.Y, point.Z).Length() - Pole
        } : 0;
    }

    [Theory]
    [InlineData("woodPen", "Index2", "Fingers2")]
    [InlineData("umbrella", "Index2", "Fingers2")]
    [InlineData("bowl", "Hand", "Thumb2")]
    [InlineData("tart", "Hand")]
    public async Task Fingers_close_round_what_is_held_and_what_fills_a_hand_lies_on_the_palm(string thing, params string[] parts)
    {
        // An arm goes on breathing when its fingers have closed, which moves them by a millimetre or two.
        const float Closed = 0.008f;
        await using var player = await Story.Play($"""
            STAGE name=2 | main | 0,0,0 | Noon |
            STAY name=1 | | | |
            SET_PREFAB name=held | Assets/AssetBundle/Scenario/EventMacro/Prefab/Held/{thing}.prefab
            ATTACH_PREFAB name=held position=0,0,0 | CHARA | 1 | SK_L_Weapon | 0,0,0
            WAIT | 90
            """);
        await player.WaitForEnd();
        var surfaces = new NearSurfaces(10);
        surfaces.GatherOf(Story.Host.PrefabManager.GetTransform("held")!.Node, Vector3.Zero, Quaternion.Identity);
        // The story attaches the thing to SK_L_Weapon, hence the left hand.
        var hand = HandPoints(Story.Host.CharacterModel.Find("chara001")!.Model, 'L');
        // Distances come squared, so the limit is squared too: 0.008 becomes 0.000064. The nearest
        // point of each part decides.
        foreach (var part in parts)
            Assert.InRange(hand[part].Min(point => surfaces.Triangles.Min(surface => surface.DistanceSquared(point))), 0, Closed * Closed);
    }

    /// <summary>
    /// Gives world positions by bone name without its prefix: for side 'R', "SK_R_Index2" becomes
    /// "Index2". A vertex counts for bone A of its weights alone. A bone without vertices has no
    /// entry, so looking it up throws.
    /// </summary>
    static Dictionary<string, List<Vector3>> HandPoints(Scenode figure, char side)
    {
        var found = new Dictionary<string, List<Vector3>>();
        foreach (var renderer in figure.AllBelow<MeshRenderer>())
            if (renderer.Mesh?.Skin is { } skin && new PosedPoints(renderer) is var posed)
                for (var vertex = 0u; vertex < skin.Weights.Length; vertex++)
                    if (renderer.Bones[skin.Weights[vertex].A].Name is ['S', 'K', '_', var which, '_', .. var bone] && which == side
                        && bone is "Hand" or "Index1" or "Index2" or "Fingers1" or "Fingers2" or "Thumb1" or "Thumb2")
                        (found.TryGetValue(bone, out var points) ? points : found[bone] = []).Add(posed[vertex]);
        return found;
    }

    /// <summary>Sets up a square, a ball or a pole; the top of the first two, and the middle of the pole, are at a place.</summary>
    static Transform Put(string thing, Vector3 top)
    {
        // Makes 13 rings of 25 points. The last point of a ring repeats the first on round shapes,
        // which closes them.
        const int Around = 24, Along = 12;
        var points = new List<MeshPoint>();
        var indices = new List<uint>();
        for (var ring = 0; ring <= Along; ring++)
            for (var step = 0; step <= Around; step++)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / Around);
                // Rings run from -90 to 90 degrees: fall is the height and width the radius. Ring
                // 6 is the ball's equator, at -0.09 once the top is moved to 0.
                var (fall, width) = MathF.SinCos((ring / (float)Along - 0.5f) * MathF.PI);
                var point = thing switch
                {
                    "table" => new Vector3(ring / (float)Along - 0.5f, 0, step / (float)Around - 0.5f),
                    "ball" => new Vector3(cos * width, fall - 1, sin * width) * Ball,
                    _ => new Vector3(ring / (float)Along - 0.5f, sin * Pole, cos * Pole)
                };
                points.Add(new(point, default, default));
                // The last ring and the last step have no neighbour beyond them, so no square
                // starts there.
                if (ring == Along || step == Around)
                    continue;
                // With 25 points to a ring, ring 2 and step 3 give corner 53 and the triangles 53,
                // 54, 78 and 54, 79, 78.
                var corner = (uint)(ring * (Around + 1) + step);
                indices.AddRange([corner, corner + 1, corner + Around + 1, corner + 1, corner + Around + 2, corner + Around + 1]);
            }
        var renderer = new Scenode(thing, Story.Host.StageRoot).Add<MeshRenderer>();
        renderer.Transform.LocalPosition = top;
        renderer.Mesh = new(thing, [.. points], new MeshPaint[points.Count], [.. indices]);
        renderer.Materials = [new("Toon") { IsDoubleSided = true }];
        return renderer.Transform;
    }
}
