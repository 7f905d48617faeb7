namespace Nerith.Util.Extension;

/// <summary>Dictionary access that logs a missing or doubled key with the place that asked.</summary>
public static class ExtendedDictionary
{
    /// <summary>The new value wins over one that is there.</summary>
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

    /// <summary>Zero for a missing key.</summary>
    public static Vector3 CheckedAt(this IReadOnlyDictionary<string, Vector3> dictionary, string key)
    {
        if (!dictionary.TryGetValue(key, out var vector))
            Log.Error(Missing(key));
        return vector;
    }

    /// <summary>None for a missing key.</summary>
    public static Camera? CheckedAt(this IReadOnlyDictionary<string, Camera> dictionary, string key)
    {
        if (!dictionary.TryGetValue(key, out var camera))
            Log.Error("CheckedAt:Camera:" + Missing(key));
        return camera;
    }

    /// <summary>The keys, in braces.</summary>
    public static string Dump<TKey, TValue>(this IReadOnlyDictionary<TKey, TValue> dictionary) =>
        $"{{{string.Join(',', dictionary.Keys)}}}";

    static string Missing<TKey>(TKey key) =>
        $"<color=red>キー「{key}」が見つかりません</color>\n{System.Environment.StackTrace}";
}
