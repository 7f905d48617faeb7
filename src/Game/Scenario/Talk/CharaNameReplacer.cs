namespace Nerith.ADV;

/// <summary>The readings that are shown above the names of speakers.</summary>
public sealed class CharaNameReplacer : Component
{
    public const string Address = AssetPath.ASSET_BUNDLE + "Scenario/EventMacro/Prefab/CharaNameReplacer.prefab";

    [Authored] readonly List<NameReading> replaces = [];

    /// <summary>The reading of a name in the running scenario; empty if it has none.</summary>
    public static string RubyOf(string name) => ADVCmds.Reference?.CharaNameReplacer?.Replace(name) ?? "";

    public string Replace(string name) => replaces.Find(pair => pair.Key == name)?.Value ?? "";
}

[AuthoredRecord]
public sealed class NameReading
{
    [Authored] public string Key { get; set; } = "";

    [Authored] public string Value { get; set; } = "";
}
