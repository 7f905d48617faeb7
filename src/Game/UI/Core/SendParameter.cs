using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

/// <summary>
/// Reads and writes the arguments that a scene gives to the next one. A flag is set if its key exists. Each feature
/// defines its keys in its own folder.
/// </summary>
public static partial class SendParameter
{
    static void Put(Arguments data, string key, object? value = null) =>
        (data ?? throw new ArgumentNullException(nameof(data), "Dictionary<string,object> data is null"))[key] = value;
    static bool Has(Received? data, string key) => data?.ContainsKey(key) == true;

    /// <summary>Reads a whole number or the value of an enumeration; 0 if the key is missing.</summary>
    static int Number(Received? data, string key) =>
        Has(data, key) ? (int)(data![key] ?? throw new InvalidCastException($"The argument \"{key}\" holds no number.")) : 0;
}
