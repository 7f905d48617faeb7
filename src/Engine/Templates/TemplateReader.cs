using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// Builds the sleeping nodes that a template describes. An element with a capital letter stands for a node with the
/// component, or for the part, of its name; one with a small letter for a field of the node it stands in.
/// </summary>
sealed class TemplateReader(Faults faults, Func<string, Part?> parts, Binder binder)
{
    static readonly string[] nodeAttributes = ["name", "tag", "layer", "active", "position", "angles", "scale", "with", "each", "if", .. Placement.Names];

    readonly Dictionary<Scenode, Placement> placements = [];

    /// <summary>Builds an element; several times where it says <c>each="1..5"</c>, with the value in "{each}".</summary>
    public void Build(Markup element, Scenode? parent, Scope scope, List<Scenode>? roots = null)
    {
        IEnumerable<Scope> scopes = element["each"] is { } each
            ? (Try(element.Place, () => Each(scope.Fill(each).Text)) ?? []).Select(value => scope.With("each", value))
            : [scope];
        foreach (var place in scopes)
            if (BuildOne(element, parent, place) is { } node)
                roots?.Add(node);
    }

    /// <summary>"1..5" counts; anything else is a list with commas.</summary>
    static IReadOnlyList<string> Each(string text) =>
        text.Split("..") is [var first, var last]
            && int.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out var from)
            && int.TryParse(last, NumberStyles.None, CultureInfo.InvariantCulture, out var to)
        ? [.. Enumerable.Range(from, Math.Max(0, to - from + 1)).Select(number => number.ToString(CultureInfo.InvariantCulture))]
        : AuthoredText.Split(text);

    Scenode? BuildOne(Markup element, Scenode? parent, Scope scope)
    {
        if (element["if"] is { } condition && Try(element.Place, () => scope.Fill(condition).Text) is null or "" or "false")
            return null;
        var part = scope.IsInside(element.Name) ? null : scope.Parts.GetValueOrDefault(element.Name) ?? parts(element.Name);
        return part is null ? Make(element, parent, scope) : Expand(part, element, parent, scope);
    }

    Scenode? Make(Markup element, Scenode? parent, Scope scope)
    {
        if (element.Name == "Copy")
            return CopyTemplate(element, parent, scope);
        var type = element.Name == "Node" ? null : Try(element.Place, () => FindType(element.Name));
        if (type is null && element.Name != "Node")
            return null;
        var with = With(element, scope);
        var transform = type?.IsAssignableTo(typeof(Transform)) == true ? (Transform)New(type)
            : parent?.Transform is Quadnode || element["at"] is not null || element["fill"] is not null || NeedsQuad(type) || with.Any(entry => NeedsQuad(entry.Type))
                ? new Quadnode()
                : new Transform();
        var node = new Scenode(element.Name, transform) { Layer = parent?.Layer ?? (transform is Quadnode ? Layers.Interface : Layers.Default) };
        if (parent is not null)
            node.Attach(parent);
        binder.Know(node, scope, element.Place);
        binder.Know(transform, scope, element.Place);
        if (type is not null && type != transform.GetType())
            Add(node, type, scope, element.Place);
        Describe(element, node, scope, [], with);
        BuildAll(element.Children, node, scope);
        return node;
    }

    /// <summary>Puts a copy of another template or of a model here: <c>&lt;Copy of="Figures/riese"/&gt;</c>.</summary>
    Scenode? CopyTemplate(Markup element, Scenode? parent, Scope scope)
    {
        if (Try(element.Place, () => binder.Load(typeof(Scenode), scope.Fill(element["of"] ?? throw new FormatException("Copy needs of=\"…\"")).Text)) is not Scenode template)
            return null;
        var node = Cloning.Copy(template);
        if (parent is not null)
            node.Attach(parent);
        var elsewhere = new Scope();
        foreach (var below in node.Tree())
            binder.Know(below, elsewhere, element.Place);
        binder.Know(node, scope, element.Place);
        Describe(element, node, scope, ["of"], With(element, scope));
        BuildAll(element.Children, node, scope);
        return node;
    }

    /// <summary>Builds what a part holds, then lets the element that uses it change and add to its outermost node.</summary>
    Scenode? Expand(Part part, Markup use, Scenode? parent, Scope scope)
    {
        var inside = Scope.Inside(part, use, scope);
        foreach (var (name, standard) in part.Parameters)
            if ((use[name] ?? (name == "text" && use.Text.Length > 0 ? use.Text : null)) is { } given)
                Try(use.Place, () =>
                {
                    var (text, origin) = scope.Fill(given);
                    inside.Set(name, text, origin);
                    return text;
                });
            else if (standard is not null)
                inside.Set(name, standard, inside);
            else
            {
                faults.Add(use.Place, $"{part.Name} needs {name}=\"…\"");
                return null;
            }
        if (BuildOne(part.Root, parent, inside) is not { } node)
            return null;
        if (part.Root["name"] is null)
            node.Name = use.Name;
        binder.Know(node, scope, use.Place);
        Describe(use, node, scope, part.Parameters.Keys, With(use, scope), part.Slots);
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

    /// <summary>What the user of a part has put into it, or else what the slot itself holds.</summary>
    void FillSlot(Markup slot, Scenode node, Scope scope)
    {
        if (scope.Used is not { } used)
        {
            faults.Add(slot.Place, "only a part has slots");
            return;
        }
        var content = slot["name"] is { } name ? used.Use.Children.Find(child => child.Name == name)?.Children : used.Use.Children;
        if (content?.Exists(child => child.IsThing || child.Name == "slot") == true)
            BuildAll(content, node, used.Scope);
        else
            BuildAll(slot.Children, node, scope);
    }

    /// <summary>Applies attributes, text and small elements to a node and its components.</summary>
    void Describe(Markup element, Scenode node, Scope scope, ICollection<string> parameters, List<(Type Type, Scope Origin)> with, ICollection<string>? slots = null)
    {
        foreach (var (type, origin) in with)
            if (!node.Components.Any(type.IsInstanceOfType))
                Add(node, type, origin, element.Place);
        foreach (var (name, value, place) in element.Attributes)
            if (!parameters.Contains(name))
                Try(place, () =>
                {
                    var (text, origin) = scope.Fill(value);
                    return SetOnNode(node, name, text, origin, place);
                });
        if (element.Text.Length > 0 && !parameters.Contains("text"))
            Try(element.Place, () => SetOnNode(node, HasField(node, "text") ? "text" : "value", scope.Fill(element.Text).Text, scope, element.Place));
        if (placements.TryGetValue(node, out var placement))
            placement.Apply((Quadnode)node.Transform);
        foreach (var child in element.Children)
            if (!child.IsThing && child.Name is not ("slot" or "part") && slots?.Contains(child.Name) != true)
                Try(child.Place, () => child.Name == "with" ? AddAll(child, node, scope) : ReadOnNode(node, child, scope));
    }

    bool SetOnNode(Scenode node, string name, string text, Scope origin, Place place)
    {
        switch (name)
        {
            case "each" or "if" or "with":
                return true;
            case "name":
                node.Name = text;
                return true;
            case "tag":
                node.Tag = text;
                return true;
            case "layer":
                node.SetLayer(Layer(text));
                return true;
            case "active":
                node.ActiveSelf = Read<bool>(text);
                return true;
            case "position" when node.Transform is not Quadnode:
                node.Transform.LocalPosition = Read<Vector3>(text);
                return true;
            case "angles":
                node.Transform.LocalAngles = Read<Vector3>(text);
                return true;
            case "scale":
                node.Transform.LocalScale = Read<Vector3>(text);
                return true;
        }
        if (node.Transform is Quadnode && Placement.Names.Contains(name))
        {
            var placement = placements.TryGetValue(node, out var known) ? known : new Placement();
            placement.Read(name, text);
            placements[node] = placement;
            return true;
        }
        var (owner, member) = Member(node, name, origin, place);
        Set(owner, member, text, origin, node, place);
        return true;
    }

    /// <summary>The field of a name: "count" on the first component that has one, "Shadow.count" on that very component.</summary>
    (Component Owner, AuthoredMember Member) Member(Scenode node, string name, Scope scope, Place place)
    {
        if (name.Split('.') is [var typeName, var field])
        {
            var type = FindType(typeName);
            var component = node.Components.FirstOrDefault(type.IsInstanceOfType) ?? Add(node, type, scope, place);
            return (component, Member(type, field));
        }
        // The transform comes first on the node, but is meant last.
        var components = node.Components.Skip(1).Append(node.Transform).ToList();
        foreach (var component in components)
            if (Find(AuthoredType.Of(component.GetType()), name) is { } member)
                return (component, member);
        var names = components.SelectMany(component => AuthoredType.Of(component.GetType()).Members).Select(member => Small(member.Name));
        var types = components.Count == 1 ? components : components.SkipLast(1);
        throw new FormatException($"\"{name}\" fits no field of {string.Join(", ", types.Select(component => component.GetType().Name))}{Faults.DidYouMean(name, names.Concat(nodeAttributes))}");
    }

    static bool HasField(Scenode node, string name) => node.Components.Any(component => Find(AuthoredType.Of(component.GetType()), name) is not null);

    static AuthoredMember Member(Type type, string name) => Find(AuthoredType.Of(type), name)
        ?? throw new FormatException($"\"{name}\" fits no field of {type.Name}{Faults.DidYouMean(name, AuthoredType.Of(type).Members.Select(member => Small(member.Name)))}");

    static AuthoredMember? Find(AuthoredType type, string name) =>
        type[name] ?? type[char.ToUpperInvariant(name[0]) + name[1..]] ?? type[Small(name)];

    static string Small(string name) => char.ToLowerInvariant(name[0]) + name[1..];

    void Set(object owner, AuthoredMember member, string text, Scope origin, Scenode node, Place place)
    {
        if (AuthoredText.CanRead(member.Type))
            member.Set(owner, AuthoredText.Read(member.Type, text));
        else
            binder.Write(owner, member, text, origin, node, place);
    }

    bool ReadOnNode(Scenode node, Markup element, Scope scope)
    {
        var (owner, member) = Member(node, element.Name, scope, element.Place);
        ReadField(owner, member, element, scope, node);
        return true;
    }

    void ReadField(object owner, AuthoredMember member, Markup element, Scope scope, Scenode node)
    {
        if (AuthoredText.EntryOf(member.Type) is { } entry && element.Text.Length == 0)
            member.Set(owner, AuthoredText.MakeList(member.Type, element.Children.ConvertAll(child => Try(child.Place, () => Record(entry, child, scope, node)))));
        else if (!AuthoredText.CanRead(member.Type) && TypeNames.IsWritten(member.Type) && element.Text.Length == 0)
            member.Set(owner, element.Children is [{ IsThing: true } only] && TypeNames.Find(only.Name, member.Type) is not null ? Record(member.Type, only, scope, node) : Fill(member.Get(owner) ?? New(member.Type), element, scope, node));
        else
        {
            var (text, origin) = scope.Fill(element.Text);
            Set(owner, member, text, origin, node, element.Place);
        }
    }

    /// <summary>Something that is no node, from the element that describes it.</summary>
    public object Read(Type type, Markup element, Scenode node) => Fill(New(type), element, new Scope(), node);

    /// <summary>A record named by its element: the expected type itself or a kind of it.</summary>
    object Record(Type kind, Markup element, Scope scope, Scenode node)
    {
        var type = TypeNames.Find(element.Name, kind)
            ?? throw new FormatException($"\"{element.Name}\" is no {kind.Name}{Faults.DidYouMean(element.Name, TypeNames.All(kind))}");
        return Fill(New(type), element, scope, node);
    }

    object Fill(object record, Markup element, Scope scope, Scenode node)
    {
        if (record is not Component)
            binder.Know(record, element.Place);
        foreach (var (name, value, place) in element.Attributes)
            Try(place, () =>
            {
                var (text, origin) = scope.Fill(value);
                Set(record, Member(record.GetType(), name), text, origin, node, place);
                return true;
            });
        foreach (var child in element.Children)
            Try(child.Place, () =>
            {
                if (child.IsThing)
                    Join(record, child, scope, node);
                else
                    ReadField(record, Member(record.GetType(), child.Name), child, scope, node);
                return true;
            });
        return record;
    }

    /// <summary>Adds a record that stands in another one to the list there that takes its kind.</summary>
    void Join(object owner, Markup element, Scope scope, Scenode node)
    {
        var lists = AuthoredType.Of(owner.GetType()).Members
            .Select(member => (Kind: AuthoredText.EntryOf(member.Type), List: member.Get(owner) as System.Collections.IList))
            .Where(entry => entry is { Kind: not null, List.IsFixedSize: false }).ToList();
        var (kind, list) = lists.Find(entry => TypeNames.Find(element.Name, entry.Kind!) is not null);
        if (list is null)
            throw new FormatException($"\"{element.Name}\" has no place in {owner.GetType().Name}{Faults.DidYouMean(element.Name, lists.SelectMany(entry => TypeNames.All(entry.Kind!)))}");
        list.Add(Record(kind!, element, scope, node));
    }

    /// <summary>The components that an attribute such as <c>with="CanvasGroup {view}"</c> asks for, each with the place that named it.</summary>
    List<(Type Type, Scope Origin)> With(Markup element, Scope scope)
    {
        var types = new List<(Type, Scope)>();
        foreach (var word in (element["with"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Try(element.Place, () =>
            {
                var (name, origin) = scope.Fill(word);
                if (name.Length > 0)
                    types.Add((FindType(name), origin));
                return true;
            });
        return types;
    }

    bool AddAll(Markup element, Scenode node, Scope scope)
    {
        foreach (var child in element.Children)
            Try(child.Place, () => Fill(Add(node, FindType(child.Name), scope, child.Place), child, scope, node));
        return true;
    }

    Component Add(Scenode node, Type type, Scope scope, Place place)
    {
        var component = (Component)New(type);
        node.Attach(component);
        binder.Know(component, scope, place);
        return component;
    }

    Type FindType(string name) => TypeNames.Find(name, typeof(Component))
        ?? throw new FormatException($"there is no part or component \"{name}\"{Faults.DidYouMean(name, TypeNames.All(typeof(Component)).Concat(["Node", "Copy"]))}");

    static bool NeedsQuad(Type? type) => type?.IsDefined(typeof(OnQuadAttribute), true) == true;

    static object New(Type type) => AuthoredType.Of(type).New?.Invoke()
        ?? throw new FormatException($"{type.Name} needs a constructor without arguments to be used here");

    static T Read<T>(string text) => (T)AuthoredText.Read(typeof(T), text);

    /// <summary>A layer's number or its name in <see cref="Layers"/>.</summary>
    static int Layer(string text)
    {
        var names = typeof(Layers).GetFields().Where(field => field.FieldType == typeof(int)).ToList();
        return names.Find(field => field.Name.Equals(text, StringComparison.OrdinalIgnoreCase)) is { } named ? (int)named.GetValue(null)!
            : int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < 32 ? number
            : throw new FormatException($"\"{text}\" is no layer{Faults.DidYouMean(text, names.Select(field => Small(field.Name)))}");
    }

    /// <summary>Notes what is wrong with its place, and goes on.</summary>
    T? Try<T>(Place place, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (FormatException error)
        {
            faults.Add(place, error.Message);
        }
        catch (TemplateException error)
        {
            faults.Add(error);
        }
        return default;
    }
}
