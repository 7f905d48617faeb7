namespace Nerith.Engine;

/// <summary>
/// A layer of a skeletal picture. It shows one of its pictures or none, on a mesh that follows the bones.
/// </summary>
[AuthoredRecord]
public sealed class SkeletonSlot
{
    /// <summary>The name that stands for no picture.</summary>
    const string Nothing = "none";

    /// <summary>Rows and columns of a mesh that bends.</summary>
    const int Cells = 16;

    int boneIndex, cells;

    /// <summary>
    /// For each vertex its place at rest, its place in the texture, and how strongly each bend moves it.
    /// </summary>
    (Vector2 Place, Vector2 Texture, float[] Shares)[] vertices = [];

    [Authored] public string Name { get; set; } = "";

    [Authored] public string Bone { get; set; } = "";

    /// <summary>The centre of the layer.</summary>
    [Authored] public Vector2 At { get; set; }

    [Authored] public Vector2 Size { get; set; }

    /// <summary>The pictures, which are known by the names of their files.</summary>
    [Authored] public List<Texture> Pictures { get; set; } = [];

    /// <summary>The picture at rest: a name or "none". Empty takes the first.</summary>
    [Authored] public string Shows { get; set; } = "";

    /// <summary>
    /// The opacity. More than 1 looks like 1: of two layers that change places between 0 and 2, one is always opaque.
    /// </summary>
    [Authored] public float Opacity { get; set; } = 1;

    /// <summary>Further bones that move the layer. Each takes its share from all before it.</summary>
    [Authored] public List<SkeletonBend> Bends { get; set; } = [];

    internal int RestPicture { get; private set; }

    internal int PictureOf(string name) => name == Nothing ? -1
        : SkeletonData.Find(Pictures, name, static picture => Path.GetFileNameWithoutExtension(picture.Name),
            $"picture of {Name}");

    internal void Link(SkeletonData skeleton)
    {
        boneIndex = skeleton.BoneOf(Bone);
        cells = Bends.Count == 0 ? 1 : Cells;
        RestPicture = Shows == "" && Pictures.Count > 0 ? 0 : PictureOf(Shows);
        foreach (var bend in Bends)
            bend.BoneIndex = skeleton.BoneOf(bend.Bone);
        vertices =
        [
            .. from row in Enumerable.Range(0, cells + 1)
               from column in Enumerable.Range(0, cells + 1)
               let texture = new Vector2(column, row) / cells
               let position = At + (texture - new Vector2(0.5f)) * Size
               select (position, texture, Bends.Select(bend => bend.ShareAt(position)).ToArray())
        ];
    }

    /// <param name="bones">For each bone the matrix from the rest pose to the present one.</param>
    internal void Build(GraphicMesh mesh, Matrix3x2[] bones, Color color)
    {
        foreach (var (rest, texture, shares) in vertices)
        {
            var position = Vector2.Transform(rest, bones[boneIndex]);
            for (var i = 0; i < shares.Length; i++)
                position = Vector2.Lerp(position, Vector2.Transform(rest, bones[Bends[i].BoneIndex]), shares[i]);
            mesh.Add(new Vertex(position, color, texture));
        }
        for (var cell = 0; cell < cells * cells; cell++)
        {
            var low = cell + cell / cells;
            var high = low + cells + 1;
            mesh.AddTriangle(low, high, high + 1);
            mesh.AddTriangle(high + 1, low + 1, low);
        }
    }
}

/// <summary>
/// How strongly a bone moves a layer: not at all up to one point, wholly from another one on, and smoothly growing in
/// between.
/// </summary>
[AuthoredRecord]
public sealed class SkeletonBend
{
    [Authored] public string Bone { get; set; } = "";

    [Authored] public Vector2 From { get; set; }

    [Authored] public Vector2 To { get; set; }

    internal int BoneIndex { get; set; }

    internal float ShareAt(Vector2 position) => From == To ? 1
        : Curve.Smooth.At(Vector2.Dot(position - From, To - From) / Vector2.DistanceSquared(From, To));
}
