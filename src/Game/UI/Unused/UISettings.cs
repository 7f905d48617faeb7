namespace Nerith.UI;

/// <summary>Which kind of text of the theme stands for each kind of font.</summary>
public sealed class UISettings : Component
{
    [Authored] readonly List<FontConfig> fontConfigs = [];

    public FontConfig? GetFontConfig(FontType type) => fontConfigs.Find(config => config.GetEnumType() == type);

    public string? GetFont(FontType type) => GetFontConfig(type)?.Font;
}

/// <summary>A setting that belongs to the value of an enumeration, which it names.</summary>
[AuthoredRecord]
public abstract class ConfigBase<T> where T : struct, Enum
{
    [Authored] public string Type { get; set; } = "";

    /// <summary>A name that the enumeration lacks counts as its value 0.</summary>
    public T GetEnumType() => Enum.TryParse<T>(Type, out var value) ? value : default;
}

public sealed class FontConfig : ConfigBase<FontType>
{
    /// <summary>A kind of text of the theme.</summary>
    [Authored] public string Font { get; set; } = "";
}
