namespace Nerith.UiTools;

/// <summary>
/// Base class of small animations of their own node. A tweener that does not loop disables itself at the end.
/// </summary>
public abstract class UiTweener : Component, IUpdate
{
    float progress, direction = 1;

    /// <summary>The group in which a <see cref="UiTweenControl"/> plays this tweener.</summary>
    [Authored] public int Group { get; set; }

    [Authored] public float Duration { get; set; } = 1;
    [Authored] public Ease Ease { get; set; } = Ease.Linear;
    [Authored] public LoopStyle Style { get; set; }

    /// <summary>Shows the start of the animation and enables the tweener.</summary>
    public void ResetRT()
    {
        Enabled = true;
        progress = 0;
        Sample(0);
    }

    public void Play(PlayDirection way)
    {
        direction = way == PlayDirection.Toggle ? -direction : (float)way;
        Enabled = true;
        Advance(0);
    }

    public void Update() => Advance(Time.Delta);

    protected abstract void Sample(float share);

    void Advance(float seconds)
    {
        progress += direction * (Duration > 0 ? seconds / Duration : 1);
        if (Style == LoopStyle.Once)
            progress = Math.Clamp(progress, 0, 1);
        var share = Style switch
        {
            LoopStyle.Loop => progress - MathF.Floor(progress),
            LoopStyle.PingPong => MathF.Abs(MathF.IEEERemainder(progress, 2)),
            _ => progress,
        };
        Sample(Ease.At(share));
        if (Style == LoopStyle.Once && share == (direction > 0 ? 1 : 0))
            Enabled = false;
    }
}

public enum LoopStyle { Once, Loop, PingPong }

public enum PlayDirection { Reverse = -1, Toggle, Forward }

public sealed class UiTweenTransform : UiTweener
{
    public enum Member { Position, Scale, Rotation }

    [Authored] public Member Changes { get; set; }
    [Authored] public Vector3 From { get; set; }
    [Authored] public Vector3 To { get; set; }

    protected override void Sample(float share)
    {
        var value = Vector3.Lerp(From, To, share);
        if (Changes == Member.Position)
            Transform.LocalPosition = value;
        else if (Changes == Member.Scale)
            Transform.LocalScale = value;
        else
            Transform.LocalAngles = value;
    }
}

/// <summary>Animates the colour of the graphic on its node, including its alpha.</summary>
public sealed class UiTweenColor : UiTweener
{
    [Authored] public Color From { get; set; } = Color.White;
    [Authored] public Color To { get; set; } = Color.White;

    protected override void Sample(float share) => Node.Get<Graphic>()?.Color = Color.Lerp(From, To, share);
}
