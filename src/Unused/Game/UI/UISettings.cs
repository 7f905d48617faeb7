namespace Nerith.UI;

/// <summary>Maps the fonts of <see cref="FontType"/> to the theme's text styles.</summary>
public sealed class UISettings : Component
{
    [Authored] readonly List<FontConfig> fontConfigs = [];

    public FontConfig? GetFontConfig(FontType type) => fontConfigs.Find(config => config.GetEnumType() == type);

    public string? GetFont(FontType type) => GetFontConfig(type)?.Font;
}

/// <summary>A setting for one value of an enumeration. The value is given by its name.</summary>
[AuthoredRecord]
public abstract class ConfigBase<T> where T : struct, Enum
{
    [Authored] public string Type { get; set; } = "";

    /// <summary>The value; an unknown name gives the value 0.</summary>
    public T GetEnumType() => Enum.TryParse<T>(Type, out var value) ? value : default;
}

public sealed class FontConfig : ConfigBase<FontType>
{
    /// <summary>The name of a text style of the theme.</summary>
    [Authored] public string Font { get; set; } = "";
}
