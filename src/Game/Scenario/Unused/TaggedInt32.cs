namespace Nerith.Util;

/// <summary>An id that cannot be mistaken for one of another table.</summary>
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
