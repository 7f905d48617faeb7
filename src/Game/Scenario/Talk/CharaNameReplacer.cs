namespace Nerith.ADV;

/// <summary>How the names of speakers are read.</summary>
public sealed class CharaNameReplacer : Component
{
    public const string Address = AssetPath.ASSET_BUNDLE + "Scenario/EventMacro/Prefab/CharaNameReplacer.prefab";

    [Authored] readonly List<NameReading> replaces = [];

    /// <summary>The reading in the running scenario; empty for a name that needs none.</summary>
    public static string RubyOf(string name) => ADVCmds.Reference?.CharaNameReplacer?.Replace(name) ?? "";

    public string Replace(string name) => replaces.Find(pair => pair.Key == name)?.Value ?? "";
}

[AuthoredRecord]
public sealed class NameReading
{
    [Authored] public string Key { get; set; } = "";

    [Authored] public string Value { get; set; } = "";
}
