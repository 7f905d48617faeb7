/*
 * Holds the theme as dictionaries that are filled once, in the constructor, and then only
 * searched. Current reads the files at its first use; Reload builds a whole new theme when content
 * changes, swaps it in and tells the graphics. The constructor goes through the elements in file
 * order, and its ThemeWords looks names up in the same dictionaries that are being filled. An
 * entry can therefore use only what was read before it.
 */
using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// How the interface looks: colours, text styles, and styles of panels and controls, all of them found by name. They
/// come from content/Theme: first theme.xml, then the other files beside it, and the icons.
/// </summary>
public sealed class Theme
{
    static Theme? current;

    readonly Dictionary<string, Color> colors = [];
    readonly Dictionary<string, Brush> fills = [];
    readonly Dictionary<string, Shadow> shadows = [];
    readonly Dictionary<string, TypeStyle> types = [];
    readonly Dictionary<string, float> times = [];
    readonly Dictionary<string, IconPaths> icons;
    readonly StyleSheet styles;

    /// <summary>
    /// The words get the dictionaries while these are still empty and see each entry as soon as it
    /// is added. A name is replaced by its value at once, so giving a colour again further down
    /// does not change the fills and styles above.
    /// </summary>
    Theme(IEnumerable<Markup> files, Dictionary<string, IconPaths> icons)
    {
        this.icons = icons;
        var words = new ThemeWords(colors, fills, shadows);
        styles = new StyleSheet(words, icons);
        foreach (var part in files.SelectMany(static file => file.Children))
            switch (part.Name)
            {
                case "Colors":
                    ReadAll(part, colors, words.Color);
                    break;
                case "Fills":
                    ReadAll(part, fills, text => words.Brush(text)!);
                    break;
                case "Shadows":
                    ReadAll(part, shadows, words.Shadow);
                    break;
                case "Times":
                    ReadAll(part, times, ThemeWords.Number);
                    break;
                case "Type":
                    types[Text(part, "name")] = ReadType(part, words);
                    break;
                case "Style":
                    styles.Add(part);
                    break;
                default:
                    throw new TemplateException(part.Location, $"the theme knows no {part.Name}");
            }
    }

    /// <summary>
    /// Runs once, before the first use of the class, so Reload is subscribed a single time.
    /// </summary>
    static Theme() => Authors.ContentChanged += Reload;

    /// <summary>
    /// If reading fails, the exception reaches the caller and the field stays null, so the next
    /// access tries again.
    /// </summary>
    public static Theme Current => current ??= Read();

    public bool TryColor(string name, out Color color) => colors.TryGetValue(name, out color);

    public Color Color(string name) => Find(colors, name, "colour");

    public TypeStyle Type(string name) => Find(types, name, "kind of text");

    /// <summary>The seconds that a kind of movement takes.</summary>
    public float Time(string name) => Find(times, name, "time");

    internal Look Look(string style, ShapeState state) => styles[style, state];

    internal IconPaths Icon(string name) => Find(icons, name, "icon");

    static Theme Read()
    {
        // The order decides which names a file can use. From buttons.xml, panels.xml and theme.xml
        // comes theme.xml, buttons.xml, panels.xml: Distinct drops the second theme.xml. Each file
        // is opened only when the constructor gets to it.
        var areas = Directory.EnumerateFiles(ContentFolder.At("Theme"), "*.xml")
            .Select(static path => Path.GetFileName(path)).Order();
        return new Theme(areas.Prepend("theme.xml").Distinct().Select(ReadFile),
            IconPaths.ReadAll(ContentFolder.At("Theme/icons.json")));
    }

    static Markup ReadFile(string name)
    {
        using var stream = File.OpenRead(ContentFolder.At($"Theme/{name}"));
        return Markup.Read(stream, $"Theme/{name}");
    }

    /// <summary>Shows a theme that was saved while the game runs. If it has mistakes, the former one stays.</summary>
    static void Reload()
    {
        try
        {
            // Assigned only after the whole theme has been read, so a failure halfway leaves the
            // former one untouched.
            current = Read();
        }
        catch (Exception error) when (error is TemplateException or IOException)
        {
            Log.Error(error);
            return;
        }
        // The new theme is already current here, so graphics that ask for it get the new values.
        // Inactive ones are included, or they would miss the change.
        foreach (var graphic in Scenes.FindAll<Graphic>(inactive: true))
            graphic.TakeTheme();
    }

    static T Find<T>(Dictionary<string, T> all, string name, string kind) => all.TryGetValue(name, out var found)
        ? found
        : throw new KeyNotFoundException($"The theme has no {kind} \"{name}\"{Faults.DidYouMean(name, all.Keys)}.");

    /// <summary>
    /// Each attribute is an entry, stored before the next is read. In one Colors element,
    /// accent="gold" therefore works if gold stands before it. A name given again takes the later
    /// value.
    /// </summary>
    static void ReadAll<T>(Markup markup, Dictionary<string, T> all, Func<string, T> read)
    {
        foreach (var (name, value, location) in markup.Attributes)
            try
            {
                all[name] = read(value);
            }
            catch (FormatException error)
            {
                throw new TemplateException(location, error.Message);
            }
    }

    static TypeStyle ReadType(Markup markup, ThemeWords words)
    {
        // A line is 1.45 times as high as its characters unless the theme says otherwise.
        var size = Number(markup, "size");
        try
        {
            return new TypeStyle(
                Text(markup, "font", "sans"), (int)Number(markup, "weight", 400), size,
                Number(markup, "line", size * 1.45f) / size,
                Number(markup, "tracking", 0), Number(markup, "skew", 0), Number(markup, "drop", 0.37f))
            {
                Ink = markup["ink"] is { } ink ? words.Color(ink) : null,
                Fill = words.Brush(Text(markup, "fill", "none")),
                Contour = words.Edge(Text(markup, "contour", "none")),
                Shadow = words.Shadow(Text(markup, "shadow", "none"))
            };
        }
        catch (FormatException error)
        {
            throw new TemplateException(markup.Location, error.Message);
        }
    }

    static string Text(Markup markup, string attribute, string? otherwise = null) =>
        markup[attribute] ?? otherwise ?? throw new TemplateException(markup.Location, $"{markup.Name} needs {attribute}");

    /// <summary>
    /// The fallback serves only for a missing attribute; one that cannot be read is a mistake.
    /// Unlike ThemeWords.Number, this takes no percentages.
    /// </summary>
    static float Number(Markup markup, string attribute, float? otherwise = null)
    {
        if (markup[attribute] is null && otherwise is { } number)
            return number;
        var text = Text(markup, attribute);
        return float.TryParse(text, CultureInfo.InvariantCulture, out number)
            ? number
            : throw new TemplateException(markup.Location, $"{attribute}=\"{text}\" is not a number");
    }
}
