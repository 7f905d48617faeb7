/*
 * Turns the animations of a glTF file into clips in two stages. Describe walks the JSON once with
 * a forward-only reader and keeps just names, flags and indices: which accessors hold times and
 * values, and which node a channel moves. Read then makes one GltfClips for the file and gives
 * each AnimationClip a function that calls ChannelsOf, where the numbers become KeyedChannels. The
 * clips of a file share that object and its two caches, so times and bone values that several
 * channels use are converted once, under one lock.
 */
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// Reads the animations of a glTF file: movements of nodes and morph targets. One that loops says so in its extras:
/// <c>{ "loop": true }</c>. A figure has a hundred clips and plays a few, so each is read when it is first played.
/// </summary>
sealed class GltfClips
{
    readonly string[] paths;
    /// <summary>
    /// Has one entry per node of the file, in the same order as paths, so that a channel's node
    /// number fits both. The entry is null for a node without a mesh.
    /// </summary>
    readonly List<string>?[] morphs;
    readonly GltfNumbers numbers;

    /// <summary>The times by their accessors, which many channels share.</summary>
    readonly Dictionary<int, float[]> times = [];

    /// <summary>
    /// The target belongs to the key because it decides the conversion: an accessor read as a
    /// translation is mirrored, but read as a scale it is not.
    /// </summary>
    readonly Dictionary<(int Accessor, Target Target), Vector4[]> values = [];

    GltfClips(GltfFile file)
    {
        paths = file.Paths;
        morphs = [.. file.Nodes.Select(node => node.At("mesh") is { } mesh ? GltfMesh.MorphNames(file.Meshes[mesh.GetInt32()]) : null)];
        // Times and Values are accessor numbers here, not data. Later reads ask for these
        // accessors alone, so code that needs another one must add it to this list.
        numbers = file.Numbers.Only([.. file.Recordings.SelectMany(static clip => clip.Samplers)
            .SelectMany(static sampler => (int[])[sampler.Times, sampler.Values]).Distinct()]);
    }

    /// <summary>What a channel moves.</summary>
    internal enum Target : byte { Nothing, Translation, Rotation, Scale, Weights }

    /// <summary>
    /// Both numbers are accessor indices. With the cubic style the values accessor holds three
    /// entries for each time: slope before, value, slope after.
    /// </summary>
    internal readonly record struct Sampler(int Times, int Values, KeyStyle Style);

    /// <summary>
    /// Sampler counts within the Samplers of the same recording, while Node counts within the whole
    /// file and is -1 when the channel names none.
    /// </summary>
    internal readonly record struct Channel(int Sampler, int Node, Target Target);

    internal sealed record Recording(string Name, bool Loops, Sampler[] Samplers, Channel[] Channels);

    public static List<AnimationClip> Read(GltfFile file)
    {
        var clips = new GltfClips(file);
        // The length comes from the last time of each sampler, so a clip knows it before its
        // channels are read. Samplers that end at 1.2 and 2 seconds give a length of 2.
        return [.. file.Recordings.Select(recording => new AnimationClip(() => clips.ChannelsOf(recording))
        {
            Name = recording.Name,
            Length = recording.Samplers.Max(sampler => clips.numbers.Last(sampler.Times)),
            Loops = recording.Loops
        })];
    }

    /// <summary>
    /// The reader must stand on the opening bracket of the array, and stops on the closing one.
    /// Each branch has to leave it on the last token of the value it handled, because the next Read
    /// must give a property name or the end of the object. Skip does so for unknown properties,
    /// however deeply their values are nested.
    /// </summary>
    public static List<Recording> Describe(ref Utf8JsonReader json)
    {
        var recordings = new List<Recording>();
        var samplers = new List<Sampler>();
        var channels = new List<Channel>();
        while (json.Read() && json.TokenType == JsonTokenType.StartObject)
        {
            var name = "";
            var loops = false;
            // The two lists serve every animation in turn, so they are emptied here and copied
            // into arrays for the recording.
            samplers.Clear();
            channels.Clear();
            while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
                if (json.ValueTextEquals("name"u8))
                    name = json.Read() ? json.GetString() ?? "" : "";
                else if (json.ValueTextEquals("extras"u8))
                    loops = json.Read() && JsonElement.ParseValue(ref json).At("loop") is { ValueKind: JsonValueKind.True };
                else if (json.ValueTextEquals("samplers"u8))
                    for (json.Read(); json.Read() && json.TokenType == JsonTokenType.StartObject;)
                        samplers.Add(ReadSampler(ref json));
                else if (json.ValueTextEquals("channels"u8))
                    for (json.Read(); json.Read() && json.TokenType == JsonTokenType.StartObject;)
                        channels.Add(ReadChannel(ref json));
                else
                    json.Skip();
            recordings.Add(new(name, loops, [.. samplers], [.. channels]));
        }
        return recordings;
    }

    /// <summary>
    /// Starts on the opening brace of a sampler and ends on its closing one, which lets the
    /// caller's loop go on with the next element.
    /// </summary>
    static Sampler ReadSampler(ref Utf8JsonReader json)
    {
        // A sampler without an interpolation is linear in glTF, so that style stands until the
        // property is found.
        var sampler = new Sampler(0, 0, KeyStyle.Linear);
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
            if (json.ValueTextEquals("input"u8))
                sampler = sampler with { Times = json.NextInt() };
            else if (json.ValueTextEquals("output"u8))
                sampler = sampler with { Values = json.NextInt() };
            else if (json.ValueTextEquals("interpolation"u8) && json.Read())
                sampler = sampler with { Style = StyleOf(ref json) };
            else
                json.Skip();
        return sampler;

        static KeyStyle StyleOf(ref Utf8JsonReader json)
        {
            if (json.ValueTextEquals("STEP"u8))
                return KeyStyle.Step;
            return json.ValueTextEquals("CUBICSPLINE"u8) ? KeyStyle.Cubic : KeyStyle.Linear;
        }
    }

    static Channel ReadChannel(ref Utf8JsonReader json)
    {
        // glTF allows a target without a node. Such a channel keeps -1, and ChannelsOf passes over
        // it.
        var channel = new Channel(0, -1, Target.Nothing);
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
            if (json.ValueTextEquals("sampler"u8))
                channel = channel with { Sampler = json.NextInt() };
            else if (json.ValueTextEquals("target"u8))
                for (json.Read(); json.Read() && json.TokenType == JsonTokenType.PropertyName;)
                    if (json.ValueTextEquals("node"u8))
                        channel = channel with { Node = json.NextInt() };
                    else if (json.ValueTextEquals("path"u8) && json.Read())
                        channel = channel with { Target = TargetOf(ref json) };
                    else
                        json.Skip();
            else
                json.Skip();
        return channel;

        // Any other path gives Nothing, for which Add has no case: the channel is dropped without
        // an error and the rest of the clip still plays.
        static Target TargetOf(ref Utf8JsonReader json)
        {
            if (json.ValueTextEquals("translation"u8))
                return Target.Translation;
            if (json.ValueTextEquals("rotation"u8))
                return Target.Rotation;
            if (json.ValueTextEquals("scale"u8))
                return Target.Scale;
            return json.ValueTextEquals("weights"u8) ? Target.Weights : Target.Nothing;
        }
    }

    /// <summary>
    /// The list is new at each call, but its channels can hold arrays from the caches that other
    /// clips use too, so nobody may write to them. The lock on values also guards times, so TimesOf
    /// and ValuesOf must only be reached through here.
    /// </summary>
    List<ClipChannel> ChannelsOf(Recording recording)
    {
        var channels = new List<ClipChannel>(recording.Channels.Length);
        // Two copies of a figure may begin to play on two threads.
        lock (values)
            foreach (var (number, node, target) in recording.Channels)
                if (node >= 0)
                    Add(channels, recording.Samplers[number], node, target);
        return channels;
    }

    void Add(List<ClipChannel> channels, Sampler sampler, int node, Target target)
    {
        switch (target)
        {
            case Target.Translation:
                channels.Add(Keys(ValuesOf(sampler.Values, target), "Transform.LocalPosition"));
                break;
            case Target.Rotation:
                channels.Add(Keys(ValuesOf(sampler.Values, target), "Transform.LocalRotation"));
                break;
            case Target.Scale:
                channels.Add(Keys(ValuesOf(sampler.Values, target), "Transform.LocalScale"));
                break;
            case Target.Weights:
                // A file always lists all shapes of a mesh, such as a face's eyes with its mouth. Those that never move
                // are left to other clips.
                var names = morphs[node]!;
                // Each chunk holds one number per shape. With two shapes, the numbers 0, 0.5, 0, 1
                // become (0, 0.5) and (0, 1): the first shape never moves and gets no channel, the
                // second gets 0.5 and 1. A cubic sampler has three chunks per key, which is the
                // order that KeyedChannel expects.
                var keys = numbers.Of(sampler.Values).ToArray().Chunk(names.Count).ToList();
                foreach (var (i, name) in names.Index().Where(shape => keys.Exists(weights => weights[shape.Index] != 0)))
                    channels.Add(Keys([.. keys.Select(weights => new Vector4(weights[i], 0, 0, 0))], $"Morph.{name}"));
                break;
        }

        // Ties the keys to a node by its path, and to a value by a name. Only rotations are marked
        // as such, which makes KeyedChannel blend them as turns and not number by number.
        KeyedChannel Keys(Vector4[] shown, string value) =>
            new(TimesOf(sampler), shown, sampler.Style, isRotation: target == Target.Rotation) { Node = paths[node], Value = value };
    }

    float[] TimesOf(Sampler sampler) =>
        times.TryGetValue(sampler.Times, out var known)
            ? known
            : times[sampler.Times] = numbers.Of(sampler.Times).ToArray();

    Vector4[] ValuesOf(int accessor, Target target)
    {
        if (values.TryGetValue((accessor, target), out var known))
            return known;
        // The count is that of the accessor, not of the times, so the slopes of a cubic sampler
        // are converted along with its values.
        var read = new Vector4[numbers.CountOf(accessor)];
        var turns = target == Target.Rotation ? numbers.Of<Quaternion>(accessor) : [];
        var moves = target == Target.Rotation ? [] : numbers.Of<Vector3>(accessor);
        for (var i = 0; i < read.Length; i++)
            read[i] = target switch
            {
                Target.Rotation => GltfFile.Mirror(turns[i]).AsVector4(),
                Target.Translation => new(GltfFile.Mirror(moves[i]), 0),
                _ => new(moves[i], 0)
            };
        return values[(accessor, target)] = read;
    }
}
