using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// What a figure or a screen can do and how it passes from one thing to the next: layers of states, led by parameters.
/// States name their clips; which clips those are, each figure decides with an override of its own.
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
        (Name, Parameters, Layers) = (original.Name, original.Parameters, original.Layers);
    }

    /// <summary>One that can do just what its clips show, each in a state of its name. It begins with "idle", or stands still.</summary>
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

    /// <summary>Later ones lie over earlier ones.</summary>
    [Authored] public List<AnimatorLayer> Layers { get; private set; } = [];

    /// <summary>What names stand for until others are put in their place.</summary>
    [Authored] public List<AnimationClip> Placeholders { get; private set; } = [];

    /// <summary>Grows when the clip behind a name changes.</summary>
    internal int Version => version + (original?.Version ?? 0);

    int version;

    /// <summary>The clip behind a name, here or in what this overrides. States that play it go on with the new one.</summary>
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

    /// <summary>All clips that names stand for here.</summary>
    public IEnumerable<AnimationClip> Clips => clips.Values.Concat(original?.Clips.Where(clip => !clips.ContainsKey(clip.Name)) ?? []);

    /// <summary>The same states with clips of one's own; the original stays as it is.</summary>
    public AnimatorController Override(IEnumerable<AnimationClip>? own = null)
    {
        var copy = new AnimatorController(this);
        foreach (var clip in own ?? [])
            copy[clip.Name] = clip;
        return copy;
    }

    // Asked in every frame, so without a closure.
    AnimationClip? PlaceholderOf(string name)
    {
        foreach (var clip in Placeholders)
            if (clip.Name == name)
                return clip;
        return null;
    }
}

public enum ParameterKind { Float, Int, Bool, Trigger }

/// <summary>A value by which the game leads an animator. A trigger is a truth that lasts until a transition has used it.</summary>
[AuthoredRecord]
public sealed class AnimatorParameter
{
    [Authored] public string Name { get; set; } = "";
    [Authored, DefaultValue(ParameterKind.Float)] public ParameterKind Kind { get; set; }

    /// <summary>At the start; 1 is true.</summary>
    [Authored, DefaultValue(0f)] public float Value { get; set; }
}

/// <summary>States of which one plays at a time.</summary>
[AuthoredRecord]
public sealed class AnimatorLayer
{
    [Authored] public string Name { get; set; } = "";

    /// <summary>How much of the layers below it covers.</summary>
    [Authored, DefaultValue(1f)] public float Weight { get; set; } = 1;

    /// <summary>Adds movement to what lies below instead of covering it.</summary>
    [Authored, DefaultValue(false)] public bool IsAdditive { get; set; }

    /// <summary>Its fades begin and end slowly, as a body moves from one pose into another.</summary>
    [Authored, DefaultValue(false)] public bool Eases { get; set; }

    /// <summary>The nodes that the layer moves, with all below them; none means all. "!name" leaves a branch out.</summary>
    [Authored] public string[]? Mask { get; set; }

    /// <summary>The first one plays at the start.</summary>
    [Authored] public List<AnimatorState> States { get; set; } = [];

    /// <summary>Ways that lead away from every state.</summary>
    [Authored] public List<AnimatorTransition> Anywhere { get; set; } = [];

    public AnimatorState? Find(string state)
    {
        // Asked in every frame, so without a closure.
        foreach (var entry in States)
            if (entry.Name == state)
                return entry;
        return null;
    }
}
