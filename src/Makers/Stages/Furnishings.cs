using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>The forms that furnish rooms. They look along -z.</summary>
static class Furnishings
{
    /// <summary>
    /// A curtain that hangs beside a window, from x = 0 towards the window. A cord gathers it at a height, if that is given.
    /// </summary>
    public static Mesh Curtain(Line line)
    {
        const float Depth = 0.1f, Gathered = 0.42f, Valley = 0.34f;
        var size = line.Extent("of");
        var folds = line.Number("folds", 4);
        var cord = line.Number("cord");
        return Mesh.Sheet((int)(folds * 4), cord > 0 ? 6 : 2, At)
            .Change(vertex => vertex with { Shade = 1 - Valley * (0.5f + 0.5f * MathF.Sin(Angle(vertex.Uv.X))) });

        float Angle(float u) => u * folds * MathF.Tau + 0.8f * MathF.Sin(u * 5);

        Vector3 At(float u, float v)
        {
            var height = size.Y * (1 - v);
            // It falls straight from the cord, and swings out to its full width above.
            var open = cord == 0 ? 1 : height > cord
                ? float.Lerp(Gathered, 1, Easing.Step(cord, size.Y, height))
                : float.Lerp(Gathered, 0.62f, Easing.Step(cord, 0, height));
            return new(size.X * (1 - u) * open, height, Depth * MathF.Sin(Angle(u)) * float.Lerp(1.3f, 1, open));
        }
    }

    /// <summary>
    /// Books on a shelf: rows of volumes that are alike, single ones, some that lean, small stacks, and gaps. The paint's colours are
    /// those of their backs.
    /// </summary>
    public static Mesh Books(Line line, Paint paint, Random random)
    {
        const float Thinnest = 0.1f, Thickest = 0.2f;
        var size = line.Extent("of");
        var mesh = new Mesh();
        var at = -size.X / 2;
        while (at < size.X / 2 - Thickest)
        {
            var luck = random.NextSingle();
            if (luck < 0.12f)
                at += random.Between(0.12f, 0.4f);
            else if (luck < 0.24f && at < size.X / 2 - size.Y)
                Stack();
            else
                Volumes((int)random.Between(1, 7), lastLeans: luck > 0.9f);
        }
        return mesh;

        void Volumes(int count, bool lastLeans)
        {
            const float Lean = 0.2f;
            var colour = Colour();
            var thick = random.Between(Thinnest, Thickest);
            var high = size.Y * random.Between(0.62f, 0.98f);
            for (var number = 1; number <= count && at + thick < size.X / 2; number++)
            {
                var isLast = number == count;
                var leans = isLast && lastLeans;
                Volume(at, 0, thick, high, leans ? -Lean : 0, colour * (1 + random.Around(0.05f)),
                    hasBand: count > 3, isFirst: number == 1 || leans, isLast);
                at += thick + (leans ? Lean * high : 0.006f);
            }
        }

        void Stack()
        {
            var wide = size.Y * random.Between(0.7f, 0.9f);
            var height = 0f;
            for (var count = random.Next(2, 5); count > 0; count--)
            {
                var thick = random.Between(0.07f, 0.12f);
                Volume(at + random.Around(0.02f) + 0.03f, height, wide * random.Between(0.86f, 1), thick, 0, Colour(),
                    hasBand: false, isFirst: true, isLast: true);
                height += thick;
            }
            at += wide + 0.06f;
        }

        Vector3 Colour() => paint.At(random.NextSingle()) * paint.Variation(random);

        // Nobody sees its foot, nor its far side, nor what stands between its like.
        void Volume(float x, float y, float wide, float high, float lean, Vector3 colour, bool hasBand, bool isFirst, bool isLast)
        {
            var front = -size.Z / 2;
            var back = size.Z / 2;
            // The gilding lies a little before the cloth.
            var gilt = front - 0.004f;
            Add(colour, Corner(wide, 0, front), Corner(0, 0, front), Corner(0, high, front), Corner(wide, high, front));
            if (isFirst)
                Add(colour * 0.8f, Corner(0, 0, front), Corner(0, 0, back), Corner(0, high, back), Corner(0, high, front));
            if (isLast)
                Add(colour * 0.8f, Corner(wide, 0, back), Corner(wide, 0, front), Corner(wide, high, front), Corner(wide, high, back));
            Add(new(0.8f, 0.72f, 0.58f), Corner(wide, high, front), Corner(0, high, front), Corner(0, high, back), Corner(wide, high, back));
            if (hasBand)
                Add(Vector3.Lerp(colour, new(0.8f, 0.62f, 0.36f), 0.6f), Corner(wide, high * 0.72f, gilt),
                    Corner(0, high * 0.72f, gilt), Corner(0, high * 0.82f, gilt), Corner(wide, high * 0.82f, gilt));

            Vector3 Corner(float across, float up, float depth) => new(x + across - lean * up, y + up, depth);
        }

        void Add(Vector3 colour, params ReadOnlySpan<Vector3> corners)
        {
            var first = mesh.Vertices.Count;
            mesh.Face(1, corners);
            for (var corner = first; corner < mesh.Vertices.Count; corner++)
                mesh.Span[corner].Tint = colour;
        }
    }

    /// <summary>
    /// A patchwork quilt, whose hem lies at x = 0, along z. Towards +x it covers somebody small who lies along z, and somewhere the arm
    /// that comes out from under it. The paint's colours are those of its patches, and the last one is that of the hem.
    /// </summary>
    public static Mesh Quilt(Line line, Paint paint)
    {
        // Each patch has squares for the pattern of its cloth, and then a seam.
        const int Squares = 8, Steps = Squares + 1;
        const float Seam = 0.03f, Thick = 0.022f, Puff = 0.007f;
        // The hem is rolled from the sheet up to the first patch.
        Vector2[] hem = [new(-0.006f, -0.021f), new(-0.0125f, -0.017f), new(-0.0155f, -0.01f), new(-0.013f, -0.003f), new(-0.007f, 0)];
        var size = line.Pair("of");
        var arm = line.Number("arm");
        var patch = line.Number("patch", 0.08f);
        var mesh = new Mesh();
        var corners = new Dictionary<(int, int, Vector3), int>();
        for (var row = 0; row < (int)(size.Y / patch) * Steps; row++)
            for (var column = -hem.Length; column < (int)(size.X / patch) * Steps; column++)
            {
                var colour = ColourOf(column, row);
                mesh.Quad(Corner(column, row, colour), Corner(column, row + 1, colour),
                    Corner(column + 1, row + 1, colour), Corner(column + 1, row, colour));
            }
        return mesh.Smooth();

        int Corner(int column, int row, Vector3 colour)
        {
            if (!corners.TryGetValue((column, row, colour), out var corner))
            {
                var place = column >= 0 ? At(column, row) : At(0, row) + new Vector3(hem[column + hem.Length], 0);
                corners[(column, row, colour)] = corner = mesh.Add(place, default);
                mesh.Span[corner].Tint = colour;
            }
            return corner;
        }

        Vector3 At(int column, int row)
        {
            var (x, acrossPatch) = Along(column);
            var (z, alongPatch) = Along(row);
            z -= size.Y / 2;
            var loose = 1 - Easing.Step(0, 0.24f, x);
            var lifted = 0.03f * MathF.Exp(-MathF.Pow((z - arm) / 0.042f, 2)) * (1 - Easing.Step(0.1f, 0.3f, x));
            var body = 0.12f * Easing.Step(0.08f, 0.32f, x) * (1 + 0.12f * MathF.Sin(z * 9 + 1));
            var folds = 0.006f * (0.4f + loose) * MathF.Sin(z * 31 + x * 22 + 1.4f * MathF.Sin(z * 12));
            return new(x + 0.012f * loose * MathF.Sin(z * 15 + 1),
                Thick + lifted + body + folds + Puff * MathF.Min(acrossPatch, alongPatch), z);
        }

        // Where a line of the grid is, and how full the patch is there: its seams are drawn tight.
        (float Place, float Full) Along(int step)
        {
            var share = float.Lerp(Seam, 1 - Seam, step % Steps / (float)Squares);
            return (patch * (step / Steps + share), 1 - MathF.Pow(2 * share - 1, 6));
        }

        Vector3 ColourOf(int column, int row)
        {
            if (column < 0)
                return paint.Among(-1);
            var (across, along) = (column / Steps, row / Steps);
            var (x, z) = (column % Steps, row % Steps);
            var cloth = paint.Among(across + 2 * along);
            var pale = Vector3.Lerp(cloth, paint.Among(-1), 0.5f);
            if (x == Squares || z == Squares)
                return cloth * 0.7f;
            return ((across * 3 + along * 5 + across * along) % 6) switch
            {
                0 => Vector3.Lerp(cloth, pale, (x % 2 + z % 2) / 2f),
                2 => z % 2 == 0 ? cloth : pale,
                4 => x % 3 == 1 && z % 3 == 1 ? pale : cloth,
                _ => cloth,
            };
        }
    }
}
