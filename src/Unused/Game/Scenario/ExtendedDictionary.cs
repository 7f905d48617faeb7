namespace Nerith.Util.Extension;

/// <summary>Dictionary access that logs missing and duplicate keys together with the call stack.</summary>
public static class ExtendedDictionary
{
    /// <summary>Adds a value. If the key exists, an error is logged and the value is replaced.</summary>
    public static void CheckedAdd<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value)
    {
        if (dictionary.ContainsKey(key))
            Log.Error($"<color=red>キー「{key}」がすでに存在しています</color>\n{System.Environment.StackTrace}");
        dictionary[key] = value;
    }

    public static TValue CheckedAt<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary, TKey key)
    {
        if (!dictionary.ContainsKey(key))
            Log.Error(Missing(key));
        return dictionary[key];
    }

    /// <summary>The vector for a key; zero if the key is missing.</summary>
    public static Vector3 CheckedAt(this IReadOnlyDictionary<string, Vector3> dictionary, string key)
    {
        if (!dictionary.TryGetValue(key, out var vector))
            Log.Error(Missing(key));
        return vector;
    }

    /// <summary>The camera for a key; null if the key is missing.</summary>
    public static Camera? CheckedAt(this IReadOnlyDictionary<string, Camera> dictionary, string key)
    {
        if (!dictionary.TryGetValue(key, out var camera))
            Log.Error("CheckedAt:Camera:" + Missing(key));
        return camera;
    }

    /// <summary>Lists all keys in braces.</summary>
    public static string Dump<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary) =>
        $"{{{string.Join(',', dictionary.Keys)}}}";

    static string Missing<TKey>(TKey key) =>
        $"<color=red>キー「{key}」が見つかりません</color>\n{System.Environment.StackTrace}";
}
