using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>Light that falls into a room through a tall window: bright panes on the floor, and soft shafts in the air.</summary>
static class Sunlight
{
    /// <summary>How far above the floor the panes lie, so that carpets don't hide them.</summary>
    const float AboveFloor = 0.03f;

    /// <summary>Metres between two panes, and over how many metres the light of one fades out at its rim.</summary>
    const float Bar = 0.09f, Rim = 0.08f;

    /// <summary>How bright a shaft is on its way from the window to the floor. On the window itself it would look like a stain.</summary>
    static readonly float[] way = [0.25f, 1, 0.65f, 0.1f];

    /// <param name="window">The middle of the sill, from which the opening reaches upwards.</param>
    public static (Mesh Panes, Mesh Shafts) Through(Line line, Matrix4x4 window, Paint paint)
    {
        var size = line.Extent("of");
        var columns = (int)line.Number("columns", 3);
        var rows = (int)line.Number("rows", 2);
        var from = line.Pair("from", new(28, -40));
        var (rise, level) = MathF.SinCos(float.DegreesToRadians(from.X));
        var fall = -Scatter.Compass(from.Y) * level - Vector3.UnitY * rise;
        var width = size.X / columns;
        var panes = new Mesh();
        var shafts = new Mesh();
        for (var column = 0; column < columns; column++)
        {
            var left = column * width - size.X / 2;
            for (var row = 0; row < rows; row++)
                LayPane([new(left, size.Y * row / rows), new(left + width, size.Y * row / rows),
                    new(left + width, size.Y * (row + 1) / rows), new(left, size.Y * (row + 1) / rows)]);
            var bow = Enumerable.Range(0, 4).Select(step => OnArch(left + width * (1 - step / 3f)));
            LayPane([new(left, size.Y), new(left + width, size.Y), .. bow]);
            HangShaft(left + width / 2);
        }
        return (panes, shafts);

        Vector2 OnArch(float x) => new(x, size.Y + size.Z * MathF.Sqrt(MathF.Max(0, 1 - 4 * x * x / size.X / size.X)));

        Vector3 InWindow(Vector2 place) => Vector3.Transform(new(place, 0), window);

        Vector3 OnFloor(Vector3 place) => place + fall * ((place.Y - AboveFloor) / rise);

        Vertex Lit(Vector3 place, Vector3 normal, Vector3 light) => new() { Position = place, Normal = normal, Shade = 1, Tint = light };

        // Light from the window's top has come further, and is softer and weaker.
        void LayPane(Vector2[] corners)
        {
            var least = corners.Aggregate(Vector2.Min);
            var most = corners.Aggregate(Vector2.Max);
            var middle = (least + most) / 2;
            var light = paint.At(1) * (1 - 0.45f * middle.Y / (size.Y + size.Z));
            var inner = corners.Select(corner => Towards(corner, Bar + Rim / 2)).ToArray();
            var outer = corners.Select(corner => Towards(corner, Bar - Rim / 2)).ToArray();
            panes.AddFan([.. inner.Select(place => Lit(place, Vector3.UnitY, light))]);
            for (var corner = 0; corner < corners.Length; corner++)
            {
                var next = (corner + 1) % corners.Length;
                panes.AddFan([Lit(inner[corner], Vector3.UnitY, light), Lit(outer[corner], Vector3.UnitY, Vector3.Zero),
                    Lit(outer[next], Vector3.UnitY, Vector3.Zero), Lit(inner[next], Vector3.UnitY, light)]);
            }

            Vector3 Towards(Vector2 corner, float inset) =>
                OnFloor(InWindow(middle + (corner - middle) * (Vector2.One - new Vector2(2 * inset) / (most - least))));
        }

        // An upright sheet along the light, brightest in its middle.
        void HangShaft(float x)
        {
            const int Bands = 4;
            var top = OnArch(x).Y;
            var normal = Vector3.Normalize(Vector3.Cross(fall, Vector3.UnitY));
            for (var band = 0; band < Bands; band++)
                for (var step = 0; step < way.Length - 1; step++)
                    shafts.AddFan([At(band, step), At(band + 1, step), At(band + 1, step + 1), At(band, step + 1)]);

            Vertex At(int band, int step)
            {
                var place = InWindow(new(x, top * band / Bands));
                return Lit(Vector3.Lerp(place, OnFloor(place), step / (way.Length - 1f)), normal,
                    paint.At(0) * way[step] * MathF.Sin(MathF.PI * band / Bands));
            }
        }
    }
}
