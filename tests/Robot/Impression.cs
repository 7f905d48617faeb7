namespace Nerith.Robot;

/// <summary>
/// What the interface shows at a moment, down to each text, colour and place, so that a robot can tell whether a press has done
/// anything. Of the 3D world it only knows what is there.
/// </summary>
public sealed class Impression
{
    readonly Dictionary<Scenode, int> seen = [];

    public Impression()
    {
        foreach (var scene in Scenes.All)
            foreach (var root in scene.Roots)
                Add(root);
    }

    /// <summary>What has come, gone or changed since another moment.</summary>
    public IEnumerable<Scenode> ChangesSince(Impression earlier) =>
        seen.Where(entry => !earlier.seen.TryGetValue(entry.Key, out var look) || look != entry.Value).Select(static entry => entry.Key)
            .Concat(earlier.seen.Keys.Where(node => !seen.ContainsKey(node)));

    void Add(Scenode node)
    {
        if (!node.ActiveSelf || node.Get<CanvasGroup>() is { IsActive: true, Alpha: < 0.01f })
            return;
        seen[node] = LookOf(node);
        foreach (var child in node.Children)
            Add(child);
    }

    static int LookOf(Scenode node)
    {
        if (node.Transform is not Quadnode quad)
            return 0;
        var hash = new HashCode();
        hash.Add(MathF.Round(quad.AnchoredPosition.X));
        hash.Add(MathF.Round(quad.AnchoredPosition.Y));
        hash.Add(quad.SizeDelta);
        hash.Add(node.Get<Text>()?.Value);
        hash.Add(node.Get<Image>()?.Sprite);
        hash.Add(node.Get<Graphic>()?.Color);
        hash.Add(node.Get<Toggle>()?.IsOn);
        // The press itself shows on a control for a moment.
        hash.Add(node.Get<Control>()?.State == ShapeState.Disabled);
        return hash.ToHashCode();
    }
}
