namespace Nerith.Scenario;

public static class AvatarUtility
{
    /// <summary>Gives a model everything that a template has below its root, in place of what it had there itself.</summary>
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
