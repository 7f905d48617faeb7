namespace Nerith.UI;

static class ChildCount
{
    /// <summary>
    /// Brings the number of children to <paramref name="count"/>: calls the action for each missing child, or destroys
    /// the last ones at once.
    /// </summary>
    public static void KeepChildren(this Scenode parent, int count, Action add)
    {
        for (var i = parent.Children.Count; i < count; i++)
            add();
        while (parent.Children.Count > Math.Max(count, 0))
            parent.Children[^1].DestroyNow();
    }
}
