using Nerith.Figures;

namespace Nerith.Gacha;

/// <summary>Sets a figure's facial expression. She looks into the camera unless a clip says otherwise.</summary>
public sealed class ExpressionTrack : Track<ExpressionClip, LiveFigure>;

public sealed class ExpressionClip : TrackClip
{
    const float SyllablesPerSecond = 8;

    static readonly Vowel[] babble = [Vowel.A, Vowel.E, Vowel.O, Vowel.N, Vowel.A, Vowel.I, Vowel.U];

    float spoken;

    [Authored] public string? Eyes { get; set; }
    [Authored] public string? Mouth { get; set; }
    [Authored] public bool LooksAway { get; set; }

    /// <summary>
    /// Seconds for which her lips move. They go on while the timeline waits for a tap, as her voice does.
    /// </summary>
    [Authored] public float Speaks { get; set; }

    protected override void Process(TrackFrame frame)
    {
        var figure = Target<LiveFigure>()!;
        figure.IsAttentive = !LooksAway;
        figure.Face.Express(Eyes, FacePart.Eyes);
        figure.Face.Express(Mouth, FacePart.Mouth);
        if (spoken < Speaks)
            figure.Face.Says = babble[(int)(spoken * SyllablesPerSecond) % babble.Length];
        spoken += Engine.Time.Delta;
    }
}

/// <summary>Gives the stage's sun another colour and direction while a clip lasts.</summary>
public sealed class KeyLightTrack : Track<KeyLightClip, Atmosphere>
{
    protected override void Attach(Atmosphere air)
    {
        if (air.Sun is { } sun)
            Borrow(() => (sun.Color, sun.Transform.LocalRotation), before =>
                (sun.Color, sun.Transform.LocalRotation) = before);
    }
}

public sealed class KeyLightClip : TrackClip
{
    [Authored] public Color Color { get; set; } = Color.White;

    /// <summary>The sun's direction in degrees: downwards (pitch) and around (yaw).</summary>
    [Authored] public float Pitch { get; set; }
    [Authored] public float Yaw { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Target<Atmosphere>()!.Sun is not { } sun)
            return;
        sun.Color = Color;
        sun.Transform.LocalAngles = new(Pitch, Yaw, 0);
    }
}
