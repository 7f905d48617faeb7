using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>
/// A monster's description with its skeleton, and the channels that its movements use.
/// </summary>
sealed class Anatomy
{
    readonly string path;
    readonly Dictionary<string, Channel> channels = new() { ["move"] = Channel.Move };
    readonly List<SidedJoint> joints = [];

    /// <param name="path">"em001_leader.txt" holds only what a leader of the kind of "em001.txt" has more.</param>
    public Anatomy(string path)
    {
        this.path = KindOf(path);
        string[] files = this.path == path ? [path] : [this.path, path];
        Lines = [.. Notation.Read<IMonsterLine>(files).Values.SelectMany(lines => lines)];
        foreach (var joint in Lines.OfType<Joint>())
        {
            var both = AddChannel(joint.Name);
            foreach (var (side, letter) in joint.Position.X == 0 ? [(1, "")] : FigureRig.Sides)
            {
                var parent = joints.Count == 0 ? null : Rig.Bones[BoneOf(joint.Parent, letter)].Name;
                Rig.Add(NameOf(joint.Name, letter), parent, joint.Position with { X = joint.Position.X * side });
                joints.Add(new(joint, side, letter == "" ? [both] : [both, AddChannel(joint.Name + letter)]));
            }
        }
    }

    public IReadOnlyList<IMonsterLine> Lines { get; }

    /// <summary>The monster's scale in the game.</summary>
    public float Stature => Lines.OfType<Stature>().LastOrDefault()?.Size ?? 1;

    public string? NativeElement => Lines.OfType<Native>().LastOrDefault()?.Element;

    public Rig Rig { get; } = new() { Roots = Rig.OfFigures };

    /// <summary>One for each bone.</summary>
    public IReadOnlyList<SidedJoint> Joints => joints;

    /// <summary>
    /// The file with the movements of the monster that a file describes. All looks of a kind move alike.
    /// </summary>
    public static string MotionsOf(string path) =>
        Path.Combine(Path.GetDirectoryName(path)!, "Motions", Path.GetFileName(KindOf(path)));

    /// <summary>The file that describes the kind of a monster, which may be the monster's own.</summary>
    public static string KindOf(string path) =>
        Path.Combine(Path.GetDirectoryName(path)!,
            MonsterMaker.KindOf(Path.GetFileNameWithoutExtension(path)) + Path.GetExtension(path));

    public IEnumerable<Motion> ReadMotions() => MotionLibrary.Of(MotionsOf(path), name => channels.Named(name, "joint"));

    /// <param name="side">"L" or "R"; it means nothing for a joint in the middle.</param>
    public int BoneOf(string joint, string side) => Rig[NameOf(joint, Rig.Has(NameOf(joint, side)) ? side : "")];

    /// <summary>
    /// The joint "head" is the bone SK_Head, the left "arm" SK_L_Arm. A name with a capital stands as it is.
    /// </summary>
    static string NameOf(string joint, string side) => char.IsUpper(joint[0]) ? joint
        : $"SK_{(side == "" ? "" : side + "_")}{char.ToUpperInvariant(joint[0])}{joint[1..]}";

    Channel AddChannel(string name) => channels[name] = Channel.Joint + channels.Count;
}

/// <summary>A joint on one side of the body.</summary>
/// <param name="Side">−1 on the right, where it moves as a mirror image.</param>
/// <param name="Channels">That of both sides and its own; their numbers add up.</param>
sealed record SidedJoint(Joint Joint, int Side, Channel[] Channels);
