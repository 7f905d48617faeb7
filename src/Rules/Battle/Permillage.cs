namespace Nerith.Battle;

/// <summary>
/// Thousandths: 1000 is a factor of one. Below zero and above one are allowed. Mixed sums and products stay in single
/// precision and in the order written here: battles are computed to the last digit.
/// </summary>
public readonly record struct Permillage(int Int) : IComparable<Permillage>
{
    public static Permillage Zero => default;

    public static Permillage Identity => new(1000);

    public float Float => Int / 1000f;

    public int Percentage => (int)MathF.Round(Int / 10f, MidpointRounding.ToEven);

    public static Permillage From(int permillage) => new(permillage);

    /// <summary>This share of a whole number, exactly and without its fraction.</summary>
    public int Of(int whole) => (int)Math.Clamp((long)whole * Int / 1000, int.MinValue, int.MaxValue);

    public static float operator *(int value, Permillage permillage) => permillage.Int / 1000f * value;
    public static float operator +(int value, Permillage permillage) => permillage.Int / 1000f * value + value;
    public static float operator -(int value, Permillage permillage) => value + permillage.Int / -1000f * value;
    public static float operator *(float value, Permillage permillage) => permillage.Int / 1000f * value;
    public static float operator +(float value, Permillage permillage) => permillage.Int / 1000f * value + value;
    public static float operator -(float value, Permillage permillage) => value + permillage.Int / -1000f * value;

    public static Permillage operator *(Permillage a, Permillage b) =>
        new((int)(a.Int / 1000f * (b.Int / 1000f) * 1000f));
    public static Permillage operator +(Permillage a, Permillage b) => new(a.Int + b.Int);
    public static Permillage operator -(Permillage a, Permillage b) => new(a.Int - b.Int);

    public static bool operator <(Permillage a, Permillage b) => a.Int < b.Int;
    public static bool operator <=(Permillage a, Permillage b) => a.Int <= b.Int;
    public static bool operator >(Permillage a, Permillage b) => a.Int > b.Int;
    public static bool operator >=(Permillage a, Permillage b) => a.Int >= b.Int;

    public int CompareTo(Permillage other) => Int.CompareTo(other.Int);
}

/// <summary>Draws by a chance, and applies rates to numbers.</summary>
public static class PermillageExtensions
{
    /// <summary>
    /// Whether a chance comes true. Every call takes one number from the generator, also when it is certain.
    /// </summary>
    public static bool Draw(this Permillage permillage, IRandom random) => random.Range(0, 1000) < permillage.Int;
}
