using static Nerith.HeartScope.HeartScopeData;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// Which growth board a scene is to open again. What is missing reads as −1.
public static partial class SendParameter
{
    public static void AddHeartScopeCharacterID(this Arguments data, int id) => Put(data, CHARACTER_KEY, id);
    public static void AddHeartScopeNodeID(this Arguments data, int id) => Put(data, NODE_KEY, id);

    public static int GetHeartScopeCharacterID(this Received data) => BoardId(data, CHARACTER_KEY);
    public static int GetHeartScopeNodeID(this Received data) => BoardId(data, NODE_KEY);

    internal static int BoardId(Received data, string key) =>
        (data ?? throw new ArgumentNullException(nameof(data), "Dictionary<string,object> data is null"))
        .GetValueOrDefault(key) as int? ?? HeartScope.Utility.INVALID_ID;
}
