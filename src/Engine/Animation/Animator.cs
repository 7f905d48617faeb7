using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Animates its node and everything below it by the states of a controller. The game controls it by parameters, or
/// starts states by name. After its node has been switched off and on again, it starts from the first states.
/// </summary>
public sealed class Animator : Component
{
    static readonly StepList<Animator> running = new();

    readonly Dictionary<string, (ParameterKind Kind, float Value)> parameters = [];
    readonly Dictionary<StateBehaviour, StateBehaviour> behaviours = [];
    readonly List<(double After, ClipEvent Event)> events = [];
    LayerPlayer[] layers = [];
    PoseMixer? pose;

    /// <summary>
    /// The controller. An override of the present one changes only the clips; any other starts from its first states.
    /// </summary>
    [Authored]
    public AnimatorController? Controller
    {
        get;
        set
        {
            var isSame = value?.Layers == field?.Layers;
            field = value;
            if (isSame)
                return;
            layers = [.. value?.Layers.Select((layer, i) => new LayerPlayer(this, layer, i)) ?? []];
            parameters.Clear();
            foreach (var parameter in value?.Parameters ?? [])
                parameters[parameter.Name] = (parameter.Kind, parameter.Value);
        }
    }

    /// <summary>
    /// The clips of the figure's own model. They are used unless the controller has others of the same names.
    /// </summary>
    [Authored] public IReadOnlyDictionary<string, AnimationClip>? OwnClips { get; set; }

    [Authored, DefaultValue(1f)] public float Speed { get; set; } = 1;

    /// <summary>Whether the animator ignores the scale of game time.</summary>
    [Authored, DefaultValue(false)] public bool IsUnscaled { get; set; }

    internal int LayerCount => layers.Length;

    /// <summary>The clip behind a name for this figure.</summary>
    public AnimationClip? ClipOf(string name) =>
        Controller?[name] is { } clip ? Resolve(clip) : OwnClips?.GetValueOrDefault(name);

    /// <summary>The clip itself, or the figure's own that it stands for.</summary>
    public AnimationClip? Resolve(AnimationClip clip) =>
        clip.StandsFor is { } own ? OwnClips?.GetValueOrDefault(own) : clip;

    /// <summary>Starts a state at once. Layer −1 stands for the first one that has the state.</summary>
    public void Play(string state, int layer = -1, float normalizedTime = 0) => CrossFade(state, 0, layer, normalizedTime);

    /// <summary>Fades to a state within some seconds, from whatever plays.</summary>
    public void CrossFade(string state, float seconds, int layer = -1, float normalizedTime = 0)
    {
        var player = layer < 0
            ? Array.Find(layers, player => player.Layer.Find(state) is not null)
            : layers.ElementAtOrDefault(layer);
        if (player?.Layer.Find(state) is { } found)
            player.Enter(found, seconds, normalizedTime);
        else
        {
            var inLayer = layer < 0 ? "" : $" in layer {layer}";
            Log.Warn($"{this}: the controller {Controller?.Name} has no state \"{state}\"{inLayer}.");
        }
    }

    /// <summary>The state that a layer plays; during a fade, the one that is being left.</summary>
    public StateInfo Current(int layer = 0) => layers.Length > layer ? layers[layer].Current.Info : default;

    /// <summary>The state to which a layer fades; null when it stays in one.</summary>
    public StateInfo? Next(int layer = 0) => layers.Length > layer ? layers[layer].Next?.Info : null;

    /// <summary>The clips of a layer's current state.</summary>
    internal IEnumerable<AnimationClip> CurrentClips(int layer = 0) =>
        layers.Length > layer ? layers[layer].Current.Clips : [];

    /// <summary>The index of a layer; −1 when there is none of this name.</summary>
    public int LayerIndex(string name) => Array.FindIndex(layers, player => player.Layer.Name == name);

    internal float GetLayerWeight(int layer) => layers.Length > layer ? layers[layer].Weight : 0;

    public void SetLayerWeight(int layer, float weight)
    {
        if (layers.Length > layer)
            layers[layer].Weight = weight;
    }

    // Setting a parameter that the controller lacks does nothing: others of its kind may have it.

    public void SetFloat(string parameter, float value)
    {
        if (parameters.TryGetValue(parameter, out var known))
            parameters[parameter] = known with { Value = value };
    }

    public void SetInt(string parameter, int value) => SetFloat(parameter, value);

    public void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    public void SetTrigger(string parameter) => SetFloat(parameter, 1);

    public void ResetTrigger(string parameter) => SetFloat(parameter, 0);

    public float GetFloat(string parameter) => parameters.GetValueOrDefault(parameter).Value;

    public int GetInt(string parameter) => (int)GetFloat(parameter);

    public bool GetBool(string parameter) => GetFloat(parameter) != 0;

    /// <summary>
    /// Advances by some seconds and applies the pose now. With zero seconds it applies what has been asked for since
    /// the last frame.
    /// </summary>
    public void Update(float seconds)
    {
        if (layers.Length == 0)
            return;
        pose ??= new PoseMixer(Node);
        foreach (var layer in layers)
            layer.Step(seconds * Speed, events);
        foreach (var layer in layers)
            layer.Show(pose);
        pose.Show();
        if (events.Count == 0)
            return;
        var due = events.OrderBy(happening => happening.After).Select(happening => happening.Event).ToList();
        events.Clear();
        foreach (var happening in due)
            Call(happening);
    }

    /// <summary>Finds the nodes of the clips again, because some have been added or replaced.</summary>
    public void Rebind() => pose?.Forget();

    internal static void StepAll() =>
        running.Run(static animator => animator.Update(animator.IsUnscaled ? Time.UnscaledDelta : Time.Delta));

    /// <summary>The copy of an authored behaviour that belongs to this animator.</summary>
    internal StateBehaviour Own(StateBehaviour authored) =>
        behaviours.TryGetValue(authored, out var own) ? own : behaviours[authored] = Cloning.CopyRecord(authored);

    internal bool HasTrigger(List<AnimatorCondition> conditions)
    {
        foreach (var condition in conditions)
            if (parameters.GetValueOrDefault(condition.Parameter).Kind == ParameterKind.Trigger)
                return true;
        return false;
    }

    /// <summary>Whether all conditions hold. If so, their triggers are reset.</summary>
    internal bool Use(List<AnimatorCondition> conditions)
    {
        foreach (var condition in conditions)
            if (!condition.Holds(GetFloat(condition.Parameter)))
                return false;
        foreach (var condition in conditions)
            if (parameters.TryGetValue(condition.Parameter, out var used) && used.Kind == ParameterKind.Trigger)
                parameters[condition.Parameter] = used with { Value = 0 };
        return true;
    }

    protected override void OnEnable() => running.Add(this);

    protected override void OnDisable()
    {
        running.Remove(this);
        foreach (var layer in layers)
            layer.Stop();
    }

    void Call(ClipEvent happening)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var component in Node.Components.ToList())
            if (component.GetType().GetMethod(happening.Call, any) is { } method)
            {
                Guard.Run(() => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null,
                    Arguments(method, happening.Argument), CultureInfo.InvariantCulture), component);
                return;
            }
        Log.Warn($"{this}: a clip calls \"{happening.Call}\", which no component here has.");
    }

    static object?[] Arguments(MethodInfo method, string? argument) => method.GetParameters() is [var parameter]
        ? [argument is null ? null : Parse(argument, parameter.ParameterType)]
        : [];

    static object Parse(string text, Type type) =>
        type.IsEnum ? Enum.Parse(type, text) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
}
