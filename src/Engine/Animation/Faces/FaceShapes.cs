using System.Runtime.CompilerServices;

namespace Nerith.Engine;

/// <summary>
/// The morph shapes of one face. Models contain whole expressions: "smile" moves eyes, brows and mouth at once. They
/// are split into "eyes.smile", "brows.smile" and "mouth.smile", so that a figure can combine several.
/// </summary>
sealed class FaceShapes
{
    const string Eyes = "eyes.", Brows = "brows.", Mouth = "mouth.", Lids = "blink", Cheeks = "blush", Water = "wet";

    /// <summary>The expression whose mouth is closed and has sunken corners, and the one that only closes the lids.</summary>
    const string Sunken = "gloomy", Closed = "closed";

    /// <summary>The share by which the water in wet eyes grows and shrinks, and how often.</summary>
    const float Trembling = 0.35f, TremblesPerSecond = 1.7f;

    /// <summary>The share by which the corners of a narrow mouth sink. With more it would be pointed.</summary>
    const float Narrow = 0.45f;

    /// <summary>Expressions with parted lips, and those whose closed mouth they have while somebody else speaks.</summary>
    static readonly Dictionary<string, string> listening = new()
    {
        ["surprised"] = "ponder", ["curious"] = "ponder", ["worry"] = "mourn", ["angry"] = "annoyed", ["shout"] = "annoyed",
        ["scorn"] = "doubt", ["wink"] = "content", ["relieved"] = "content", ["hush"] = Closed
    };

    // These shapes move one part only, and so show which vertices belong to it.
    static readonly string[] ofEyes = ["blinkLeft", "blinkRight"], ofBrows = ["browsUp", "browsDown"],
        ofMouth = ["A", "I", "U", "E", "O", "N"];

    readonly record struct Shape(string Part, string Name, Vowel Vowel, float Closes = 0, float Reddens = 0, float Wets = 0)
    {
        /// <summary>How far the corners of a mouth stay down when it speaks, as a share of the most sunken one's.</summary>
        public float Sinks { get; init; }

        /// <summary>The share of an open mouth that stays when it speaks: who laughs or shouts does so in every vowel.</summary>
        public float Stays { get; init; }

        public bool IsWhole => Part.Length == 0 && Vowel == Vowel.Closed;
    }

    /// <summary>The shapes of each face that was examined. Figures with the same mesh share them.</summary>
    static readonly ConditionalWeakTable<Mesh, Shape[]> known = [];

    readonly MeshRenderer skin;
    readonly Shape[] shapes;
    readonly float[] shown;

    public FaceShapes(MeshRenderer skin)
    {
        this.skin = skin;
        shapes = known.GetValue(skin.Mesh!, Examine);
        // A figure that comes back still wears the face with which it left.
        shown = [.. Enumerable.Range(0, shapes.Length).Select(i => skin.Morphs[i])];
    }

    /// <summary>
    /// Examines the shapes of a face while its model is read, which any thread may do: it takes some milliseconds, and the game's
    /// thread would need them whenever a figure comes into sight.
    /// </summary>
    public static void Prepare(Mesh face) => known.GetValue(face, Examine);

    static Shape[] Examine(Mesh face)
    {
        var morphs = face.Morphs;
        var lids = Moves(ofEyes);
        var cheeks = Moves([Cheeks]);
        var water = Moves([Water]);
        var corners = CornersOfMouth(face);
        var saddest = morphs.FirstOrDefault(morph => morph.Name == Mouth + Sunken) is { } lowest ? Fall(lowest, corners) : 0;
        var opening = Moves([nameof(Vowel.A)]);
        return [.. morphs.Select(morph => morph.Name.StartsWith(Mouth) && saddest > 0
            ? Of(morph) with { Sinks = SunkenBy(Fall(morph, corners) / saddest), Stays = 0.5f * Along(morph, opening) }
            : Of(morph))];

        Dictionary<int, Vector3> Moves(string[] names) => morphs.Where(morph => names.Contains(morph.Name))
            .SelectMany(morph => morph.Vertices.Zip(morph.Moves)).DistinctBy(vertex => vertex.First).ToDictionary();

        Shape Of(MeshMorph morph)
        {
            var dot = morph.Name.IndexOf('.') + 1;
            var part = morph.Name[..dot];
            if (morph.Name.StartsWith(Lids))
                part = Lids;
            else if (morph.Name is Cheeks or Water)
                part = morph.Name;
            var vowel = ofMouth.Contains(morph.Name) ? Enum.Parse<Vowel>(morph.Name) : Vowel.Closed;
            var shape = new Shape(part, morph.Name[dot..], vowel);
            return part == Eyes
                ? shape with { Closes = Along(morph, lids), Reddens = Along(morph, cheeks), Wets = Along(morph, water) }
                : shape;
        }
    }

    public IEnumerable<string> Expressions => shapes.Where(shape => shape.Part == Eyes).Select(shape => shape.Name);

    public static bool IsFace(MeshRenderer skin) => skin.Mesh?.Morphs.Any(morph => morph.Name.StartsWith(Eyes)) == true;

    /// <summary>
    /// Adds the parts of each expression to the shapes of a face. Shapes of other meshes are returned as they are.
    /// </summary>
    public static IReadOnlyList<MeshMorph> TakeApart(IReadOnlyList<MeshMorph> morphs)
    {
        if (!ofEyes.All(name => morphs.Any(morph => morph.Name == name)))
            return morphs;
        var brows = Moved(ofBrows);
        var mouth = Moved(ofMouth);
        var sorted = morphs.Select(morph => IsExpression(morph) ? Sort(morph) : morph).ToList();
        return [.. sorted, .. sorted.Where(IsExpression).SelectMany(Parts)];

        // Then each part is a section of the whole shape, and takes no memory of its own.
        MeshMorph Sort(MeshMorph morph)
        {
            int[] order = [.. Enumerable.Range(0, morph.Vertices.Count).OrderBy(i => PlaceOf(morph.Vertices[i]))];
            return new(morph.Name, Array.ConvertAll(order, i => morph.Vertices[i]),
                Array.ConvertAll(order, i => morph.Moves[i]), Array.ConvertAll(order, i => morph.Turns[i]));
        }

        // A vertex may belong to both brows and mouth.
        int PlaceOf(int vertex) => (brows.Contains(vertex), mouth.Contains(vertex)) switch
        {
            (false, false) => 0,
            (true, false) => 1,
            (true, true) => 2,
            (false, true) => 3
        };

        MeshMorph[] Parts(MeshMorph morph)
        {
            var places = morph.Vertices.Select(PlaceOf).ToList();
            var (firstOfBrows, firstOfMouth) = (places.Count(static place => place < 1), places.Count(static place => place < 2));
            return
            [
                morph.Part(Eyes + morph.Name, ..firstOfBrows),
                morph.Part(Brows + morph.Name, firstOfBrows..places.Count(static place => place < 3)),
                morph.Part(Mouth + morph.Name, firstOfMouth..)
            ];
        }

        static bool IsExpression(MeshMorph morph) =>
            morph.Name is not (Cheeks or Water) && !ofEyes.Contains(morph.Name) && !ofMouth.Contains(morph.Name);

        // Raised brows draw the lids along by a hair's breadth, which doesn't make them a part of the brows.
        HashSet<int> Moved(string[] names)
        {
            var moves = morphs.Where(morph => names.Contains(morph.Name)).SelectMany(static morph => morph.Vertices.Zip(morph.Moves)).ToList();
            var least = 0.1f * moves.Select(static vertex => vertex.Second.Length()).DefaultIfEmpty().Max();
            return [.. moves.Where(vertex => vertex.Second.Length() > least).Select(static vertex => vertex.First)];
        }
    }

    /// <summary>Moves every shape towards what the face is to show, by a share of the whole way.</summary>
    public void Show(FigureFace face, bool isBlinking, float share)
    {
        // An expression may already lower the lids or redden the cheeks, so that less is left to do.
        var lids = isBlinking ? 1f : face.Lowered;
        var cheeks = face.Blushes ? 1f : 0;
        if (face.OutranksClips)
            lids = MathF.Max(lids, TakeFromClips());
        var water = 0f;
        var speech = face.Says == Vowel.Closed ? 0 : face.Loudness;
        var mouth = face.Listens && face.Mouth is not null ? listening.GetValueOrDefault(face.Mouth, face.Mouth) : face.Mouth;
        // Vowels are those of a calm face, which smiles a little: who is sad or angry speaks them with the corners down.
        var sunken = 0f;
        foreach (var shape in shapes)
            if (shape.Part == Eyes && shape.Name == face.Eyes)
            {
                lids *= 1 - shape.Closes;
                cheeks *= 1 - shape.Reddens;
                water = shape.Wets * Trembling * (0.5f + 0.5f * MathF.Sin(face.Age * TremblesPerSecond * MathF.Tau));
            }
            else if (shape.Part == Mouth && shape.Name == mouth)
            {
                speech *= 1 - shape.Stays;
                sunken = shape.Sinks * speech * (face.Says is Vowel.U or Vowel.O or Vowel.N ? Narrow : 1);
            }
        // A clip that shows a whole expression has priority: two at once would be a grimace.
        var free = 1f;
        for (var i = 0; i < shapes.Length; i++)
            if (shapes[i].IsWhole)
                free = MathF.Max(0, free - skin.Morphs[i]);
        for (var i = 0; i < shapes.Length; i++)
        {
            var shape = shapes[i];
            var (wanted, speed) = shape.Part switch
            {
                Eyes => (shape.Name == face.Eyes ? 1 : 0, 1),
                Brows => (shape.Name == face.Brows ? 1 : 0, 1),
                Mouth => ((shape.Name == mouth ? 1 - speech : 0) + (shape.Name == Sunken ? sunken : 0), 1.5f),
                Lids => (lids, 3),
                Cheeks => (cheeks, 1),
                Water => (water, 1),
                _ => (shape.Vowel != Vowel.Closed && shape.Vowel == face.Says ? speech : 0, 1.5f)
            };
            wanted *= free;
            if (shape.IsWhole || shown[i] == wanted)
                continue;
            var step = share * speed;
            shown[i] = MathF.Abs(wanted - shown[i]) <= step ? wanted : shown[i] + MathF.CopySign(step, wanted - shown[i]);
            skin.Morphs[i] = shown[i];
        }
        LimitLids();
    }

    /// <summary>While closed eyes change to others, a blink can't close them further: the lids would leave the face.</summary>
    void LimitLids()
    {
        var closed = 0f;
        for (var i = 0; i < shapes.Length; i++)
            closed += shapes[i].Closes * shown[i];
        for (var i = 0; i < shapes.Length; i++)
            if (shapes[i].Part == Lids && shown[i] > 0)
                skin.Morphs[i] = Math.Clamp(1 - closed, 0, shown[i]);
    }

    /// <summary>Takes back the expressions that clips show, and returns how far they close the lids.</summary>
    float TakeFromClips()
    {
        var closed = 0f;
        for (var i = 0; i < shapes.Length; i++)
        {
            if (!shapes[i].IsWhole)
                continue;
            if (shapes[i].Name == Closed)
                closed = skin.Morphs[i];
            skin.Morphs[i] = 0;
        }
        return closed;
    }

    /// <summary>The outermost vertices of the mouth. The shape for N moves nothing but the lips.</summary>
    static HashSet<int> CornersOfMouth(Mesh mesh)
    {
        var lips = mesh.Morphs.FirstOrDefault(morph => morph.Name == nameof(Vowel.N))?.Vertices ?? ArraySegment<int>.Empty;
        var half = lips.Select(Aside).DefaultIfEmpty().Max();
        return [.. lips.Where(vertex => Aside(vertex) > 0.97f * half)];

        float Aside(int vertex) => MathF.Abs(mesh.Points[vertex].Position.X);
    }

    /// <summary>An open mouth smiles more easily than a closed one, so corners that are down a little count for more.</summary>
    static float SunkenBy(float fall) => MathF.Sqrt(Math.Clamp((fall - 0.1f) / 0.9f, 0, 1));

    static float Fall(MeshMorph morph, HashSet<int> corners) =>
        -morph.Vertices.Zip(morph.Moves).Where(vertex => corners.Contains(vertex.First)).Sum(vertex => vertex.Second.Y);

    /// <summary>How much of another shape, such as closed lids, is contained in an expression of the eyes.</summary>
    static float Along(MeshMorph morph, Dictionary<int, Vector3> other)
    {
        var along = morph.Vertices.Zip(morph.Moves)
            .Sum(vertex => Vector3.Dot(other.GetValueOrDefault(vertex.First), vertex.Second));
        var whole = other.Values.Sum(move => move.LengthSquared());
        return whole <= 0 ? 0 : Math.Clamp(along / whole, 0, 1);
    }
}
