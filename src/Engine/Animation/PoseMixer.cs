namespace Nerith.Engine;

/// <summary>
/// Mixes several clips on a tree of nodes. In every frame, clips are added to a layer, each with its share; then the
/// layer is blended over those before it. A value that no clip changes any more is restored.
/// </summary>
sealed class PoseMixer(Scenode root)
{
    readonly Dictionary<(string Node, string Value), AnimatedValue?> values = [];
    readonly Dictionary<(AnimationClip, object?), AnimatedValue?[]> clips = [];
    readonly List<AnimatedValue> inLayer = [];
    List<AnimatedValue> inFrame = [], held = [];
    int layer = 1, frame = 1;

    /// <summary>
    /// Adds a clip at one moment of it. An additive layer gets only the difference from the clip's beginning.
    /// </summary>
    public void Add(AnimationClip clip, float moment, float share, bool isAdditive = false, string[]? mask = null)
    {
        var targets = Bind(clip, mask);
        for (var i = 0; i < targets.Length; i++)
        {
            if (targets[i] is not { } value)
                continue;
            if (value.Layer != layer)
            {
                value.Layer = layer;
                inLayer.Add(value);
            }
            if (value.Frame != frame)
            {
                value.Frame = frame;
                inFrame.Add(value);
                value.Begin();
            }
            var shown = clip.Channels[i].At(moment);
            if (isAdditive)
                shown = value.IsRotation
                    ? Rotations.Between(clip.Channels[i].At(0), shown)
                    : shown - clip.Channels[i].At(0);
            value.Add(shown, share);
        }
    }

    public void EndLayer(float weight = 1, bool isAdditive = false)
    {
        foreach (var value in inLayer)
            value.EndLayer(weight, isAdditive);
        inLayer.Clear();
        layer++;
    }

    /// <summary>Writes the result of this frame to the nodes.</summary>
    public void Show()
    {
        foreach (var value in inFrame)
            value.Show();
        foreach (var value in held)
            if (value.Frame != frame)
                value.Release();
        (held, inFrame) = (inFrame, held);
        inFrame.Clear();
        frame++;
    }

    /// <summary>Restores all values.</summary>
    public void Release()
    {
        foreach (var value in held)
            value.Release();
        held.Clear();
    }

    /// <summary>Finds the nodes of the clips again, because the tree has changed.</summary>
    public void Forget()
    {
        values.Clear();
        clips.Clear();
        held.Clear();
    }

    AnimatedValue?[] Bind(AnimationClip clip, string[]? mask)
    {
        if (clips.TryGetValue((clip, mask), out var bound) && bound.Length == clip.Channels.Count)
            return bound;
        bound = new AnimatedValue?[clip.Channels.Count];
        for (var i = 0; i < bound.Length; i++)
        {
            var channel = clip.Channels[i];
            if (mask is null || IsWithin(mask, channel.Node.Split('/')))
                bound[i] = Find(channel.Node, channel.Value);
        }
        clips[(clip, mask)] = bound;
        return bound;
    }

    static bool IsWithin(string[] mask, string[] path) =>
        path.Any(mask.Contains) && !path.Any(node => mask.Contains($"!{node}"));

    AnimatedValue? Find(string path, string name)
    {
        if (values.TryGetValue((path, name), out var known))
            return known;
        // The clip may have been made for a tree that begins further up or down.
        var node = root.Find(path) ?? root.FindBelow(path[(path.LastIndexOf('/') + 1)..]);
        AnimatedValue? value = null;
        if (node is not null && name.StartsWith(MorphValue.Prefix))
            value = MorphValue.Find(node, name[MorphValue.Prefix.Length..]);
        else if (node is not null)
            value = MemberValue.Find(node, name);
        values[(path, name)] = value;
        return value;
    }
}
