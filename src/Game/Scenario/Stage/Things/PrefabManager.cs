using Nerith.ADV;
using Nerith.Ebbet;

namespace Nerith.EventMacro;

/// <summary>
/// The objects that scripts have created, by name. Calls with an unknown name do nothing, except that their callbacks are
/// called at once.
/// </summary>
public sealed class PrefabManager : Component
{
    [Authored] readonly List<SpaceTransform> parents = [];

    /// <summary>The objects, including those that are still loading.</summary>
    readonly Dictionary<string, Thing> things = [];

    /// <summary>The templates that nobody has announced, by the names of the objects made from them.</summary>
    readonly ModelResource templates = new();

    /// <summary>
    /// The templates that were loaded in advance, by their paths. They stay until the scene ends: a line may replace one object by
    /// another, and while the second was loading, the picture would lack both.
    /// </summary>
    readonly Dictionary<string, Scenode> preloaded = [];

    /// <summary>The share of its size with which an object begins to grow. With 0 its surface had no direction.</summary>
    const float Seed = 0.001f;

    readonly HashSet<string> preloadTargets = [];
    readonly List<Thing> moving = [];

    public bool IsExist(string name) => things.ContainsKey(name);

    public PrefabScript? GetPrefabScript(string name) => things.GetValueOrDefault(name)?.Script.Alive();

    public Transform? GetTransform(string name) => GetPrefabScript(name)?.Transform;

    public Transform GetParent(PrefabAddSpace space) =>
        parents.Find(parent => parent.Space == space)?.Transform?.Transform ?? Transform;

    /// <summary>Registers a template to load in advance.</summary>
    public void AddPreloadTarget(string path) => preloadTargets.Add(path);

    public IEnumerator<Wait> Preload(Action? onNext, Action? onComplete)
    {
        foreach (var path in preloadTargets.Except(preloaded.Keys).ToList())
        {
            yield return Wait.For(Load(path).Do(template => preloaded.TryAdd(path, template)));
            onNext?.Invoke();
        }
        preloadTargets.Clear();
        onComplete?.Invoke();
    }

    /// <summary>
    /// Creates an object. If the name is taken, the existing object stays. <paramref name="onEnd"/> is also called after
    /// a failed load.
    /// </summary>
    public void Add(string name, string path, PrefabAddSpace space, Action? onEnd = null)
    {
        // If the object was destroyed together with a character or a stage, or is shrinking away, its name is free again.
        if (things.GetValueOrDefault(name) is { Node.IsAlive: false } or { IsLeaving: true })
            Del(name);
        var thing = new Thing();
        if (!things.TryAdd(name, thing))
        {
            onEnd?.Invoke();
            return;
        }
        thing.Loading = LoadResource(name, path).Do(onDispose: () =>
        {
            if (thing.Script is null)
                things.Remove(name);
            if (IsAlive)
                onEnd?.Invoke();
        }).Subscribe(template =>
        {
            thing.Node = template.Instantiate(GetParent(space).Node);
            thing.Script = thing.Node.Below<PrefabScript>(inactive: true);
        });
    }

    /// <summary>Removes an object, or cancels its loading. It can shrink away before.</summary>
    public void Del(string name, float seconds = 0)
    {
        if (seconds > 0 && GetTransform(name) is { } leaving)
        {
            things[name].IsLeaving = true;
            Resize(name, leaving.LocalScale * Seed, seconds, () => Del(name));
            return;
        }
        if (things.Remove(name, out var thing))
        {
            thing.Loading?.Dispose();
            thing.Move.Finish();
            thing.Speed.Finish();
            thing.Size.Clear();
            // At once, because this frame's picture would need what the template gives back below.
            thing.Node.Alive()?.DestroyNow();
        }
        templates.Decrement(name);
    }

    public void SetScale(string name, Vector3 scale) => GetTransform(name)?.LocalScale = scale;

    /// <summary>Has an object grow from nothing to the size that it has.</summary>
    public void Grow(string name, float seconds)
    {
        if (seconds <= 0 || GetTransform(name) is not { } thing)
            return;
        var size = thing.LocalScale;
        thing.LocalScale = size * Seed;
        Resize(name, size, seconds);
    }

    /// <summary>Brings an object to another size.</summary>
    public void Resize(string name, Vector3 scale, float seconds, Action? onEnd = null)
    {
        if (GetTransform(name) is not { } thing)
            return;
        var start = thing.LocalScale;
        things[name].Size.Start(EasingPattern.SineInOut, seconds, rate => thing.LocalScale = Vector3.Lerp(start, scale, rate), onEnd);
    }

    public void LoadTexture(string name, string key, string path) => GetPrefabScript(name)?.LoadTexture(key, path);

    public void CallEvent(string name, string key) => GetPrefabScript(name)?.CallEvent(key);

    /// <param name="isOver">Whether to show the animation's end at once.</param>
    public void Play(string name, string state, int layer, bool isOver = false) =>
        GetPrefabScript(name)?.Play(state, layer, isOver: isOver);

    /// <summary>Moves an object. A running move is completed first. Easings that overshoot are limited.</summary>
    /// <param name="arc">
    /// Metres by which it rises above the straight way, as what is thrown does. That keeps its pace, and hops once more
    /// if the easing bounces.
    /// </param>
    public void Move(string name, Vector3 position, Quaternion rotation, EasingPattern pattern, float seconds,
        Action? onEnd = null, float arc = 0)
    {
        if (GetTransform(name) is not { } found)
        {
            onEnd?.Invoke();
            return;
        }
        var move = things[name].Move;
        move.Finish();
        var start = found.LocalPose;
        move.Start(arc == 0 ? pattern : EasingPattern.Linear, seconds, rate =>
        {
            var (share, height) = arc == 0 ? (rate, 0) : Thrown(rate, bounces: pattern == EasingPattern.BounceOut);
            found.LocalPosition = Vector3.Lerp(start.Position, position, Math.Clamp(share, 0, 1)) + Vector3.UnitY * height * arc;
            found.LocalRotation = Quaternion.Lerp(start.Rotation, rotation, Math.Clamp(share, 0, 1));
        }, onEnd);
    }

    /// <summary>Has an object glide from where it is to where an action puts it, such as into another hand.</summary>
    public void Glide(string name, float seconds, Action put)
    {
        if (seconds <= 0 || GetTransform(name) is not { } thing)
        {
            put();
            return;
        }
        var (position, rotation) = (thing.Position, thing.Rotation);
        put();
        var goal = thing.LocalPose;
        (thing.Position, thing.Rotation) = (position, rotation);
        Move(name, goal.Position, goal.Rotation, EasingPattern.SineInOut, seconds);
    }

    /// <summary>The covered share of the way, and the height above it as a share of the arc's.</summary>
    static (float Share, float Height) Thrown(float time, bool bounces)
    {
        const float Landing = 0.72f, Hop = 0.12f;
        if (!bounces)
            return (time, Arc(time));
        return time < Landing ? (time / Landing, Arc(time / Landing)) : (1, Hop * Arc((time - Landing) / (1 - Landing)));

        static float Arc(float share) => 4 * share * (1 - share);
    }

    /// <summary>
    /// Animates the speed of an object's animations to a value, then sets it to <paramref name="endSpeed"/>.
    /// </summary>
    public void TimeScale(string name, float target, float seconds, EasingPattern pattern, float endSpeed,
        Action? onEnd = null)
    {
        if (GetPrefabScript(name) is not { } script)
        {
            onEnd?.Invoke();
            return;
        }
        var change = things[name].Speed;
        change.Finish();
        var start = script.CurrentSpeed;
        change.Start(pattern, seconds, rate => Set(float.Lerp(start, target, Math.Clamp(rate, 0, 1))),
            (() => Set(endSpeed)) + onEnd);

        void Set(float speed) => script.SetSpeed(speed, remember: true);
    }

    public void MoveUpdate()
    {
        // Callbacks of moves may add or remove objects.
        moving.Clear();
        moving.AddRange(things.Values);
        foreach (var thing in moving)
        {
            thing.Move.Update(Time.Delta);
            thing.Speed.Update(Time.Delta);
            thing.Size.Update(Time.Delta);
        }
    }

    public void Pause()
    {
        foreach (var thing in things.Values)
            thing.Script.Alive()?.Pause();
    }

    public void Unpause()
    {
        foreach (var thing in things.Values)
            thing.Script.Alive()?.Unpause();
    }

    protected override void OnDestroy()
    {
        templates.Clear();
        things.Clear();
        foreach (var template in preloaded.Values)
            ResourceLoader.Release(template);
        preloaded.Clear();
    }

    /// <summary>Loads a template. If it is already loaded, it is emitted immediately.</summary>
    Observable<Scenode> LoadResource(string name, string path) =>
        (preloaded.GetValueOrDefault(path) ?? templates.GetObject(name) as Scenode) is { } held
            ? Observable.Return(held)
            : Load(path).Do(template => templates.Addtion(name, template));

    Observable<Scenode> Load(string path) =>
        ResourceLoader.AssetBundleLoadAsync<Scenode>(path).WhereNotNull().TakeUntilDestroy(this);

    [AuthoredRecord]
    public sealed class SpaceTransform
    {
        [Authored] public PrefabAddSpace Space { get; set; }

        [Authored] public Scenode? Transform { get; set; }
    }

    sealed class Thing
    {
        public IDisposable? Loading { get; set; }

        public Scenode? Node { get; set; }

        public PrefabScript? Script { get; set; }

        public EasingSlot Move { get; } = new();

        public EasingSlot Speed { get; } = new();

        public EasingSlot Size { get; } = new();

        /// <summary>Whether it is shrinking away.</summary>
        public bool IsLeaving { get; set; }
    }
}

/// <summary>Where an object is created: on the stage, or on one of the screen's canvases.</summary>
public enum PrefabAddSpace { Default, UICenter, UIFoward, UIBack }
