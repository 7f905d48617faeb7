using Nerith.Ebbet;
using Nerith.Transition;

namespace Nerith.Gacha;

// Tracks that animate the interface. Between two clips an element keeps the values of the last one.

/// <summary>Moves, turns and scales an element.</summary>
public sealed class TransformAngleTrack : Track<TransformAngleClip, Quadnode>;

public sealed class TransformAngleClip : Transform2Clip
{
    protected override void Process(TrackFrame frame)
    {
        if (Weight == 1)
            Move(Target<Quadnode>()!);
    }
}

/// <summary>Moves the anchors of an element, and the element with them.</summary>
public sealed class TransformAnchorTrack : Track<TransformAnchorClip, Quadnode>;

public sealed class TransformAnchorClip : TrackClip
{
    [Authored] public EasedPoint Min { get; set; } = new() { Start = new(0.5f), End = new(0.5f) };
    [Authored] public EasedPoint Max { get; set; } = new() { Start = new(0.5f), End = new(0.5f) };

    protected override void Process(TrackFrame frame)
    {
        var element = Target<Quadnode>()!;
        element.AnchorMin = Min.At(Progress);
        element.AnchorMax = Max.At(Progress);
        element.AnchoredPosition = Vector2.Zero;
    }
}

/// <summary>Animates the colour of a picture or a text.</summary>
public sealed class UIGraphicTrack : Track<UIGraphicClip, Graphic>;

public sealed class UIGraphicClip : TrackClip
{
    [Authored] public Color From { get; set; } = Color.White;
    [Authored] public Color To { get; set; } = Color.White;
    [Authored] public EasingPattern EasingPattern { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Weight == 1)
            Target<Graphic>()!.Color = Color.Lerp(From, To, EasingPattern.At(Progress));
    }
}

/// <summary>Moves the element that holds a line of text, and fades the text in and out.</summary>
public sealed class TypesettingTrack : Track<TypesettingClip, Quadnode>;

public sealed class TypesettingClip : TrackClip
{
    [Authored] public EasedPoint Move { get; set; } = new();
    [Authored] public FadeFrame FadeIn { get; set; } = new();
    [Authored] public FadeFrame FadeOut { get; set; } = new();

    protected override void Process(TrackFrame frame)
    {
        var holder = Target<Quadnode>()!;
        holder.LocalPosition = new(Move.At(Progress), 0);
        var passed = (float)(Progress * Duration);
        var faded = FadeOut.Frame > 0 ? FadeOut.After(passed - ((float)Duration - FadeOut.Seconds)) : 0;
        if (holder.Node.Below<Text>(inactive: true) is { } text)
            text.Alpha = FadeIn.After(passed) * (1 - faded);
    }

    [AuthoredRecord]
    public sealed class FadeFrame
    {
        const float FramesPerSecond = 30;

        [Authored] public float Frame { get; set; }
        [Authored] public EasingPattern EasingPattern { get; set; }

        public float Seconds => Frame / FramesPerSecond;

        /// <summary>The progress of the fade after so many seconds: from 0 to 1.</summary>
        public float After(float seconds) =>
            Frame > 0 ? Math.Clamp(EasingPattern.At(Math.Clamp(seconds / Seconds, 0, 1)), 0, 1) : 1;
    }
}

/// <summary>An eased movement from one point to another.</summary>
[AuthoredRecord]
public sealed class EasedPoint
{
    [Authored] public Vector2 Start { get; set; }
    [Authored] public Vector2 End { get; set; }
    [Authored] public EasingPattern EasingPattern { get; set; }

    public Vector2 At(float share) => Vector2.Lerp(Start, End, EasingPattern.At(share));
}
