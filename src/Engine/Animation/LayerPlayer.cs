namespace Nerith.Engine;

/// <summary>
/// Plays the states of one layer of one animator. During a fade both states play; when transitions follow quickly,
/// several lie over each other.
/// </summary>
sealed class LayerPlayer(Animator animator, AnimatorLayer layer, int index)
{
    /// <summary>The playing states, from the lowest to the one that is fading in; empty before the start.</summary>
    readonly List<PlayingState> states = [];

    public float Weight { get; set; } = layer.Weight;

    public AnimatorLayer Layer => layer;

    /// <summary>The state that plays; during a fade, the one below.</summary>
    public PlayingState Current
    {
        get
        {
            Start();
            return states.Count > 1 ? states[^2] : states[^1];
        }
    }

    /// <summary>The state that is fading in.</summary>
    public PlayingState? Next => states.Count > 1 ? states[^1] : null;

    /// <summary>Fades to a state, or starts it at once when the fade has no length.</summary>
    public void Enter(AnimatorState state, float fadeSeconds, float normalizedTime = 0, AnimatorTransition? transition = null)
    {
        if (fadeSeconds > 0)
            Start();
        var playing = new PlayingState(state, animator) { Time = normalizedTime, FadeSeconds = fadeSeconds, Transition = transition };
        states.Add(playing);
        if (fadeSeconds <= 0)
            DropCovered();
        Tell(playing, static (behaviour, animator, info, layer) => behaviour.OnEnter(animator, info, layer));
    }

    public void Step(float seconds, List<(double, ClipEvent)> events)
    {
        Start();
        for (var i = 0; i < states.Count; i++)
        {
            if (i == states.Count - 1)
                states[i].Follow(animator);
            states[i].Advance(animator, seconds, events);
        }
        if (states[^1].Cover >= 1)
            DropCovered();
        for (var i = 0; i < states.Count; i++)
            Tell(states[i], static (behaviour, animator, info, layer) => behaviour.OnUpdate(animator, info, layer));
        if (FindTransition() is { } transition)
            Enter(layer.Find(transition.To)!, transition.Seconds, transition: transition);
    }

    public void Show(PoseMixer pose)
    {
        // Each state covers those below it by as much as it has faded in.
        var left = 1f;
        for (var i = states.Count - 1; i >= 0 && left > 0; i--)
        {
            var share = i == 0 ? left : left * Eased(states[i].Cover);
            states[i].Show(pose, share, layer);
            left -= share;
        }
        pose.EndLayer(Weight, layer.IsAdditive);
    }

    /// <summary>Ends all states. The next use starts from the first state.</summary>
    public void Stop() => states.Clear();

    float Eased(float cover) => layer.Eases ? cover * cover * (3 - 2 * cover) : cover;

    void Start()
    {
        if (states.Count == 0)
            Enter(layer.States.FirstOrDefault() ?? new AnimatorState(), 0);
    }

    void DropCovered()
    {
        while (states.Count > 1)
        {
            var left = states[0];
            states.RemoveAt(0);
            Tell(left, static (behaviour, animator, info, layer) => behaviour.OnExit(animator, info, layer));
        }
    }

    AnimatorTransition? FindTransition()
    {
        var top = states[^1];
        if (states.Count == 1)
            return Find(layer.Anywhere, top) ?? Find(top.State.Transitions, top);
        return top.Transition?.Interruption switch
        {
            Interruption.Source => Find(states[^2].State.Transitions, states[^2]),
            Interruption.Target => Find(top.State.Transitions, top),
            _ => null
        };
    }

    AnimatorTransition? Find(List<AnimatorTransition> transitions, PlayingState from)
    {
        foreach (var transition in transitions)
        {
            // Only a trigger restarts the state that plays. A condition that stays true would do so in every frame.
            var isAgain = transition.To == states[^1].State.Name;
            var isBarred = isAgain && transitions == layer.Anywhere && !animator.HasTrigger(transition.When);
            if (!isBarred && layer.Find(transition.To) is not null && from.HasPassed(transition.ExitTime) && animator.Use(transition.When))
                return transition;
        }
        return null;
    }

    void Tell(PlayingState playing, Action<StateBehaviour, Animator, StateInfo, int> call)
    {
        foreach (var behaviour in playing.Behaviours)
            try
            {
                call(behaviour, animator, playing.Info, index);
            }
            catch (Exception error)
            {
                Log.Error(error, animator);
            }
    }
}
