namespace Nerith.Engine;

/// <summary>
/// Makes the camera beside it draw the particle effects of its layers: after all surfaces, far ones first, each in one
/// call.
/// </summary>
public sealed class EffectCamera : Component
{
    static readonly List<(float Distance, int Order, ParticleEffect Effect)> seen = [];
    static readonly ShaderName mainTex = "_MainTex", depthTex = "_DepthTex";
    static Material? hard, soft;
    static EffectArray? array;

    internal static void Draw(Camera camera, CameraPicture picture)
    {
        if (camera.Node.Get<EffectCamera>() is not { IsActive: true })
            return;
        EffectPictures.UploadFresh();
        var eye = camera.Transform;
        for (var i = 0; i < ParticleEffect.Active.Count; i++)
            if (ParticleEffect.Active[i] is { IsSeen: true, IsInInterface: false } effect
                && (camera.CullingMask & Layers.Mask(effect.Node.Layer)) != 0)
                seen.Add((Vector3.Dot(effect.Transform.Position - eye.Position, eye.Forward), i, effect));
        seen.Sort(static (a, b) => a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance) : a.Order.CompareTo(b.Order));
        try
        {
            foreach (var (_, _, effect) in seen)
                if (effect.Data!.IsSoft)
                    DrawSoft(effect, eye, picture);
                else
                    Draw(effect, eye, hard ??= NewMaterial());
        }
        finally
        {
            seen.Clear();
        }
    }

    /// <summary>
    /// Draws an effect that fades towards surfaces. A depth picture cannot be read while it is a target, so the shader
    /// itself finds what hides the effect.
    /// </summary>
    static void DrawSoft(ParticleEffect effect, Transform eye, CameraPicture picture)
    {
        soft ??= NewMaterial();
        soft.Set(depthTex, picture.Depth);
        Gpu.SetTarget(picture.Color);
        Draw(effect, eye, soft);
        picture.TakeThings();
    }

    static Material NewMaterial() => new("Particles") { Blend = Blend.Premultiplied };

    static void Draw(ParticleEffect effect, Transform eye, Material material)
    {
        var world = effect.Transform.World;
        if (!Matrix4x4.Invert(world, out var toEffect))
            return;
        var mesh = EffectMesh.Shared;
        effect.Build(mesh, new Basis(Local(eye.Right), Local(eye.Up), Local(-eye.Forward)),
            new EffectSight(world, eye.Position, eye.Forward));
        if (mesh.Indices.IsEmpty)
            return;
        material.Set(mainTex, effect.Pictures!.Texture);
        if (array is not { IsAlive: true })
            array = new EffectArray();
        Gpu.Prepare(world, material, material.Shader.Pass(0), null);
        array.Draw(mesh);

        Vector3 Local(Vector3 direction) => Vector3.Normalize(Vector3.TransformNormal(direction, toEffect));
    }
}
