namespace Nerith.Battle;

/// <summary>
/// Binds a timeline to the characters who play it now. A binding that cannot be resolved is logged, and the rest of the timeline plays.
/// <code>
/// &lt;trackBindings&gt;&lt;TrackBinding trackName="Body" tag="ProponentCharacterMainAnimator"/&gt;&lt;/trackBindings&gt;
/// </code>
/// </summary>
public sealed class ReferenceBinder : Component, IReferenceBinder
{
    [Authored] public List<Binding> Bindings { get; set; } = [];
    [Authored] public List<TrackBinding> TrackBindings { get; set; } = [];
    [Authored] public List<ClipBinding> ClipBindings { get; set; } = [];

    public void ResolveDynamicReferences(IVirtualScenodeContainer container)
    {
        var director = Node.Below<Director>(inactive: true);
        foreach (var binding in Bindings)
            if (!binding.Resolve(Node, container))
                Log.Warn($"Could not resolve reference - tag: {binding.Tag}, path: {binding.Path}");
        foreach (var binding in TrackBindings)
            if (director is null || !binding.Resolve(director, container))
                Log.Warn($"Could not resolve track reference - tag: {binding.Tag}, trackName: {binding.TrackName}, path: {binding.Path}");
        foreach (var binding in ClipBindings)
            if (director is null || !binding.Resolve(director, container))
                Log.Warn($"Could not resolve clip reference - tag: {binding.Tag}, exposedName: {binding.ExposedName}");
    }
}

/// <summary>Ties the timeline of a show to those who take part in it.</summary>
public interface IReferenceBinder
{
    void ResolveDynamicReferences(IVirtualScenodeContainer container);
}
