using Nerith.Battle;

namespace Nerith.General;

/// <summary>
/// Which element has the better of another: water over fire, earth over water, wind over earth, fire over wind.
/// </summary>
public static class ElementExtensions
{
    /// <summary>The difference at which the circle closes.</summary>
    public const int MAX = 3;

    static readonly Permillage[] rates = [new(500), new(1000), new(2000)];

    /// <summary>1 for the advantage, −1 for the disadvantage, 0 for neither.</summary>
    public static int Compare(this eElementType source, eElementType target)
    {
        if (source == eElementType.Normal || target == eElementType.Normal)
            return 0;
        var difference = (int)source - (int)target;
        return Math.Abs(difference) switch { MAX => -Math.Sign(difference), 2 => 0, _ => difference };
    }

    /// <summary>
    /// The element that beats this one; none beats or is beaten by <see cref="eElementType.Normal"/>.
    /// </summary>
    public static eElementType Counter(this eElementType element) =>
        Enum.GetValues<eElementType>().FirstOrDefault(other => other < eElementType.MAX && other.Compare(element) > 0);

    public static Permillage RateElement(this eElementType source, eElementType target) =>
        rates[source.Compare(target) + 1];
}
