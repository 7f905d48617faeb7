namespace Nerith.Scenario;

public static class AvatarUtility
{
    /// <summary>Replaces all children of a model with copies of those of a template.</summary>
    public static void Replace(Scenode target, Scenode template)
    {
        var instance = template.Instantiate();
        foreach (var child in target.Children.ToList())
            child.DestroyNow();
        foreach (var child in instance.Children.ToList())
            child.SetParent(target);
        target.Get<Animator>()?.Rebind();
        instance.DestroyNow();
    }
}
