/*
 * Swaps a file name for the one paired with it; the first pair with that key wins, and a name
 * without one comes back unchanged.
 */
namespace Nerith.EventMacro;

/// <summary>Lets characters other than heroines borrow another's facial settings.</summary>
public sealed class FacialNPCManager : Component
{
    [Authored] public List<Pair> Pairs { get; private set; } = [];

    public string Replace(string key) => Pairs.Find(pair => pair.Key == key)?.Value ?? key;

    [AuthoredRecord]
    public sealed class Pair
    {
        [Authored] public string Key { get; set; } = "";
        [Authored] public string Value { get; set; } = "";
    }
}
