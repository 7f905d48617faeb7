/*
 * Turns the style elements of the theme into finished looks, one for each pair of style name and
 * state. Add copies what "like" names, lets Read lay the element's own attributes and parts over
 * that copy, and then has Make build the looks by passing every value through Set to the theme
 * words. The indexer only fetches what Add has stored. Values are resolved at that moment, so the
 * colours, fills, shadows and styles that a style names must have been read before it.
 */
namespace Nerith.Engine;

/// <summary>
/// The styles of panels and controls. A style can name another with "like" and lists only what differs from that;
/// elements named after states list what differs in them.
/// </summary>
sealed class StyleSheet(ThemeWords words, IReadOnlyDictionary<string, IconPaths> icons)
{
    /// <summary>
    /// Both arrays are indexed by the number of the ShapeState. Values stay as text beside the
    /// place they were written, so that a copied value which proves wrong is reported where it
    /// stands.
    /// </summary>
    sealed record Style(
        Dictionary<string, (string Value, SourceLocation Location)>[] States, List<Ornament>[] Ornaments, SourceLocation Location);

    /// <summary>
    /// Lower-case names in the order of the enum, so an index here is also the number of the state.
    /// </summary>
    static readonly string[] states = [.. Enum.GetNames<ShapeState>().Select(static name => name.ToLowerInvariant())];

    readonly Dictionary<string, Style> styles = [];
    readonly Dictionary<(string, ShapeState), Look> looks = [];

    public void Add(Markup markup)
    {
        var name = markup["name"] ?? throw new TemplateException(markup.Location, "a style needs a name");
        var model = markup["like"] is not { } like ? null : styles.GetValueOrDefault(like)
            ?? throw new TemplateException(markup.Location,
                $"no style above is called {like}{Faults.DidYouMean(like, styles.Keys)}");
        // Each dictionary and list is copied, so changes here do not reach the model. Attributes
        // then replace inherited ones of the same name, whereas parts are added after the
        // inherited ones.
        var style = new Style(
            [.. states.Select((_, i) => model is null ? [] : new Dictionary<string, (string, SourceLocation)>(model.States[i]))],
            [.. states.Select((_, i) => model is null ? [] : new List<Ornament>(model.Ornaments[i]))], markup.Location);
        Read(markup, style, 0);
        foreach (var child in markup.Children)
            if (child.Name != "part")
                Read(child, style, StateOf(child));
        // A later style of the same name replaces this one, but styles already copied from it keep
        // what they took. The loop below needs Normal to come first, because other states may
        // share its look.
        styles[name] = style;
        // Making each look now shows mistakes as soon as the theme is read. A state in which nothing differs has the normal one.
        foreach (var state in Enum.GetValues<ShapeState>())
            looks[(name, state)] = state != ShapeState.Normal && style.States[(int)state].Count + style.Ornaments[(int)state].Count == 0
                ? looks[(name, ShapeState.Normal)]
                : Make(style, state);
    }

    public Look this[string style, ShapeState state] => looks.TryGetValue((style, state), out var look)
        ? look
        : throw new KeyNotFoundException($"The theme has no style \"{style}\"{Faults.DidYouMean(style, styles.Keys)}.");

    /// <summary>
    /// Stores the values unread; an attribute that no style knows is only noticed when Make passes
    /// it to Set.
    /// </summary>
    void Read(Markup markup, Style style, int state)
    {
        foreach (var (name, value, location) in markup.Attributes)
            if (name is not ("name" or "like"))
                style.States[state][name] = (value, location);
        foreach (var part in markup.Children.Where(static child => child.Name == "part"))
            style.Ornaments[state].Add(ReadOrnament(part));
    }

    Look Make(Style style, ShapeState state)
    {
        var ornaments = state == ShapeState.Normal
            ? style.Ornaments[0]
            : [.. style.Ornaments[0], .. style.Ornaments[(int)state]];
        // The colour "text" must be known before the first style, even if that style sets its own
        // ink.
        var look = new Look { Ink = words.Color("text"), Ornaments = ornaments };
        var usual = style.States[0];
        var own = style.States[(int)state];
        // With fill and edge in the normal state and only fill in the hovered one, this applies
        // the normal edge, then the hovered fill. The overridden fill is never read again. For
        // Normal both dictionaries are the same, so each value is applied once.
        foreach (var (name, (value, location)) in usual.Where(entry => !own.ContainsKey(entry.Key)).Concat(own))
            try
            {
                look = Set(look, name, value);
            }
            catch (FormatException error)
            {
                throw new TemplateException(location, error.Message);
            }
        return look;
    }

    Look Set(Look look, string name, string value) => name switch
    {
        "shape" => look with { Outline = words.Outline(value) },
        "shadow" => look with { Shadow = words.Shadow(value) },
        "line" => look with { Line = words.Edge(value) },
        "rim" => look with { Rim = words.Edge(value) },
        "fill" => look with { Fill = words.Brush(value) },
        "planes" => look with { Planes = words.Planes(value) },
        "shine" => look with { Shine = words.Edge(value) },
        "veil" => look with { Veil = words.Brush(value) },
        "foot" => look with { Foot = words.Edge(value) },
        "edge" => look with { Edge = words.Edge(value) },
        "lining" => look with { Lining = words.Edge(value) },
        "icon" => look with { Icon = IconOf(value) },
        "tint" => look with { Tint = words.Color(value) },
        "shift" => look with { Shift = AuthoredText.Read<Vector2>(value) },
        "scale" => look with { Scale = ThemeWords.Number(value) },
        "ink" => look with { Ink = words.Color(value) },
        "contour" => look with { Contour = words.Edge(value) },
        "content" => look with { Content = ThemeWords.Number(value) },
        _ => throw new FormatException($"a style has no \"{name}\"")
    };

    IconPaths IconOf(string name) =>
        icons.GetValueOrDefault(name)
            ?? throw new FormatException($"there is no icon \"{name}\"{Faults.DidYouMean(name, icons.Keys)}");

    /// <summary>
    /// The match is case-sensitive: "hovered" gives 1, "Hovered" is refused.
    /// </summary>
    static int StateOf(Markup markup)
    {
        var state = Array.IndexOf(states, markup.Name);
        if (state < 0)
            throw new TemplateException(markup.Location,
                $"{markup.Name} is not a state{Faults.DidYouMean(markup.Name, states)}");
        return state;
    }

    /// <summary>
    /// The style of a part is kept as a name and not looked up here, so it may stand further down
    /// in the theme.
    /// </summary>
    static Ornament ReadOrnament(Markup markup)
    {
        try
        {
            Vector2 Read(string name, string otherwise) => AuthoredText.Read<Vector2>(markup[name] ?? otherwise);
            return new Ornament(markup["style"] ?? throw new FormatException("a part needs a style"), Read("at", "0.5"),
                Read("offset", "0"), Read("size", "0"), Read("share", "0"));
        }
        catch (FormatException error)
        {
            throw new TemplateException(markup.Location, error.Message);
        }
    }
}
