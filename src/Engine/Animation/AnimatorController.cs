using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// The states of a figure or a screen, in layers, with the transitions between them, which depend on parameters. States
/// name their clips; each figure can replace those with an override of its own.
/// </summary>
[AuthoredAsset]
public sealed class AnimatorController
{
    readonly Dictionary<string, AnimationClip> clips = [];
    readonly AnimatorController? original;

    public AnimatorController() { }

    AnimatorController(AnimatorController original)
    {
        this.original = original;
        Name = original.Name;
        Parameters = original.Parameters;
        Layers = original.Layers;
    }

    /// <summary>
    /// Makes a controller with one state for each clip. It begins with "idle", or stands still if there is none.
    /// </summary>
    public static AnimatorController Playing(IReadOnlyList<AnimationClip> clips)
    {
        var controller = new AnimatorController();
        foreach (var clip in clips)
            controller[clip.Name] = clip;
        var states = clips.Select(clip => new AnimatorState { Name = clip.Name, Clip = clip.Name }).ToList();
        var first = states.Find(state => state.Name == "idle") ?? new AnimatorState { Name = "still" };
        controller.Layers.Add(new AnimatorLayer { Name = "Base", States = [first, .. states.Where(state => state != first)] });
        return controller;
    }

    [Authored] public string Name { get; set; } = "";

    [Authored] public List<AnimatorParameter> Parameters { get; private set; } = [];

    /// <summary>The layers, later ones over earlier ones.</summary>
    [Authored] public List<AnimatorLayer> Layers { get; private set; } = [];

    /// <summary>The clips behind names that nothing else defines.</summary>
    [Authored] public List<AnimationClip> Placeholders { get; private set; } = [];

    /// <summary>Grows when the clip behind a name changes.</summary>
    internal int Version => version + (original?.Version ?? 0);

    int version;

    /// <summary>
    /// The clip behind a name, here or in the controller that this one overrides. A state that is playing continues
    /// with a new clip.
    /// </summary>
    public AnimationClip? this[string name]
    {
        get => clips.GetValueOrDefault(name) ?? original?[name] ?? PlaceholderOf(name);
        set
        {
            if (value is null)
                clips.Remove(name);
            else
                clips[name] = value;
            version++;
        }
    }

    /// <summary>All clips that are set here or in the overridden controller.</summary>
    public IEnumerable<AnimationClip> Clips =>
        clips.Values.Concat(original?.Clips.Where(clip => !clips.ContainsKey(clip.Name)) ?? []);

    /// <summary>Makes a controller with the same states and other clips. The original stays as it is.</summary>
    public AnimatorController Override(IEnumerable<AnimationClip>? own = null)
    {
        var copy = new AnimatorController(this);
        foreach (var clip in own ?? [])
            copy[clip.Name] = clip;
        return copy;
    }

    // Called in every frame, so it must not make a closure.
    AnimationClip? PlaceholderOf(string name)
    {
        foreach (var clip in Placeholders)
            if (clip.Name == name)
                return clip;
        return null;
    }
}

public enum ParameterKind { Float, Int, Bool, Trigger }

/// <summary>A value by which the game controls an animator. A trigger stays set until a transition has used it.</summary>
[AuthoredRecord]
public sealed class AnimatorParameter
{
    [Authored] public string Name { get; set; } = "";
    [Authored, DefaultValue(ParameterKind.Float)] public ParameterKind Kind { get; set; }

    /// <summary>The initial value; 1 is true.</summary>
    [Authored, DefaultValue(0f)] public float Value { get; set; }
}

/// <summary>A layer of states, of which one plays at a time.</summary>
[AuthoredRecord]
public sealed class AnimatorLayer
{
    [Authored] public string Name { get; set; } = "";

    /// <summary>The share by which the layer covers those below it.</summary>
    [Authored, DefaultValue(1f)] public float Weight { get; set; } = 1;

    /// <summary>Whether the layer adds its movement to those below it instead of covering them.</summary>
    [Authored, DefaultValue(false)] public bool IsAdditive { get; set; }

    /// <summary>Whether fades begin and end slowly, as a body moves from one pose into another.</summary>
    [Authored, DefaultValue(false)] public bool Eases { get; set; }

    /// <summary>
    /// The names of the nodes that the layer moves, with everything below them; null means all. "!name" excludes a
    /// branch.
    /// </summary>
    [Authored] public string[]? Mask { get; set; }

    /// <summary>The states. The first one plays at the start.</summary>
    [Authored] public List<AnimatorState> States { get; set; } = [];

    /// <summary>Transitions from every state.</summary>
    [Authored] public List<AnimatorTransition> Anywhere { get; set; } = [];

    public AnimatorState? Find(string state)
    {
        // Called in every frame, so it must not make a closure.
        foreach (var entry in States)
            if (entry.Name == state)
                return entry;
        return null;
    }
}
