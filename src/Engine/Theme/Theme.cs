using System.Xml.Linq;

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

    Theme(ThemeFile file)
    {
        foreach (var (name, value) in file.Root.Element("Colors")!.Attributes().Select(attribute => (attribute.Name.LocalName, attribute.Value)))
            colors[name] = Engine.Color.Parse(value);
        foreach (var element in file.Root.Elements("Type"))
            types[file.Text(element, "name")] = ReadType(file, element);
    }

    public static Theme Current => current ??= new Theme(new ThemeFile(Path.Combine(ThemeFolder.Path, "theme.xml")));

    public bool TryColor(string name, out Color color) => colors.TryGetValue(name, out color);

    public Color Color(string name) => Find(colors, name, "colour");

    public TypeStyle Type(string name) => Find(types, name, "kind of text");

    static T Find<T>(Dictionary<string, T> all, string name, string kind) => all.TryGetValue(name, out var found)
        ? found
        : throw new KeyNotFoundException($"The theme has no {kind} \"{name}\"; there are {string.Join(", ", all.Keys)}.");

    static TypeStyle ReadType(ThemeFile file, XElement element)
    {
        // A line is 1.45 times as high as its characters unless the theme says otherwise.
        var size = file.Number(element, "size");
        return new TypeStyle(
            file.Text(element, "font", "sans"), (int)file.Number(element, "weight", 400), size,
            file.Number(element, "line", size * 1.45f) / size, file.Number(element, "tracking", 0), file.Number(element, "skew", 0));
    }
}
