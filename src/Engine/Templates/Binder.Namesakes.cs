namespace Nerith.Engine;

// References that the template does not mention.
sealed partial class Binder
{
    void BindUnwritten(object thing, AuthoredMember member, object? writing)
    {
        if (member.IsReference && thing is Component component && writing is not null
            && FindNamesake(component, member, writing) is { } found)
            member.Set(thing, found);
        else if (member.Get(thing) is null && !member.IsOptional)
            throw new FormatException(Missing(thing, member));
    }

    /// <summary>
    /// Finds the value of a field that the template does not mention: the node below with the field's name, or for a
    /// list what that node holds. A field that must be bound may also get the one component of its type on the same
    /// node.
    /// </summary>
    object? FindNamesake(Component component, AuthoredMember member, object writing)
    {
        var top = component.Node;
        var isList = member.Entry is not null;
        var type = member.Entry ?? member.Type;
        var node = Below(top, member.Name, writing, Fits) ?? Below(top, member.Name, null, Fits);
        if (node is not null && isList)
            return AuthoredText.MakeList(member.Type,
                [.. node.Children.Select(child => As(child, type)).Where(entry => entry is not null)]);
        if (node is not null)
            return As(node, type);
        if (isList || member.IsOptional)
            return null;
        return top.Components.FirstOrDefault(other => other != component && other.GetType() == type);

        bool Fits(Scenode candidate) =>
            isList ? candidate.Children.Any(child => As(child, type) is not null) : As(candidate, type) is not null;
    }

    string Missing(object thing, AuthoredMember member)
    {
        var name = char.ToLowerInvariant(member.Name[0]) + member.Name[1..];
        if (thing is not Component component || member.Entry is not null || !member.IsReference)
            return $"{thing.GetType().Name} needs {name}=\"…\"";
        var below = component.Node.Tree().Skip(1).Where(node => As(node, member.Type) is not null)
            .Select(node => node.Name);
        return $"{thing.GetType().Name} needs {name}, and no {member.Type.Name} below it has this name{Faults.DidYouMean(name, below)}";
    }
}
