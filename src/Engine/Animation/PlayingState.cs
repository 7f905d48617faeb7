namespace Nerith.Engine;

/// <summary>A state while it plays, with the clips that its names stand for in this animator.</summary>
sealed class PlayingState
{
    readonly AnimationClip?[] clips;
    readonly float[] shares;
    int version = -1;
    float faded, length;
    double before;
    bool loops;

    public PlayingState(AnimatorState state, Animator animator)
    {
        State = state;
        clips = new AnimationClip?[state.Blend?.Points.Count ?? 1];
        shares = new float[clips.Length];
        shares[0] = 1;
        Behaviours = state.Behaviours.Count == 0 ? [] : [.. state.Behaviours.Select(animator.Own)];
        Follow(animator);
    }

    public AnimatorState State { get; }

    public StateBehaviour[] Behaviours { get; }

    /// <summary>The time in the state, counted in passes.</summary>
    public double Time { get; set; }

    public float FadeSeconds { get; init; }

    /// <summary>How far the state has faded in, from 0 to 1.</summary>
    public float Cover => FadeSeconds <= 0 ? 1 : MathF.Min(faded / FadeSeconds, 1);

    /// <summary>The transition that has led to the state; null when the game has started it.</summary>
    public AnimatorTransition? Transition { get; init; }

    public StateInfo Info => new(State.Name, (float)Time, length, loops);

    /// <summary>The clips with a weight above 0.</summary>
    public IEnumerable<AnimationClip> Clips => clips.Where((clip, i) => shares[i] > 0).OfType<AnimationClip>();

    /// <summary>Updates the clips behind the state's names and the weights of its blend.</summary>
    public void Follow(Animator animator)
    {
        var controller = animator.Controller!;
        if (version != controller.Version)
        {
            version = controller.Version;
            for (var i = 0; i < clips.Length; i++)
                clips[i] = (State.Blend?.Points[i].Clip ?? State.Clip) is { } name ? animator.ClipOf(name) : State.Drawn;
        }
        State.Blend?.Weigh(animator, shares);
        length = 0;
        loops = false;
        for (var i = 0; i < clips.Length; i++)
        {
            length += shares[i] * (clips[i]?.Length ?? State.Length);
            loops |= shares[i] > 0 && clips[i]?.Loops == true;
        }
        // A clip that is a single pose has no length of its own.
        if (length <= 0)
            length = State.Length;
    }

    public void Advance(Animator animator, float seconds, List<(double, ClipEvent)> events)
    {
        faded += seconds;
        before = Time;
        Time = State.TimeParameter is { } led ? animator.GetFloat(led) : Time + seconds * State.Speed / length;
        for (var i = 0; i < clips.Length; i++)
            if (shares[i] > 0 && clips[i] is { Events.Count: > 0 } clip)
                Collect(clip, events);
    }

    public void Show(PoseMixer pose, float share, AnimatorLayer layer)
    {
        for (var i = 0; i < clips.Length; i++)
            if (shares[i] * share > 0 && clips[i] is { } clip)
                pose.Add(clip, clip.Moment(Time * clip.Length), shares[i] * share, layer.IsAdditive, layer.Mask);
    }

    /// <summary>
    /// Whether this frame may leave the state by its exit time, in lengths of the clip. In a looping state, an exit
    /// time up to 1 comes again in every pass.
    /// </summary>
    public bool HasPassed(float? exitTime) => exitTime is not { } exit
        || (loops && exit <= 1 ? Math.Floor(Time - exit) > Math.Floor(before - exit) : Time >= exit);

    void Collect(AnimationClip clip, List<(double After, ClipEvent Event)> events)
    {
        foreach (var happening in clip.Events)
        {
            var share = clip.Length > 0 ? happening.Time / clip.Length : 0;
            var next = clip.Loops ? Math.Ceiling(before - share) + share : share;
            if (next >= before && next < Time)
                events.Add((next - before, happening));
        }
    }
}
