namespace Nerith.Engine;

/// <summary>The animated weight of one of a mesh's morph shapes.</summary>
sealed class MorphValue : AnimatedValue
{
    public const string Prefix = "Morph.";

    readonly MeshRenderer renderer;
    readonly int shape;

    MorphValue(MeshRenderer renderer, int shape) : base(renderer) => (this.renderer, this.shape) = (renderer, shape);

    public static MorphValue? Find(Scenode node, string name)
    {
        if (node.Get<MeshRenderer>() is not { Mesh: { } mesh } renderer)
            return null;
        for (var i = 0; i < mesh.Morphs.Count; i++)
            if (mesh.Morphs[i].Name == name)
                return new MorphValue(renderer, i);
        return null;
    }

    protected override Vector4 Read() => new(renderer.Morphs[shape], 0, 0, 0);

    protected override void Write(Vector4 value) => renderer.Morphs[shape] = value.X;
}
