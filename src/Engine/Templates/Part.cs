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
        Root = markup.Children is [{ IsThing: true } root] ? root : throw Fault(markup, $"the part {Name} must hold exactly one element");
        Slots = SlotsIn(Root).ToHashSet();
    }

    public string Name { get; }

    /// <summary>What each parameter is when it is not given; null where it must be.</summary>
    public Dictionary<string, string?> Parameters { get; }

    public Markup Root { get; }

    /// <summary>The names of the places for content; the one without a name takes all that is not put elsewhere.</summary>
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

    static TemplateException Fault(Markup markup, string text) => new([$"{markup.Place}: {text}"]);
}

/// <summary>What names in a stretch of template mean: the parameters, and which nodes were written in the same place.</summary>
sealed class Scope
{
    readonly Dictionary<string, (string Text, Scope Origin)> values = [];

    /// <summary>Stands for the file or part that was written as one; references prefer nodes of their own.</summary>
    public object Writing { get; private init; } = new();

    /// <summary>The part this is the inside of, and the element that uses it, with the names that count there.</summary>
    public (Part Part, Markup Use, Scope Scope)? Used { get; private init; }

    public Dictionary<string, Part> Parts { get; private init; } = [];

    public static Scope Inside(Part part, Markup use, Scope scope) => new() { Used = (part, use, scope), Parts = scope.Parts };

    /// <summary>The same place, with one more name.</summary>
    public Scope With(string name, string value)
    {
        var scope = new Scope { Writing = Writing, Used = Used, Parts = Parts };
        foreach (var (key, entry) in values)
            scope.values[key] = entry;
        scope.Set(name, value, this);
        return scope;
    }

    public void Set(string name, string text, Scope origin) => values[name] = (text, origin);

    /// <summary>
    /// Puts the values of "{name}" into a text. A text that is nothing but a parameter means what it meant where it was given.
    /// </summary>
    public (string Text, Scope Origin) Fill(string text)
    {
        if (!text.Contains('{'))
            return (text, this);
        if (text[0] == '{' && text.IndexOf('}') == text.Length - 1 && values.TryGetValue(text[1..^1], out var whole))
            return whole;
        var filled = new System.Text.StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            var end = text[i] == '{' ? text.IndexOf('}', i) : -1;
            // "{0:00}" and the like are formats for the game.
            if (end < 0 || !char.IsAsciiLetter(text[i + 1]))
            {
                filled.Append(text[i]);
                continue;
            }
            var name = text[(i + 1)..end];
            filled.Append(values.TryGetValue(name, out var value) ? value.Text
                : throw new FormatException($"nothing here is called {{{name}}}{Faults.DidYouMean(name, values.Keys)}"));
            i = end;
        }
        return (filled.ToString(), this);
    }

    /// <summary>Whether the place lies inside a part, where the part's own name means the component.</summary>
    public bool IsInside(string part)
    {
        for (var used = Used; used is { } use; used = use.Scope.Used)
            if (use.Part.Name == part)
                return true;
        return false;
    }
}
