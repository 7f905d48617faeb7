using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// Takes the clips out of a glTF file: movements of nodes and morph targets. One that starts anew at its end says so in
/// its extras: <c>{ "loop": true }</c>.
/// </summary>
sealed class GltfClips(GltfFile file)
{
    // Looked up once: a figure has thousands of channels, and finding a node's parent means searching all nodes.
    readonly string[] paths = [.. file.Root.LogicalNodes.Select(GltfFile.PathTo)];

    /// <summary>By their accessors, which many channels share.</summary>
    readonly Dictionary<int, float[]> times = [];

    readonly Dictionary<(int Accessor, string Path), Vector4[]> values = [];

    public static List<AnimationClip> Read(GltfFile file) =>
        [.. GlbChunks.ListOf(file.Chunks.Json, "animations").Select(new GltfClips(file).Read)];

    static string? TextOf(JsonElement owner, string name) => owner.TryGetProperty(name, out var text) ? text.GetString() : null;

    AnimationClip Read(JsonElement animation)
    {
        var samplers = GlbChunks.ListOf(animation, "samplers");
        var clip = new AnimationClip
        {
            Name = TextOf(animation, "name") ?? "",
            Length = samplers.Max(sampler => TimesOf(sampler)[^1]),
            Loops = animation.TryGetProperty("extras", out var extras) && extras.ValueKind == JsonValueKind.Object
                && extras.TryGetProperty("loop", out var loop) && loop.ValueKind == JsonValueKind.True
        };
        foreach (var channel in animation.GetProperty("channels").EnumerateArray())
            if (channel.GetProperty("target") is var target && target.TryGetProperty("node", out var node))
                Add(clip.Channels, samplers[channel.GetProperty("sampler").GetInt32()], node.GetInt32(),
                    TextOf(target, "path"));
        return clip;
    }

    void Add(List<ClipChannel> channels, JsonElement sampler, int node, string? path)
    {
        var output = sampler.GetProperty("output").GetInt32();
        switch (path)
        {
            case "translation":
                channels.Add(Keys(ValuesOf(output, path), "Transform.LocalPosition"));
                break;
            case "rotation":
                channels.Add(Keys(ValuesOf(output, path), "Transform.LocalRotation"));
                break;
            case "scale":
                channels.Add(Keys(ValuesOf(output, path), "Transform.LocalScale"));
                break;
            case "weights":
                // A file must give all shapes of a mesh, a face's eyes with its mouth. What stays at rest is left to
                // other clips.
                var names = GltfMesh.MorphNames(file.Root.LogicalNodes[node].Mesh);
                var keys = file.Chunks.Numbers(output).Chunk(names.Count).ToList();
                foreach (var (i, name) in names.Index().Where(shape => keys.Exists(weights => weights[shape.Index] != 0)))
                    channels.Add(Keys([.. keys.Select(weights => new Vector4(weights[i], 0, 0, 0))], $"Morph.{name}"));
                break;
        }

        KeyedChannel Keys(Vector4[] shown, string value)
        {
            var style = TextOf(sampler, "interpolation") switch
            {
                "STEP" => KeyStyle.Step,
                "CUBICSPLINE" => KeyStyle.Cubic,
                _ => KeyStyle.Linear
            };
            return new(TimesOf(sampler), shown, style, isRotation: path == "rotation") { Node = paths[node], Value = value };
        }
    }

    float[] TimesOf(JsonElement sampler)
    {
        var input = sampler.GetProperty("input").GetInt32();
        return times.TryGetValue(input, out var known) ? known : times[input] = file.Chunks.Numbers(input);
    }

    Vector4[] ValuesOf(int output, string path)
    {
        if (values.TryGetValue((output, path), out var known))
            return known;
        var numbers = file.Chunks.Numbers(output);
        var read = new Vector4[numbers.Length / (path == "rotation" ? 4 : 3)];
        for (var i = 0; i < read.Length; i++)
            read[i] = path switch
            {
                "rotation" => GltfFile.Mirror(new Vector4(numbers.AsSpan(i * 4)).AsQuaternion()).AsVector4(),
                "translation" => new(GltfFile.Mirror(new Vector3(numbers.AsSpan(i * 3))), 0),
                _ => new(new Vector3(numbers.AsSpan(i * 3)), 0)
            };
        return values[(output, path)] = read;
    }
}
