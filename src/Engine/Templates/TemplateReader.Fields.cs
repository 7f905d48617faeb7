/*
 * Turns the attributes, text and small child elements of an element into values on a node, its
 * components or a record. Describe handles a node: each value goes through SetOnNode, which either
 * changes the node itself or finds a component's field with Member and writes it with Set. Records
 * go through Record and Fill, which call ReadField and Join for what stands inside them and so
 * come back to Record for deeper levels. Every text is filled from its scope first, and the scope
 * it came from travels along to the binder.
 */
namespace Nerith.Engine;

// What an element says about a node, a component or a record.
sealed partial class TemplateReader
{
    /// <summary>Applies attributes, text and small elements to a node and its components.</summary>
    void Describe(Markup element, Scenode node, Scope scope, ICollection<string> parameters,
        List<(Type Type, Scope Origin)> with, ICollection<string>? slots = null)
    {
        // These come before the attributes, so that an attribute can set a field of a component
        // that "with" asks for. A type is passed over when the node already has it or a class
        // derived from it, so naming it twice adds it once.
        foreach (var (type, origin) in with)
            if (!node.Components.Any(type.IsInstanceOfType))
                Add(node, type, origin, element.Location);
        // A parameter of a part has already gone into the part's scope, so it must not be looked
        // up as a field too.
        foreach (var (name, value, location) in element.Attributes)
            if (!parameters.Contains(name))
                faults.Try(location, () =>
                {
                    var (text, origin) = scope.Fill(value);
                    SetOnNode(node, name, text, origin, location);
                });
        // Text between the tags goes to a field "text" if a component has one, otherwise to
        // "value". It is left alone where a part took it as its parameter "text".
        if (element.Text.Length > 0 && !parameters.Contains("text"))
            faults.Try(element.Location, () =>
                SetOnNode(node, HasField(node, "text") ? "text" : "value", scope.Fill(element.Text).Text, scope,
                    element.Location));
        // Anchors depend on place and size together, so they are worked out once all attributes
        // are read. With at="right" size="50%", the share is 0.5 both ways and the anchors run
        // from (0.5, 0.25) to (1, 0.75). The cast holds because SetOnNode stores placements only
        // for a Quadnode.
        if (placements.TryGetValue(node, out var placement))
            placement.Apply((Quadnode)node.Transform);
        // Elements with a capital letter and slots are left to BuildAll, and the content of a
        // named slot to FillSlot; reading them here as fields would report them as unknown.
        foreach (var child in element.Children)
            if (child.IsThing || child.Name is "slot" or "part" || slots?.Contains(child.Name) == true)
                continue;
            else if (child.Name == "with")
                AddAll(child, node, scope);
            else
                faults.Try(child.Location, () => ReadOnNode(node, child, scope));
    }

    void SetOnNode(Scenode node, string name, string text, Scope origin, SourceLocation location)
    {
        // The first three names are consumed elsewhere: "each" by Turns, "if" by BuildOne and
        // "with" by With.
        switch (name)
        {
            case "each" or "if" or "with":
                return;
            case "name":
                node.Name = text;
                return;
            case "tag":
                node.Tag = text;
                return;
            case "layer":
                node.SetLayer(Layer(text));
                return;
            case "active":
                node.ActiveSelf = AuthoredText.Read<bool>(text);
                return;
            // On a Quadnode this case does not match, so "position" is looked up as a field like
            // any other name.
            case "position" when node.Transform is not Quadnode:
                node.Transform.LocalPosition = AuthoredText.Read<Vector3>(text);
                return;
            case "angles":
                node.Transform.LocalAngles = AuthoredText.Read<Vector3>(text);
                return;
            case "scale":
                node.Transform.LocalScale = AuthoredText.Read<Vector3>(text);
                return;
        }
        // On a plain Transform these names are not special: "size" there means a field of a
        // component.
        if (node.Transform is Quadnode && Placement.Names.Contains(name))
        {
            // Placement is a struct, so this is a copy that must be stored again after reading.
            // Starting from the known one lets attributes add up, also when the user of a part
            // changes only the offset of its outermost node. A text that throws leaves the stored
            // one as it was.
            var placement = placements.TryGetValue(node, out var known) ? known : new Placement();
            placement.Read(name, text);
            placements[node] = placement;
            return;
        }
        var (owner, member) = Member(node, name, origin, location);
        Set(owner, member, text, origin, node, location);
    }

    /// <summary>
    /// The field of a name: "count" on the first component that has one, "Shadow.count" on that very component.
    /// </summary>
    (Component Owner, AuthoredMember Member) Member(Scenode node, string name, Scope scope, SourceLocation location)
    {
        // Only a name with exactly one dot is split. If the node lacks the component, it is added,
        // so "Shadow.count" is enough to get a Shadow.
        if (name.Split('.') is [var typeName, var field])
        {
            var type = FindType(typeName);
            var component = node.Components.FirstOrDefault(type.IsInstanceOfType) ?? Add(node, type, scope, location);
            return (component, Member(type, field));
        }
        // The transform comes first on the node, but is meant last.
        var components = node.Components.Skip(1).Append(node.Transform).ToList();
        // The first component in this order wins; a later one with a field of the same name needs
        // the form with the dot.
        foreach (var component in components)
            if (Find(AuthoredType.Of(component.GetType()), name) is { } member)
                return (component, member);
        var names = components.SelectMany(component => AuthoredType.Of(component.GetType()).Members)
            .Select(member => Small(member.Name));
        // The transform is named in the message only when the node has nothing else.
        var types = components.Count == 1 ? components : components.SkipLast(1);
        throw NoField(name, string.Join(", ", types.Select(component => component.GetType().Name)),
            names.Concat(nodeAttributes));
    }

    static bool HasField(Scenode node, string name) =>
        node.Components.Any(component => Find(AuthoredType.Of(component.GetType()), name) is not null);

    static AuthoredMember Member(Type type, string name) => Find(AuthoredType.Of(type), name)
        ?? throw NoField(name, type.Name, AuthoredType.Of(type).Members.Select(member => Small(member.Name)));

    static FormatException NoField(string name, string owner, IEnumerable<string> fields) =>
        new($"\"{name}\" fits no field of {owner}{Faults.DidYouMean(name, fields)}");

    /// <summary>
    /// Tries the name as written, then with a capital first letter, then with a small one, so
    /// "count" finds a member Count.
    /// </summary>
    static AuthoredMember? Find(AuthoredType type, string name) =>
        type[name] ?? type[char.ToUpperInvariant(name[0]) + name[1..]] ?? type[Small(name)];

    static string Small(string name) => char.ToLowerInvariant(name[0]) + name[1..];

    /// <summary>
    /// Plain values are read at once. Anything else is handed to the binder with the scope that the
    /// text came from, since a name passed into a part must mean what it means to the user of the
    /// part.
    /// </summary>
    void Set(object owner, AuthoredMember member, string text, Scope origin, Scenode node, SourceLocation location)
    {
        if (AuthoredText.CanRead(member.Type))
            member.Set(owner, AuthoredText.Read(member.Type, text));
        else
            binder.Write(owner, member, text, origin, node, location);
    }

    void ReadOnNode(Scenode node, Markup element, Scope scope)
    {
        var (owner, member) = Member(node, element.Name, scope, element.Location);
        ReadField(owner, member, element, scope, node);
    }

    void ReadField(object owner, AuthoredMember member, Markup element, Scope scope, Scenode node)
    {
        // A list is made anew and replaces what the member held, unlike Join, which adds to the
        // list that is there. An element with text skips this and the next case and is read as
        // text.
        if (member.Entry is { } entry && element.Text.Length == 0)
            member.Set(owner, AuthoredText.MakeList(member.Type,
                [.. from child in WithSlotsFilled(element, scope)
                    from turn in Turns(child.Element, child.Scope)
                    select faults.Try(child.Element.Location, () => Record(entry, child.Element, turn, node))]));
        else if (!AuthoredText.CanRead(member.Type) && TypeNames.IsWrittenAsElement(member.Type)
            && element.Text.Length == 0)
        {
            // A single child that names a fitting type becomes a new value. Otherwise the children
            // are fields of the present value, which is kept and changed, or of a new one if there
            // is none. The result is set in both cases, as a new object is not yet in its owner.
            var isWhole = element.Children is [{ IsThing: true } only] && TypeNames.Find(only.Name, member.Type) is not null;
            member.Set(owner, isWhole
                ? Record(member.Type, element.Children[0], scope, node)
                : Fill(member.Get(owner) ?? New(member.Type), element, scope, node));
        }
        else
        {
            var (text, origin) = scope.Fill(element.Text);
            Set(owner, member, text, origin, node, element.Location);
        }
    }

    /// <summary>Reads an object that is not a node from the element that describes it.</summary>
    public object Read(Type type, Markup element, Scenode node) => Fill(New(type), element, new Scope(), node);

    /// <summary>Reads a record whose type is the element's name: the expected type, or one derived from it.</summary>
    object Record(Type kind, Markup element, Scope scope, Scenode node)
    {
        var type = TypeNames.Find(element.Name, kind)
            ?? throw new FormatException($"\"{element.Name}\" is not a valid {kind.Name}"
                + Faults.DidYouMean(element.Name, TypeNames.All(kind)));
        return Fill(New(type), element, scope, node);
    }

    /// <summary>
    /// Attributes come before child elements. A component is not registered here because Add has
    /// done so with its scope; "each" is left out because Turns has used it up.
    /// </summary>
    object Fill(object record, Markup element, Scope scope, Scenode node)
    {
        if (record is not Component)
            binder.Register(record, element.Location);
        foreach (var (name, value, location) in element.Attributes.Where(attribute => attribute.Name != "each"))
            faults.Try(location, () =>
            {
                var (text, origin) = scope.Fill(value);
                Set(record, Member(record.GetType(), name), text, origin, node, location);
            });
        // The scope comes with each child, because a record from a slot was written by the user of
        // the part and its names belong there.
        foreach (var (child, origin) in WithSlotsFilled(element, scope))
            faults.Try(child.Location, () =>
            {
                if (child.IsThing)
                    Join(record, child, origin, node);
                else
                    ReadField(record, Member(record.GetType(), child.Name), child, origin, node);
            });
        return record;
    }

    /// <summary>
    /// The elements in a record or a list. A slot is replaced by the records that the user of the part has put into it.
    /// </summary>
    static IEnumerable<(Markup Element, Scope Scope)> WithSlotsFilled(Markup element, Scope scope) =>
        element.Children.SelectMany(child => child.Name == "slot" && scope.Used is { } used
            ? (Given(child, used.Use) ?? []).Where(static given => given.IsThing).Select(given => (given, used.Scope))
            : [(child, scope)]);

    /// <summary>Adds a record to the list of its owner that takes its type.</summary>
    void Join(object owner, Markup element, Scope scope, Scenode node)
    {
        // Only members that hold a list able to grow are candidates; a null list or an array is
        // passed over.
        var lists = AuthoredType.Of(owner.GetType()).Members
            .Select(member => (Kind: member.Entry, List: member.Get(owner) as System.Collections.IList))
            .Where(entry => entry is { Kind: not null, List.IsFixedSize: false }).ToList();
        // The first list whose entries may have this type is taken. If none fits, Find gives the
        // default tuple, whose list is null.
        var (kind, list) = lists.Find(entry => TypeNames.Find(element.Name, entry.Kind!) is not null);
        if (list is null)
            throw new FormatException($"\"{element.Name}\" has no place in {owner.GetType().Name}"
                + Faults.DidYouMean(element.Name, lists.SelectMany(entry => TypeNames.All(entry.Kind!))));
        foreach (var turn in Turns(element, scope))
            list.Add(Record(kind!, element, turn, node));
    }
}
