namespace Nerith.Engine;

/// <summary>
/// The places of a renderer's vertices in the world as its bones stand now, whether it has been drawn or not. Morph shapes are left out.
/// </summary>
public readonly struct PosedPoints
{
    readonly Mesh mesh;
    readonly MeshRenderer renderer;
    readonly Matrix4x4[] bones;

    public PosedPoints(MeshRenderer renderer)
    {
        this.renderer = renderer;
        mesh = renderer.Mesh!;
        bones = mesh.Skin is null ? [] : new Matrix4x4[renderer.Bones.Count];
        for (var bone = 0; bone < bones.Length; bone++)
            bones[bone] = mesh.Skin!.ToBone[bone] * renderer.Bones[bone].Transform.World;
    }

    public Vector3 this[uint vertex]
    {
        get
        {
            var point = mesh.Points[vertex].Position;
            if (bones.Length == 0)
                return Vector3.Transform(point, renderer.Transform.World);
            ref readonly var weight = ref mesh.Skin!.Weights[vertex];
            var place = Vector3.Transform(point, bones[weight.A]) * weight.Shares.X;
            if (weight.Shares.Y > 0)
                place += Vector3.Transform(point, bones[weight.B]) * weight.Shares.Y;
            if (weight.Shares.Z > 0)
                place += Vector3.Transform(point, bones[weight.C]) * weight.Shares.Z;
            if (weight.Shares.W > 0)
                place += Vector3.Transform(point, bones[weight.D]) * weight.Shares.W;
            return place;
        }
    }
}
