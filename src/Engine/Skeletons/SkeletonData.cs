namespace Nerith.Engine;

/// <summary>
/// Flat pictures on bones, and how they move. All places are those of the rest pose, in units of the interface from the
/// figure's origin, y up. README.md beside this file has an example.
/// </summary>
[AuthoredAsset]
public sealed class SkeletonData : IChecked
{
    /// <summary>The bones, each after its parent.</summary>
    [Authored] public List<SkeletonBone> Bones { get; set; } = [];

    /// <summary>The slots from back to front.</summary>
    [Authored] public List<SkeletonSlot> Slots { get; set; } = [];

    [Authored] public List<SkeletonAnimation> Animations { get; set; } = [];

    public SkeletonAnimation this[string name] =>
        Animations[Find(Animations, name, static animation => animation.Name, "animation")];

    /// <summary>Resolves all names to indices of the lists.</summary>
    void IChecked.Check()
    {
        foreach (var (index, bone) in Bones.Index())
        {
            bone.ParentIndex = bone.Parent == "" ? -1 : BoneOf(bone.Parent);
            if (bone.ParentIndex >= index)
                throw new FormatException($"the bone \"{bone.Name}\" must stand after its parent");
        }
        foreach (var slot in Slots)
            slot.Link(this);
        foreach (var animation in Animations)
            animation.Link(this);
    }

    internal int BoneOf(string name) => Find(Bones, name, static bone => bone.Name, "bone");

    internal int SlotOf(string name) => Find(Slots, name, static slot => slot.Name, "slot");

    internal static int Find<T>(List<T> things, string name, Func<T, string> nameOf, string kind)
    {
        var index = things.FindIndex(thing => nameOf(thing) == name);
        return index >= 0
            ? index
            : throw new FormatException($"no {kind} is called \"{name}\"; there are {string.Join(", ", things.Select(nameOf))}");
    }
}

/// <summary>A joint. Whatever belongs to it turns and scales around its place.</summary>
[AuthoredRecord]
public sealed class SkeletonBone
{
    [Authored] public string Name { get; set; } = "";

    [Authored] public string Parent { get; set; } = "";

    [Authored] public Vector2 At { get; set; }

    internal int ParentIndex { get; set; }
}
