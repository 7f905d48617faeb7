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
    /// What a field means that the template does not mention: the node below with its name; for a list, what that node
    /// holds; for a field that must be bound, else the one component of its type beside it.
    /// </summary>
    object? FindNamesake(Component component, AuthoredMember member, object writing)
    {
        var (list, top) = (member.Entry, component.Node);
        var type = list ?? member.Type;
        if ((Below(top, member.Name, writing, Fits) ?? Below(top, member.Name, null, Fits)) is { } node)
            return list is null
                ? As(node, type)
                : AuthoredText.MakeList(member.Type, [.. node.Children.Select(child => As(child, type)).Where(entry => entry is not null)]);
        return list is not null || member.IsOptional ? null
            : top.Components.FirstOrDefault(other => other != component && other.GetType() == type);

        bool Fits(Scenode candidate) =>
            list is null ? As(candidate, type) is not null : candidate.Children.Any(child => As(child, type) is not null);
    }

    string Missing(object thing, AuthoredMember member)
    {
        var name = char.ToLowerInvariant(member.Name[0]) + member.Name[1..];
        if (thing is not Component component || member.Entry is not null || !member.IsReference)
            return $"{thing.GetType().Name} needs {name}=\"…\"";
        var below = component.Node.Tree().Skip(1).Where(node => As(node, member.Type) is not null).Select(node => node.Name);
        return $"{thing.GetType().Name} needs {name}, and no {member.Type.Name} below it has this name{Faults.DidYouMean(name, below)}";
    }
}
