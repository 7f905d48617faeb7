using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace Nerith.Makers.Models;

/// <summary>
/// Adds a model's clips to its .glb. They are most of a figure's file, and the library would write every list of keys
/// in floats, with a view of its own. Here keys are thinned and rounded, turns take 16 bits, and equal lists are stored
/// once, all in one view.
/// </summary>
sealed class GlbClips
{
    /// <summary>
    /// Tolerances for the numbers of a quaternion: about 0.15 degrees, and 0.7 for hair and cloth, which are simulated
    /// anyway.
    /// </summary>
    const float TurnTolerance = 0.0012f, SpringTolerance = 0.006f;

    /// <summary>Tolerances in metres, and as a share of a morph.</summary>
    const float MoveTolerance = 0.0005f, MorphTolerance = 0.005f;

    const int FileHeaderSize = 12, ChunkHeaderSize = 8;

    readonly JsonNode json;
    readonly List<byte> binary;
    readonly int start;
    readonly Dictionary<(string Type, string Bytes), int> stored = [];

    GlbClips(byte[] glb)
    {
        var jsonAt = FileHeaderSize + ChunkHeaderSize;
        var jsonSize = BitConverter.ToInt32(glb, FileHeaderSize);
        json = JsonNode.Parse(glb.AsSpan(jsonAt, jsonSize))!;
        binary = [.. glb.AsSpan(jsonAt + jsonSize + ChunkHeaderSize)];
        start = binary.Count;
    }

    /// <summary>The whole file of a model whose nodes, meshes and skin are in the root already.</summary>
    public static byte[] Write(ModelRoot root, Model model)
    {
        var glb = root.WriteGLB().ToArray();
        if (model.Clips.Count == 0)
            return glb;
        var file = new GlbClips(glb);
        var clips = model.Clips.ConvertAll(clip => (Clip: clip, Channels: ChannelsOf(clip, root, model.Shapes).ToList()));
        file.StoreAlikeTogether([.. clips.SelectMany(static clip => clip.Channels)]);
        file.json["animations"] = new JsonArray([.. clips.Select(clip => file.Add(clip.Clip, clip.Channels))]);
        return file.Finish();
    }

    static IEnumerable<Channel> ChannelsOf(Clip clip, ModelRoot root, List<Shape> shapes)
    {
        var joints = root.LogicalSkins[0].Joints;
        foreach (var (joint, turns) in joints.Zip(clip.Turns).Where(pair => pair.Second is not null))
            yield return Thin(clip, joint, PropertyPath.rotation, [.. turns!.Select(Quaternion.Normalize).Select(NumbersOf)],
                joint.Name.StartsWith("spring", StringComparison.Ordinal) ? SpringTolerance : TurnTolerance);
        foreach (var (bone, moves) in clip.Shifts.Prepend(new(0, clip.Moves)))
            yield return Thin(clip, joints[bone], PropertyPath.translation,
                [.. moves.Select(move => NumbersOf(move + joints[bone].LocalTransform.Translation))], MoveTolerance);
        foreach (var shape in shapes.Where(shape => shape.Morphs.Any(morph => clip.Morphs.ContainsKey(morph.Name))))
            yield return Thin(clip, root.LogicalNodes.First(node => node.Name == shape.Name), PropertyPath.weights,
                [.. clip.Times.Select((_, key) => WeightsOf(shape, key))], MorphTolerance);

        float[] WeightsOf(Shape shape, int key) =>
            [.. shape.Morphs.Select(morph => clip.Morphs.GetValueOrDefault(morph.Name)?[key] ?? 0)];
    }

    /// <param name="values">For each of the clip's times, the numbers of its key.</param>
    static Channel Thin(Clip clip, Node node, PropertyPath path, float[][] values, float tolerance)
    {
        var keys = KeyThinning.Of(clip.Times, values, tolerance);
        // Rounding misses the values by a quarter of the tolerance at most.
        var grain = Rounding.GrainWithin(tolerance / 2);
        return new(node, path, [.. keys.Select(key => clip.Times[key])],
            [.. keys.SelectMany(key => values[key]).Select(number => number.RoundTo(grain))]);
    }

    static float[] NumbersOf<T>(T value) where T : unmanaged => MemoryMarshal.Cast<T, float>([value]).ToArray();

    /// <summary>
    /// Stores what all clips need. A joint turns much the same way in many clips, so its values lie side by side: a bundle
    /// only packs what repeats within 32 KB.
    /// </summary>
    void StoreAlikeTogether(List<Channel> channels)
    {
        foreach (var channel in channels)
            StoreTimes(channel.Times);
        foreach (var channel in channels.OrderBy(static channel => channel.Path).ThenBy(static channel => channel.Node.LogicalIndex))
            StoreValues(channel.Path, channel.Numbers);
    }

    JsonObject Add(Clip clip, List<Channel> channels)
    {
        var samplers = new JsonArray();
        var targets = new JsonArray();
        foreach (var channel in channels)
        {
            targets.Add(new JsonObject
            {
                ["sampler"] = samplers.Count,
                ["target"] = new JsonObject { ["node"] = channel.Node.LogicalIndex, ["path"] = $"{channel.Path}" }
            });
            samplers.Add(new JsonObject
            {
                ["input"] = StoreTimes(channel.Times),
                ["output"] = StoreValues(channel.Path, channel.Numbers)
            });
        }
        return new()
        {
            ["name"] = clip.Name,
            ["extras"] = new JsonObject { ["loop"] = clip.IsLoop },
            ["samplers"] = samplers,
            ["channels"] = targets
        };
    }

    int StoreTimes(float[] times)
    {
        var index = Store(times, "SCALAR", times.Length);
        json["accessors"]![index]!["min"] = new JsonArray(times[0]);
        json["accessors"]![index]!["max"] = new JsonArray(times[^1]);
        return index;
    }

    int StoreValues(PropertyPath path, float[] numbers) => path switch
    {
        PropertyPath.rotation =>
            Store(Array.ConvertAll(numbers, number => (short)MathF.Round(number * short.MaxValue)), "VEC4", numbers.Length / 4),
        PropertyPath.translation => Store(numbers, "VEC3", numbers.Length / 3),
        _ => Store(numbers, "SCALAR", numbers.Length)
    };

    /// <returns>The place of its accessor; that of an equal list if there is one.</returns>
    int Store<T>(T[] numbers, string type, int count) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes<T>(numbers).ToArray();
        var accessors = json["accessors"]!.AsArray();
        var content = (type, Convert.ToBase64String(bytes));
        if (!stored.TryAdd(content, accessors.Count))
            return stored[content];
        var accessor = new JsonObject
        {
            ["bufferView"] = json["bufferViews"]!.AsArray().Count,
            ["byteOffset"] = binary.Count - start,
            ["componentType"] = (int)(numbers is short[] ? EncodingType.SHORT : EncodingType.FLOAT),
            ["count"] = count,
            ["type"] = type
        };
        if (numbers is short[])
            accessor["normalized"] = true;
        accessors.Add(accessor);
        binary.AddRange(bytes);
        return stored[content];
    }

    byte[] Finish()
    {
        json["bufferViews"]!.AsArray()
            .Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = start, ["byteLength"] = binary.Count - start });
        json["buffers"]![0]!["byteLength"] = binary.Count;
        var text = Encoding.UTF8.GetBytes(json.ToJsonString());
        // Chunks end on a multiple of four.
        text = [.. text, .. "   "u8[..(-text.Length & 3)]];
        const int Version = 2;
        var size = FileHeaderSize + 2 * ChunkHeaderSize + text.Length + binary.Count;
        return
        [
            .. "glTF"u8, .. BitConverter.GetBytes(Version), .. BitConverter.GetBytes(size),
            .. BitConverter.GetBytes(text.Length), .. "JSON"u8, .. text,
            .. BitConverter.GetBytes(binary.Count), .. "BIN\0"u8, .. binary
        ];
    }

    /// <param name="Numbers">For each of the times, the numbers of its key.</param>
    sealed record Channel(Node Node, PropertyPath Path, float[] Times, float[] Numbers);
}
