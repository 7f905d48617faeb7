namespace Nerith.Util;

/// <summary>An id with the type of its table, so that ids of different tables cannot be mixed up.</summary>
public readonly record struct TaggedInt32<TTag> : IComparable<TaggedInt32<TTag>>
{
    readonly int value;

    TaggedInt32(int value) => this.value = value;

    public static TaggedInt32<TTag> Make(int value) => new(value);

    public int Get() => value;

    public int CompareTo(TaggedInt32<TTag> other) => value.CompareTo(other.value);

    public override int GetHashCode() => value;

    public override string ToString() => $"{value}";
}
