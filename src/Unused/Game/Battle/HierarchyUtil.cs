namespace Nerith.Battle;

public static class HierarchyUtil
{
    /// <summary>
    /// The first node with a name. Parents come before their children, and nodes below inactive ones are searched too.
    /// </summary>
    public static Transform? FindByNameInChildren(Transform root, string name, bool includeInactive) =>
        root.Node.Tree().FirstOrDefault(node => node.Name == name && (includeInactive || node.ActiveSelf))?.Transform;
}
