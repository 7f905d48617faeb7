using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// How the interface looks: colours, kinds of text, styles of panels and controls. All of it comes from one file,
/// content/Theme/theme.xml, and is asked for by name.
/// </summary>
public sealed class Theme
{
    static Theme? current;

    readonly Dictionary<string, Color> colors = [];
    readonly Dictionary<string, TypeStyle> types = [];

    Theme(Markup file)
    {
        foreach (var part in file.Children)
            switch (part.Name)
            {
                case "Colors":
                    foreach (var (name, value, place) in part.Attributes)
                        colors[name] = value.StartsWith('#') && Engine.Color.TryParse(value, out var color) ? color : throw Wrong(place, $"\"{value}\" is not a colour such as #129AA2");
                    break;
                case "Type":
                    types[Text(part, "name")] = ReadType(part);
                    break;
                default:
                    throw Wrong(part.Place, $"the theme knows no {part.Name}");
            }
    }

    public static Theme Current => current ??= Read();

    public bool TryColor(string name, out Color color) => colors.TryGetValue(name, out color);

    public Color Color(string name) => Find(colors, name, "colour");

    public TypeStyle Type(string name) => Find(types, name, "kind of text");

    static Theme Read()
    {
        using var stream = File.OpenRead(ContentFolder.At("Theme/theme.xml"));
        return new Theme(Markup.Read(stream, "Theme/theme.xml"));
    }

    static T Find<T>(Dictionary<string, T> all, string name, string kind) => all.TryGetValue(name, out var found)
        ? found
        : throw new KeyNotFoundException($"The theme has no {kind} \"{name}\"{Faults.DidYouMean(name, all.Keys)}.");

    static TypeStyle ReadType(Markup markup)
    {
        // A line is 1.45 times as high as its characters unless the theme says otherwise.
        var size = Number(markup, "size");
        return new TypeStyle(
            Text(markup, "font", "sans"), (int)Number(markup, "weight", 400), size,
            Number(markup, "line", size * 1.45f) / size, Number(markup, "tracking", 0), Number(markup, "skew", 0));
    }

    static string Text(Markup markup, string attribute, string? otherwise = null) =>
        markup[attribute] ?? otherwise ?? throw Wrong(markup.Place, $"{markup.Name} needs {attribute}");

    static float Number(Markup markup, string attribute, float? otherwise = null)
    {
        if (markup[attribute] is null && otherwise is { } number)
            return number;
        var text = Text(markup, attribute);
        return float.TryParse(text, CultureInfo.InvariantCulture, out number) ? number : throw Wrong(markup.Place, $"{attribute}=\"{text}\" is no number");
    }

    static TemplateException Wrong(Place place, string what) => new([$"{place}: {what}"]);
}
