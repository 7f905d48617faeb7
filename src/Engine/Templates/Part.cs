namespace Nerith.Engine;

/// <summary>
/// A piece of template with a name, used like an element of its own: <c>&lt;part name="Sheet" title=""&gt;</c> around one
/// element. Its other attributes are its parameters with their defaults; those in <c>needs</c> must be given.
/// </summary>
sealed class Part
{
    static readonly string[] own = ["name", "needs"];

    public Part(Markup markup)
    {
        Name = markup["name"] ?? throw Fault(markup, "a part needs a name");
        Parameters = markup.Attributes.Where(attribute => !own.Contains(attribute.Name))
            .ToDictionary(attribute => attribute.Name, attribute => (string?)attribute.Value);
        foreach (var needed in (markup["needs"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Parameters[needed] = null;
        Root = markup.Children is [{ IsThing: true } root]
            ? root
            : throw Fault(markup, $"the part {Name} must hold exactly one element");
        Slots = SlotsIn(Root).ToHashSet();
    }

    public string Name { get; }

    /// <summary>The default value of each parameter; null if it must be given.</summary>
    public Dictionary<string, string?> Parameters { get; }

    public Markup Root { get; }

    /// <summary>
    /// The names of the slots for content. The slot without a name takes whatever is not put into another.
    /// </summary>
    public HashSet<string> Slots { get; }

    /// <summary>The parts that a file declares: one, or several in an element <c>parts</c>.</summary>
    public static IEnumerable<Part> In(Markup file) => file.Name switch
    {
        "part" => [new Part(file)],
        "parts" => file.Children.Select(child => child.Name == "part" ? new Part(child) : throw Fault(child, "only parts may stand here")),
        _ => throw Fault(file, "a file of parts begins with part or parts")
    };

    static IEnumerable<string> SlotsIn(Markup markup) =>
        markup.Children.SelectMany(child => child.Name == "slot" ? SlotsIn(child).Append(child["name"] ?? "") : SlotsIn(child));

    static TemplateException Fault(Markup markup, string text) => new(markup.Location, text);
}
