using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>
/// The marks on a body, one for each state of its unit. Most states begin and end without a command, so the marks are
/// updated from the unit's present states.
/// </summary>
public sealed class StateMarks(BattleContext context, BattleCharacter body)
{
    /// <summary>
    /// The index of the emitter that draws the sign over the head. It is hidden for monsters, whose plates show the same
    /// signs.
    /// </summary>
    const int Sign = 1;

    /// <summary>The effect for each present state. Null while it loads, and for a state without an effect.</summary>
    readonly Dictionary<StateType, IVFXPlayHandle?> marks = [];

    public bool Has(StateType state) => marks.ContainsKey(state);

    bool IsShown => body.IsVisible && context.Effects.AreMarksShown;

    /// <summary>Shows or hides all marks, depending on the body and on the present shot.</summary>
    public void Show()
    {
        foreach (var mark in marks.Values.OfType<IVFXPlayHandle>())
            Show((VFXObject)mark.Object);
    }

    public void Refresh()
    {
        var states = body.Status.States.GetStates().Select(static state => state.Type).ToHashSet();
        foreach (var gone in marks.Keys.Except(states).ToList())
            if (marks.Remove(gone, out var handle))
                handle?.Release();
        foreach (var state in states)
            if (marks.TryAdd(state, null))
                body.Run(Add(state));
    }

    IEnumerator<Wait> Add(StateType state)
    {
        if (body.IsVisible)
            yield return Wait.For(EffectSign.Show(context, body, BuffIconKey.Create(state)));
        var path = context.Effects.PathOf($"BTL_Mark_{state}");
        if (path.Exists<Scenode>())
            yield return Wait.For(context.Effects.Fetch(path, template => Wear(state, template)));
    }

    void Wear(StateType state, Scenode template)
    {
        if (!marks.TryGetValue(state, out var worn) || worn is not null)
            return;
        var handle = marks[state] = context.Effects.Play(body, template, copy =>
        {
            var mark = copy.Add<VFXObject>().On(body);
            if (body.IsHeroine && body.Locator.THead is { } head)
                mark.AddFunction(new OverHead(mark.Transform, head));
            return mark;
        });
        Show((VFXObject)handle.Object);
    }

    void Show(VFXObject mark)
    {
        mark.SetVisibility(IsShown);
        if (!body.IsHeroine)
            mark.Node.Below<ParticleEffect>()?.Show(Sign, false);
    }

    /// <summary>Keeps a mark above a head that leans forwards.</summary>
    sealed class OverHead(Transform mark, Transform head) : IVFXFunctionOnTick
    {
        public bool OnTick(IVFXContext context)
        {
            if (head.IsAlive)
                mark.Position = head.Position with { Y = mark.Position.Y };
            return true;
        }
    }
}
