namespace Nerith.Engine;

/// <summary>
/// The morph shapes of one face. Models contain whole expressions: "smile" moves eyes, brows and mouth at once. They
/// are split into "eyes.smile", "brows.smile" and "mouth.smile", so that a figure can combine several.
/// </summary>
sealed class FaceShapes
{
    const string Eyes = "eyes.", Brows = "brows.", Mouth = "mouth.", Lids = "blink", Cheeks = "blush";

    // These shapes move one part only, and so show which vertices belong to it.
    static readonly string[] ofEyes = ["blinkLeft", "blinkRight"], ofBrows = ["browsUp", "browsDown"],
        ofMouth = ["A", "I", "U", "E", "O", "N"];

    readonly record struct Shape(string Part, string Name, Vowel Vowel, float Closes, float Reddens)
    {
        public bool IsWhole => Part.Length == 0 && Vowel == Vowel.Closed;
    }

    readonly MeshRenderer skin;
    readonly Shape[] shapes;
    readonly float[] shown;

    public FaceShapes(MeshRenderer skin)
    {
        this.skin = skin;
        var morphs = skin.Mesh!.Morphs;
        var lids = Moves(ofEyes);
        var cheeks = Moves([Cheeks]);
        shapes = [.. morphs.Select(morph => Of(morph, lids, cheeks))];
        // A figure that comes back still wears the face with which it left.
        shown = [.. Enumerable.Range(0, shapes.Length).Select(i => skin.Morphs[i])];

        Dictionary<int, Vector3> Moves(string[] names) => morphs.Where(morph => names.Contains(morph.Name))
            .SelectMany(morph => morph.Vertices.Zip(morph.Moves)).DistinctBy(vertex => vertex.First).ToDictionary();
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
        return [.. morphs, .. morphs.Where(IsExpression).SelectMany(morph => new[]
        {
            Take(morph, Eyes, vertex => !brows.Contains(vertex) && !mouth.Contains(vertex)),
            Take(morph, Brows, brows.Contains),
            Take(morph, Mouth, mouth.Contains)
        })];

        static bool IsExpression(MeshMorph morph) =>
            morph.Name != Cheeks && !ofEyes.Contains(morph.Name) && !ofMouth.Contains(morph.Name);

        HashSet<int> Moved(string[] names) =>
            [.. morphs.Where(morph => names.Contains(morph.Name)).SelectMany(morph => morph.Vertices)];
    }

    /// <summary>Moves every shape towards what the face is to show, by a share of the whole way.</summary>
    public void Show(FigureFace face, bool isBlinking, float share)
    {
        // An expression may already lower the lids or redden the cheeks, so that less is left to do.
        var lids = isBlinking ? 1f : 0;
        var cheeks = face.Blushes ? 1f : 0;
        foreach (var shape in shapes)
            if (shape.Part == Eyes && shape.Name == face.Eyes)
            {
                lids *= 1 - shape.Closes;
                cheeks *= 1 - shape.Reddens;
            }
        var speech = face.Says == Vowel.Closed ? 0 : face.Loudness;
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
                Mouth => (shape.Name == face.Mouth ? 1 - speech : 0, 1.5f),
                Lids => (lids, 3),
                Cheeks => (cheeks, 1),
                _ => (shape.Vowel != Vowel.Closed && shape.Vowel == face.Says ? speech : 0, 1.5f)
            };
            wanted *= free;
            if (shape.IsWhole || shown[i] == wanted)
                continue;
            var step = share * speed;
            shown[i] = MathF.Abs(wanted - shown[i]) <= step ? wanted : shown[i] + MathF.CopySign(step, wanted - shown[i]);
            skin.Morphs[i] = shown[i];
        }
    }

    static Shape Of(MeshMorph morph, Dictionary<int, Vector3> lids, Dictionary<int, Vector3> cheeks)
    {
        var dot = morph.Name.IndexOf('.') + 1;
        var part = morph.Name[..dot];
        if (morph.Name.StartsWith(Lids))
            part = Lids;
        else if (morph.Name == Cheeks)
            part = Cheeks;
        var vowel = ofMouth.Contains(morph.Name) ? Enum.Parse<Vowel>(morph.Name) : Vowel.Closed;
        return part == Eyes
            ? new Shape(part, morph.Name[dot..], vowel, Along(morph, lids), Along(morph, cheeks))
            : new Shape(part, morph.Name[dot..], vowel, 0, 0);
    }

    /// <summary>How much of another shape, such as closed lids, is contained in an expression of the eyes.</summary>
    static float Along(MeshMorph morph, Dictionary<int, Vector3> other)
    {
        var along = morph.Vertices.Zip(morph.Moves)
            .Sum(vertex => Vector3.Dot(other.GetValueOrDefault(vertex.First), vertex.Second));
        var whole = other.Values.Sum(move => move.LengthSquared());
        return whole <= 0 ? 0 : Math.Clamp(along / whole, 0, 1);
    }

    static MeshMorph Take(MeshMorph morph, string part, Func<int, bool> isPart)
    {
        int[] kept = [.. Enumerable.Range(0, morph.Vertices.Length).Where(i => isPart(morph.Vertices[i]))];
        return new MeshMorph(part + morph.Name, [.. kept.Select(i => morph.Vertices[i])],
            [.. kept.Select(i => morph.Moves[i])], [.. kept.Select(i => morph.Turns[i])]);
    }
}
