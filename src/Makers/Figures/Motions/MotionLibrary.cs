namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// All movements and named poses. Movements in a weapon's file replace the common ones of the same name for its style.
/// A named pose only does so if it begins with "override".
/// A figure's bearing, a movement of bearings.txt, is its "idle".
/// </summary>
sealed class MotionLibrary(IEnumerable<string> paths)
{
    const string Pose = "pose", Override = "override";

    readonly Dictionary<string, List<List<TextLine>>> files = paths.ToDictionary(path => Path.GetFileNameWithoutExtension(path), Blocks);

    public IEnumerable<Motion> For(string weapon, string bearing)
    {
        var written = new Dictionary<string, List<TextLine>>
        {
            ["idle"] = files["bearings"].Find(block => block[0].Words[0] == bearing)
                ?? throw new InvalidDataException($"bearings.txt has no \"{bearing}\"."),
        };
        List<TextLine>[] blocks =
        [
            .. files["common"], .. files["everyday"], .. files["talk"], .. files["deeds"], .. files["pastimes"], .. files["things"],
            .. files["presents"], .. files["fighting"],
            .. files.Named(weapon, "file of movements"), .. files["poses"]
        ];
        return ReadAll(blocks, written, name => Enum.Parse<Channel>(name, ignoreCase: true), bearing);
    }

    /// <summary>The movements in the file of a body that names its channels itself.</summary>
    public static IEnumerable<Motion> Of(string path, Func<string, Channel> channels) => ReadAll(Blocks(path), [], channels);

    /// <param name="bearing">A movement "bow.proud" is the "bow" of figures with the bearing "proud".</param>
    static IEnumerable<Motion> ReadAll(IEnumerable<List<TextLine>> blocks, Dictionary<string, List<TextLine>> written,
        Func<string, Channel> channels, string bearing = "")
    {
        var poses = new Dictionary<string, string[]>();
        foreach (var block in blocks)
            if (block[0].Words is [Pose or Override, var name, ..])
            {
                var replaces = block[0].Words[0] == Override;
                if (poses.ContainsKey(name) != replaces)
                    throw block[0].Fault(replaces ? $"there is no pose \"{name}\" to override"
                        : $"there is a pose \"{name}\" already; begin with \"{Override}\" if this one shall replace it");
                poses[name] = [.. block.SelectMany(line => line.Words).Skip(2)];
            }
            else if (block[0].Words[0].Split('.') is [var movement, .. var own] && (own is [] || own[0] == bearing))
                written[movement] = block;
        return written.Keys.Select(Read);

        Motion Read(string name) =>
            MotionReader.Read(name, written.Named(name, "movement"), new(Read, pose => poses.Named(pose, Pose), channels));
    }

    /// <summary>Each line that is not indented, with the indented ones below it.</summary>
    static List<List<TextLine>> Blocks(string path)
    {
        var blocks = new List<List<TextLine>>();
        TextLine.ReadEach(path, line =>
        {
            if (line.Indent == 0)
                blocks.Add([]);
            blocks[^1].Add(line);
        });
        return blocks;
    }
}
