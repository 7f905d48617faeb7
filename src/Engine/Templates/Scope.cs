namespace Nerith.Engine;

/// <summary>
/// What names mean in a piece of template: the values of its parameters, and the nodes that belong to the same file or
/// part.
/// </summary>
sealed class Scope
{
    readonly Dictionary<string, (string Text, Scope Origin)> values = [];

    /// <summary>
    /// An object that stands for the file or part in which the nodes are written. References prefer nodes of the same
    /// one.
    /// </summary>
    public object Writing { get; private init; } = new();

    /// <summary>
    /// Inside a part: the part, the element that uses it, and the scope of that element. Null elsewhere.
    /// </summary>
    public (Part Part, Markup Use, Scope Scope)? Used { get; private init; }

    public Dictionary<string, Part> Parts { get; private init; } = [];

    public static Scope Inside(Part part, Markup use, Scope scope) =>
        new() { Used = (part, use, scope), Parts = scope.Parts };

    /// <summary>A copy of the scope with one more name.</summary>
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
    /// Replaces each "{name}" in a text by its value. A text that is nothing but a parameter keeps the scope in which
    /// its value was given.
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

    /// <summary>Whether the scope lies inside a part. There, the part's own name means the component.</summary>
    public bool IsInside(string part)
    {
        for (var used = Used; used is { } use; used = use.Scope.Used)
            if (use.Part.Name == part)
                return true;
        return false;
    }
}
