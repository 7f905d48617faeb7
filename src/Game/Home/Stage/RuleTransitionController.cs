using Nerith.Transition;

namespace Nerith.Home;

/// <summary>Covers the picture along a pattern, or uncovers it, in a quarter of a second.</summary>
public sealed class RuleTransitionController : Component, IUpdate
{
    const float Seconds = 0.25f;

    [Authored] readonly RuleTransitionImage ruleTransition = null!;

    readonly RuleEvent ruleEvent = new();
    float threshold;
    bool isIn;

    public bool IsWiping { get; private set; }

    /// <summary>
    /// Covers. The action follows the end of this wipe and of every later one, until <see cref="EventClear"/>.
    /// </summary>
    public void SetInTransition(Action? action) => Begin(isCovering: true, action);

    /// <summary>
    /// Removes the cover by a wipe. Behind a loading screen it is removed at once, because the wipe would only begin
    /// when that screen has gone.
    /// </summary>
    public void SetOutTransition(Action? action)
    {
        Begin(isCovering: false, action);
        if (!Loading.IsShown)
            return;
        threshold = 0;
        ruleTransition.AnimationThreshold(threshold);
    }

    public void EventClear() => ruleEvent.ClearAll();

    public void Update()
    {
        if (!IsWiping)
            return;
        threshold += (isIn ? Time.Delta : -Time.Delta) / Seconds;
        ruleTransition.AnimationThreshold(threshold);
        if (isIn ? threshold < 1 : threshold > 0)
            return;
        IsWiping = false;
        // Even an open cover costs a pass over the whole picture.
        ruleTransition.Node.ActiveSelf = isIn;
        ruleEvent.Do();
    }

    void Begin(bool isCovering, Action? action)
    {
        isIn = isCovering;
        threshold = isIn ? 0 : 1;
        IsWiping = ruleTransition.Node.ActiveSelf = true;
        ruleTransition.SetInverseFlag(!isIn);
        ruleTransition.AnimationThreshold(threshold);
        ruleEvent.Add(action);
    }

    /// <summary>The actions at the end of a wipe, in the order in which they came.</summary>
    public sealed class RuleEvent
    {
        Action? actions;

        public IDisposable Add(Action? action)
        {
            actions += action;
            return Disposable.Create(() => Remove(action));
        }

        public void Remove(Action? action) => actions -= action;

        public void Do() => actions?.Invoke();

        public void ClearAll() => actions = null;
    }
}
