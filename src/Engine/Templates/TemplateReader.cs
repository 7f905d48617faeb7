/*
 * Builds a tree of nodes from markup, from the outside in. Build repeats an element for each turn,
 * and BuildOne drops it or passes it to Make, CopyTemplate or Expand, depending on whether its
 * name means a component, a copy or a part. Each of these describes its node first and then builds
 * the children through BuildAll, which calls Build again. Scopes keep the names of a part apart
 * from those of its user. Faults are gathered with their locations, and the objects made are
 * registered with the binder.
 */
using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// Builds the sleeping nodes that a template describes. An element with a capital letter stands for a node with the
/// component, or for the part, of its name; one with a small letter for a field of the node it stands in.
/// </summary>
sealed partial class TemplateReader(Faults faults, Func<string, Part?> parts, Binder binder)
{
    /// <summary>
    /// Member offers these as suggestions for a mistyped name. What is accepted is decided in
    /// SetOnNode, so a new case there needs its name here as well.
    /// </summary>
    static readonly string[] nodeAttributes =
        ["name", "tag", "layer", "active", "position", "angles", "scale", "with", "each", "if", .. Placement.Names];

    /// <summary>
    /// Entries outlast one call of Describe, because the outermost node of a part is described
    /// twice: by the part and by the element that uses it.
    /// </summary>
    readonly Dictionary<Scenode, Placement> placements = [];

    /// <summary>Builds an element; several times where it says <c>each="1..5"</c>, with the value in "{each}".</summary>
    public void Build(Markup element, Scenode? parent, Scope scope, List<Scenode>? roots = null)
    {
        foreach (var turn in Turns(element, scope))
            if (BuildOne(element, parent, turn) is { } node)
                roots?.Add(node);
    }

    /// <summary>
    /// Without "each" the element has one turn in its own scope. A faulty "each" gives no turns, so
    /// nothing is built.
    /// </summary>
    IEnumerable<Scope> Turns(Markup element, Scope scope) => element["each"] is { } each
        ? (faults.Try(element.Location, () => Each(scope.Fill(each).Text)) ?? []).Select(value => scope.With("each", value))
        : [scope];

    /// <summary>"1..5" counts; anything else is a list with commas.</summary>
    static IReadOnlyList<string> Each(string text)
    {
        // Signs and blanks are refused in the numbers, so "-1..3" is read as a list.
        if (text.Split("..") is not [var first, var last]
            || !int.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out var from)
            || !int.TryParse(last, NumberStyles.None, CultureInfo.InvariantCulture, out var to))
            return AuthoredText.Split(text);
        // "1..5" gives 5 - 1 + 1 = 5 numbers; "5..1" would give -3, which is raised to 0, so
        // nothing is built.
        var numbers = Enumerable.Range(from, Math.Max(0, to - from + 1));
        return [.. numbers.Select(number => number.ToString(CultureInfo.InvariantCulture))];
    }

    Scenode? BuildOne(Markup element, Scenode? parent, Scope scope)
    {
        // The condition is filled once per turn and may use "{each}". Empty, "false" or faulty
        // leaves the element out; any other text, even "0", builds it.
        if (element["if"] is { } condition
            && faults.Try(element.Location, () => scope.Fill(condition).Text) is null or "" or "false")
            return null;
        // Inside a part its own name means the component; otherwise a part Button that holds a
        // Button would expand without end. Parts in the scope go before those from the shared
        // lookup.
        var part = scope.IsInside(element.Name) ? null : scope.Parts.GetValueOrDefault(element.Name) ?? parts(element.Name);
        return part is null ? Make(element, parent, scope) : Expand(part, element, parent, scope);
    }

    Scenode? Make(Markup element, Scenode? parent, Scope scope)
    {
        if (element.Name == "Copy")
            return CopyTemplate(element, parent, scope);
        // "Node" has no type and no fault. For any other name, null means that the fault is
        // reported, and the element is dropped with its children.
        var type = element.Name == "Node" ? null : faults.Try(element.Location, () => FindType(element.Name));
        if (type is null && element.Name != "Node")
            return null;
        // This is read before the transform is made, since one of these components may need a
        // Quadnode.
        var with = With(element, scope);
        var isElement = parent?.Transform is Quadnode || element["at"] is not null || element["fill"] is not null
            || NeedsQuad(type) || with.Any(entry => NeedsQuad(entry.Type));
        var transform = isElement ? new Quadnode() : new Transform();
        // An element may name a kind of transform itself. It then becomes the node's transform,
        // and the check further down keeps it from being added a second time.
        if (type?.IsAssignableTo(typeof(Transform)) == true)
            transform = (Transform)New(type);
        var layer = parent?.Layer ?? (transform is Quadnode ? Layers.Interface : Layers.Default);
        var node = new Scenode(element.Name, transform) { Layer = layer };
        if (parent is not null)
            node.Attach(parent);
        binder.Register(node, scope, element.Location);
        binder.Register(transform, scope, element.Location);
        if (type is not null && type != transform.GetType())
            Add(node, type, scope, element.Location);
        // The children come after the description because they take their layer from this node.
        Describe(element, node, scope, [], with);
        BuildAll(element.Children, node, scope);
        return node;
    }

    /// <summary>Puts a copy of another template or of a model here: <c>&lt;Copy of="Figures/riese"/&gt;</c>.</summary>
    Scenode? CopyTemplate(Markup element, Scenode? parent, Scope scope)
    {
        // Evaluated inside the Try below, so a missing "of" is reported at the element.
        string Original() => scope.Fill(element["of"] ?? throw new FormatException("Copy needs of=\"…\"")).Text;
        if (faults.Try(element.Location, () => binder.Load(typeof(Scenode), Original())) is not Scenode template)
            return null;
        var node = Cloning.Copy(template);
        if (parent is not null)
            node.Attach(parent);
        // The nodes of the copy get a scope of their own, apart from the names in this file. The
        // outermost is then registered with the element's scope, as it stands for the element
        // here.
        var elsewhere = new Scope();
        foreach (var below in node.Tree())
            binder.Register(below, elsewhere, element.Location);
        binder.Register(node, scope, element.Location);
        Describe(element, node, scope, ["of"], With(element, scope));
        BuildAll(element.Children, node, scope);
        return node;
    }

    /// <summary>
    /// Builds what a part holds, then lets the element that uses it change and add to its outermost node.
    /// </summary>
    Scenode? Expand(Part part, Markup use, Scenode? parent, Scope scope)
    {
        // The new scope starts without values, so a part sees its parameters and none of the names
        // around its use.
        var inside = Scope.Inside(part, use, scope);
        foreach (var (name, standard) in part.Parameters)
        {
            // The attribute goes first, then the text between the tags for "text", then the
            // default. A needed parameter has null as its default, and without a value the whole
            // use is dropped.
            var given = use[name];
            // The text of an element is written between its tags.
            if (given is null && name == "text" && use.Text.Length > 0)
                given = use.Text;
            if (given is not null)
                faults.Try(use.Location, () =>
                {
                    // The value is filled in the scope of the user, and its origin is kept so that
                    // a reference in it still points there.
                    var (text, origin) = scope.Fill(given);
                    inside.Set(name, text, origin);
                });
            else if (standard is not null)
                inside.Set(name, standard, inside);
            else
            {
                faults.Add(use.Location, $"{part.Name} needs {name}=\"…\"");
                return null;
            }
        }
        if (BuildOne(part.Root, parent, inside) is not { } node)
            return null;
        // The node takes the name of the part unless the part's root has one. This comes before
        // Describe, so a "name" on the use still wins.
        if (part.Root["name"] is null)
            node.Name = use.Name;
        binder.Register(node, scope, use.Location);
        Describe(use, node, scope, part.Parameters.Keys, With(use, scope), part.Slots);
        // With a nameless slot the children were already built by FillSlot; building them here
        // would make them twice.
        if (!part.Slots.Contains(""))
            BuildAll(use.Children, node, scope);
        return node;
    }

    void BuildAll(List<Markup> children, Scenode node, Scope scope)
    {
        foreach (var child in children)
            if (child.IsThing)
                Build(child, node, scope);
            else if (child.Name == "slot")
                FillSlot(child, node, scope);
    }

    /// <summary>
    /// A nameless slot gets all children of the use, a named one those inside the first child of
    /// that name, or null if there is none.
    /// </summary>
    static List<Markup>? Given(Markup slot, Markup use) =>
        slot["name"] is { } name ? use.Children.Find(child => child.Name == name)?.Children : use.Children;

    /// <summary>Builds the content that the user of a part has put into a slot, or else the slot's own.</summary>
    void FillSlot(Markup slot, Scenode node, Scope scope)
    {
        if (scope.Used is not { } used)
        {
            faults.Add(slot.Location, "only a part has slots");
            return;
        }
        // Content counts only if it holds an object or a slot; a use with nothing but fields
        // leaves the slot's own content in place. It is built in the user's scope, so a slot
        // within it is filled by the user of the part around it.
        var content = Given(slot, used.Use);
        if (content?.Exists(child => child.IsThing || child.Name == "slot") == true)
            BuildAll(content, node, used.Scope);
        else
            BuildAll(slot.Children, node, scope);
    }

    /// <summary>
    /// The components that an attribute such as <c>with="CanvasGroup {view}"</c> asks for, each with the place that
    /// named it.
    /// </summary>
    List<(Type Type, Scope Origin)> With(Markup element, Scope scope)
    {
        var types = new List<(Type, Scope)>();
        foreach (var word in (element["with"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            faults.Try(element.Location, () =>
            {
                // A parameter with an empty value asks for nothing, which lets a part leave a
                // component optional. Words are split before filling, so one parameter can name
                // one component only.
                var (name, origin) = scope.Fill(word);
                if (name.Length > 0)
                    types.Add((FindType(name), origin));
            });
        return types;
    }

    void AddAll(Markup element, Scenode node, Scope scope)
    {
        // Adds a new component for each child, even if the node has one of that type, unlike the
        // attribute "with".
        foreach (var child in element.Children)
            faults.Try(child.Location, () => Fill(Add(node, FindType(child.Name), scope, child.Location), child, scope, node));
    }

    Component Add(Scenode node, Type type, Scope scope, SourceLocation location)
    {
        var component = (Component)New(type);
        node.Attach(component);
        binder.Register(component, scope, location);
        return component;
    }

    Type FindType(string name) => TypeNames.Find(name, typeof(Component))
        ?? throw new FormatException($"there is no part or component \"{name}\""
            + Faults.DidYouMean(name, TypeNames.All(typeof(Component)).Concat(["Node", "Copy"])));

    /// <summary>
    /// The attribute also counts when a base class carries it; no type at all gives false.
    /// </summary>
    static bool NeedsQuad(Type? type) => type?.IsDefined(typeof(OnQuadAttribute), true) == true;

    static object New(Type type) => AuthoredType.Of(type).New?.Invoke()
        ?? throw new FormatException($"{type.Name} needs a constructor without arguments to be used here");

    /// <summary>A layer's number or its name in <see cref="Layers"/>.</summary>
    static int Layer(string text)
    {
        // Names go before numbers and ignore case, so "interface" finds Interface. Numbers run
        // from 0 to 31, as a sign is refused and 32 is too large.
        var names = typeof(Layers).GetFields().Where(field => field.FieldType == typeof(int)).ToList();
        if (names.Find(field => field.Name.Equals(text, StringComparison.OrdinalIgnoreCase)) is { } named)
            return (int)named.GetValue(null)!;
        if (int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < 32)
            return number;
        throw new FormatException($"\"{text}\" is not a layer{Faults.DidYouMean(text, names.Select(field => Small(field.Name)))}");
    }
}
