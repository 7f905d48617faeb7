using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace Nerith.Engine;

/// <summary>
/// Takes the clips out of a glTF file: movements of nodes and morph targets. One that starts anew at its end says so in
/// its extras: <c>{ "loop": true }</c>.
/// </summary>
static class GltfClips
{
    public static List<AnimationClip> Read(GltfFile file) => [.. file.Root.LogicalAnimations.Select(Read)];

    static AnimationClip Read(Animation animation) => new()
    {
        Name = animation.Name ?? "",
        Length = animation.Duration,
        Loops = animation.Extras is JsonObject extras && (bool?)extras["loop"] == true,
        Channels = [.. animation.Channels.SelectMany(Read)]
    };

    static IEnumerable<ClipChannel> Read(AnimationChannel channel)
    {
        if (channel.TargetNode is not { } node)
            return [];
        var path = GltfFile.PathTo(node);
        return channel.TargetNodePath switch
        {
            PropertyPath.translation =>
                [Keys(channel.GetTranslationSampler(), static v => new Vector4(GltfFile.Mirror(v), 0), path, "Transform.LocalPosition")],
            PropertyPath.rotation => [Keys(channel.GetRotationSampler(), static q => GltfFile.Mirror(q).AsVector4(),
                path, "Transform.LocalRotation", isRotation: true)],
            PropertyPath.scale => [Keys(channel.GetScaleSampler(), static v => new Vector4(v, 0), path, "Transform.LocalScale")],
            // A file must give all shapes of a mesh, a face's eyes with its mouth. What stays at rest is left to other clips.
            PropertyPath.weights => GltfMesh.MorphNames(node.Mesh)
                .Select((name, i) => Keys(channel.GetMorphSampler(), weights => new Vector4(weights[i], 0, 0, 0), path, $"Morph.{name}"))
                .Where(shape => shape.MovesFrom(default)),
            _ => []
        };
    }

    static KeyedChannel Keys<T>(IAnimationSampler<T> sampler, Func<T, Vector4> convert, string node, string value, bool isRotation = false)
    {
        var style = sampler.InterpolationMode switch
        {
            AnimationInterpolationMode.STEP => KeyStyle.Step,
            AnimationInterpolationMode.CUBICSPLINE => KeyStyle.Cubic,
            _ => KeyStyle.Linear
        };
        var keys = style == KeyStyle.Cubic
            ? sampler.GetCubicKeys().Select(key =>
                (Time: key.Key, Values: (T[])[key.Value.TangentIn, key.Value.Value, key.Value.TangentOut])).ToList()
            : sampler.GetLinearKeys().Select(key => (Time: key.Key, Values: (T[])[key.Value])).ToList();
        return new KeyedChannel([.. keys.Select(key => key.Time)], [.. keys.SelectMany(key => key.Values).Select(convert)],
            style, isRotation)
        {
            Node = node,
            Value = value
        };
    }
}
