namespace Nerith.Engine;

/// <summary>
/// Several tweens that run one after the other, side by side, or from a given time. Their own delays, loops and events
/// work, but must be set before they are added. The sequence ends with the owner of its first tween.
/// </summary>
public sealed class Sequence : Tween
{
    readonly List<(Tween Tween, double Start)> parts = [];
    double lastStart;
    double time;
    int shownPass;

    public Sequence() : base(0, Engine.Ease.Linear, null) { }

    /// <summary>Adds a tween that begins when everything added so far has ended.</summary>
    public Sequence Append(Tween tween) => Insert(Length, tween);

    /// <summary>Adds a tween that begins together with the last one added.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(double start, Tween tween)
    {
        if (double.IsInfinity(tween.Duration))
            throw new ArgumentException("A tween that never ends cannot be part of a sequence.", nameof(tween));
        Nest(tween);
        if (Owner is null && tween.Owner is { } owner)
            For(owner);
        // Parts stand in the order of their starts, so that of two that change the same value the later one wins.
        var index = parts.FindIndex(part => part.Start > start);
        parts.Insert(index < 0 ? parts.Count : index, (tween, start));
        lastStart = start;
        Length = Math.Max(Length, start + tween.Duration);
        return this;
    }

    /// <summary>Adds a pause before what is appended next.</summary>
    public Sequence Wait(float seconds)
    {
        Length += seconds;
        return this;
    }

    /// <summary>Calls an action when everything added so far has ended.</summary>
    public Sequence Call(Action action) => Append(Value(0, 0, 0, static _ => { }).OnComplete(action));

    private protected override void Begin() { }

    private protected override void Show(int pass, double share)
    {
        for (; shownPass < pass; shownPass++)
        {
            var isBack = Kind == LoopKind.PingPong && shownPass % 2 != 0;
            MoveTo(isBack ? double.NegativeInfinity : Length);
            if (Kind != LoopKind.PingPong)
                MoveTo(double.NegativeInfinity);
        }
        shownPass = pass;
        MoveTo(share * Length);
    }

    private protected override void End()
    {
        if (!IsAlive)
            return;
        foreach (var (tween, _) in parts)
            tween.Kill();
        base.End();
    }

    void MoveTo(double to)
    {
        var isBack = to < time;
        time = to;
        // When running back, the earliest tween must have the last word.
        for (var i = 0; i < parts.Count; i++)
        {
            var (tween, start) = parts[isBack ? parts.Count - 1 - i : i];
            if (tween is { IsAlive: true, Owner: null or { IsAlive: true } })
                tween.GoTo(to - start);
        }
    }
}
