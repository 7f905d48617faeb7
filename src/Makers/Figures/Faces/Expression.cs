using System.Numerics;

namespace Nerith.Makers.Figures;

/// <summary>
/// Shapes of eyes, brows and mouth that make an expression. Lengths are fractions of the head's height.
/// </summary>
readonly record struct Expression()
{
    /// <summary>How far the eyelid is open: 0 closed, 1 open, more than 1 when startled.</summary>
    public float LeftLid { get; init; } = 1;
    public float RightLid { get; init; } = 1;

    /// <summary>Where closed lids meet: −1 low and calm, 0 pressed together, 1 in a happy arch.</summary>
    public float Arch { get; init; } = -1;

    /// <summary>How far the lower lid comes up.</summary>
    public float Squint { get; init; }

    /// <summary>Turns the upper lid, and the line of closed ones: the outer end sinks when it is above 0.</summary>
    public float Droop { get; init; }

    public float BrowHeight { get; init; }

    /// <summary>Above 0 the inner ends rise (worry), below 0 they sink (anger).</summary>
    public float BrowTilt { get; init; }

    /// <summary>How hard the brows are pressed together, from 0 to 1: they come closer, and are drawn bolder.</summary>
    public float BrowPress { get; init; }

    /// <summary>Raises the left brow, and lowers the right one.</summary>
    public float BrowSkew { get; init; }

    public float MouthWidth { get; init; } = 0.040f;
    public float MouthOpen { get; init; }

    /// <summary>How far the mouth's corners are above its middle.</summary>
    public float MouthCurve { get; init; } = 0.008f;

    /// <summary>How level the middle of a mouth stays whose corners sink: 0 for a bow, 1 for lips that are held still.</summary>
    public float MouthLevel { get; init; }

    /// <summary>
    /// 1 for a flat upper lip with all the opening below it, 0 for a round mouth, −1 for a flat lower lip with all of it above.
    /// </summary>
    public float MouthFlat { get; init; } = 1;

    /// <summary>Makes the line of the mouth tremble.</summary>
    public float MouthWaver { get; init; }

    /// <summary>How hard the lips are pressed together, which makes their line bolder.</summary>
    public float MouthPress { get; init; }

    /// <summary>How far the chin pushes up the lower lip, which throws a shade, from 0 to 1.</summary>
    public float Pucker { get; init; }

    /// <summary>Raises the mouth's left corner above the right one.</summary>
    public float MouthSkew { get; init; }

    /// <summary>Red cheeks: 0.5 for those of tears and pride, 1 with the strokes of somebody who is shy.</summary>
    public float Blush { get; init; }

    /// <summary>A bead of sweat: 0 or 1.</summary>
    public float Sweat { get; init; }

    /// <summary>How far tears run: 1 for one that hangs below the eye, more down the cheeks.</summary>
    public float Tears { get; init; }

    /// <summary>Whether tears hang at the outer ends of the lashes, as those of laughter do, and run no further.</summary>
    public bool TearsStay { get; init; }

    /// <summary>How much water stands in the eyes: it lies on the lower lid and gleams in the iris.</summary>
    public float Wet { get; init; }

    /// <summary>From 0 for tears of both eyes to 1 for those of the left one alone.</summary>
    public float TearsOfOne { get; init; }

    /// <summary>How red the nose gets of those who redden when they weep.</summary>
    public float Sore { get; init; }

    /// <summary>How much of an expression depends on whether somebody fights her tears, from 0 to 1.</summary>
    public float Sob { get; init; }

    /// <summary>How much less those who fight their tears open their mouths when they laugh or are angry; the others open them more.</summary>
    public float Reserve { get; init; }

    /// <summary>How much room an expression leaves for the way in which somebody bears her grief, from 0 to 1.</summary>
    public float Grief { get; init; }

    /// <summary>The same for the way in which she shows her joy.</summary>
    public float Joy { get; init; }

    /// <summary>The expression as a face with these traits wears it.</summary>
    public Expression On(FaceTraits traits) => Grieving(traits).Glad(traits.Joy);

    Expression Grieving(FaceTraits traits)
    {
        var way = traits.Grief;
        var held = Held(traits.Restraint, way.Shuts);
        var pressed = Grief * way.Lips;
        // Whoever breaks into tears can hardly hold her smile.
        var smile = Grief * MathF.Max(0, way.Smile) * (1 - 0.5f * Sob);
        var pout = Grief * MathF.Max(0, -way.Smile);
        var knit = Grief * MathF.Max(0, way.Frown);
        var pleading = Grief * MathF.Max(0, -way.Frown);
        // Whose eyes are wet needs all of her composure.
        var composure = MathF.Min(1, Grief + 0.4f * Wet);
        var wide = 1 + 0.16f * Grief * way.Wide;
        var reserve = Reserve * traits.Restraint;
        return held with
        {
            LeftLid = held.LeftLid * wide,
            RightLid = held.RightLid * wide,
            // Only eyes that are cast down turn away. Those that look at somebody would show nothing but their whites.
            Gaze = Gaze - new Vector2(0.7f * Gaze.Y * Grief * way.Aside, 0),
            BrowTilt = BrowTilt * (1 - composure * way.Level) - 0.04f * knit + 0.08f * pleading,
            BrowSkew = BrowSkew + composure * way.Uneven,
            BrowHeight = BrowHeight - 0.028f * knit + 0.016f * pleading,
            BrowPress = BrowPress + 0.8f * knit,
            MouthWidth = MouthWidth * (1 + 0.2f * pressed + 0.3f * smile - 0.06f * reserve),
            // Pressed lips only part when somebody breaks into tears.
            MouthOpen = held.MouthOpen * (1 - 0.4f * reserve) * (1 - pressed * (1 - 0.5f * Sob)),
            // A sad smile bends all of the mouth, also one that sobs.
            MouthCurve = float.Lerp(held.MouthCurve * (1 - 0.5f * pressed), 0.014f, smile) - 0.012f * pout,
            MouthFlat = float.Lerp(MouthFlat, 0.8f, smile),
            MouthWaver = held.MouthWaver + 0.0026f * pressed,
            MouthPress = pressed,
            MouthSkew = MouthSkew + 0.008f * Grief * way.Aside,
            Sore = Sore * way.Red,
            Blush = MathF.Max(Blush, 0.5f * Sob * way.Red),
        };
    }

    /// <summary>Eyes that stay open in joy are narrowed from below, and their light is larger.</summary>
    Expression Glad(Joy way)
    {
        var eyes = Joy * way.Eyes;
        var grin = Joy * way.Grin;
        return this with
        {
            LeftLid = LeftLid + eyes * (1 - 0.4f * MathF.Max(0, grin)),
            RightLid = RightLid + eyes * (1 + 0.4f * MathF.Min(0, grin)),
            Squint = Squint + 0.018f * MathF.Min(1, eyes),
            Iris = Iris + 0.06f * eyes,
            Wet = Wet + 0.5f * eyes,
            BrowTilt = BrowTilt + 0.05f * Joy * way.Brows,
            MouthOpen = MouthOpen * (1 + Joy * way.Laugh),
            MouthCurve = MouthCurve + 0.014f * Joy * MathF.Max(0, -way.Laugh),
            MouthSkew = MouthSkew + 0.012f * grin,
        };
    }

    /// <summary>The expression of somebody who fights her tears, above 0, or lets them run, below it.</summary>
    Expression Held(float restraint, bool shuts)
    {
        var held = Sob * restraint;
        // Between wide open and shut, eyes would look tired.
        var isShut = Sob > 0 && shuts;
        return this with
        {
            LeftLid = isShut ? 0 : LeftLid + 0.05f * held,
            RightLid = isShut ? 0 : RightLid + 0.05f * held,
            // Who lets her tears run squeezes her eyes, the others only close them.
            Arch = isShut ? (held < 0 ? 0 : -1) : Arch,
            MouthOpen = MathF.Max(0, MouthOpen * (1 - (held > 0 ? 0.8f : 0.5f) * held)),
            MouthCurve = MouthCurve * (1 - 0.5f * MathF.Max(0, held)),
            MouthWaver = MouthWaver + 0.0034f * MathF.Max(0, held),
            Tears = Tears * (1 - 0.18f * held),
        };
    }

    /// <summary>
    /// How much is left of the brows and eyes that are a heroine's own. Those that rise outwards would make her sadness sly.
    /// </summary>
    public float Own => 1 - 0.8f * Math.Clamp(MathF.Abs(BrowTilt) / 0.07f, 0, 1);

    /// <summary>Moves both irises to the figure's left, and up.</summary>
    public Vector2 Gaze { get; init; }

    public float Iris { get; init; } = 1;

    public static readonly Expression Calm = new();

    /// <summary>The expressions that a face has as morphs, by name.</summary>
    public static readonly IReadOnlyList<(string Name, Expression Face)> All =
    [
        ("blinkLeft", new() { LeftLid = 0 }),
        ("blinkRight", new() { RightLid = 0 }),
        ("A", new() { MouthWidth = 0.046f, MouthOpen = 0.062f, MouthFlat = 0.75f }),
        ("I", new() { MouthWidth = 0.058f, MouthOpen = 0.020f, MouthCurve = 0.009f }),
        ("U", new() { MouthWidth = 0.022f, MouthOpen = 0.026f, MouthFlat = 0.3f, MouthCurve = 0 }),
        ("E", new() { MouthWidth = 0.052f, MouthOpen = 0.036f }),
        ("O", new() { MouthWidth = 0.030f, MouthOpen = 0.052f, MouthFlat = 0.35f, MouthCurve = 0 }),
        ("N", new() { MouthWidth = 0.034f, MouthCurve = 0.001f }),
        ("smile", new() { Squint = 0.026f, MouthWidth = 0.064f, MouthCurve = 0.027f, BrowHeight = 0.014f }),
        ("joy", new() { LeftLid = 0, RightLid = 0, Arch = 1, BrowHeight = 0.020f, MouthWidth = 0.068f,
            MouthOpen = 0.060f, MouthCurve = 0.018f, Reserve = 1, Joy = 1 }),
        ("worry", new() { LeftLid = 1.06f, RightLid = 1.06f, Droop = 0.016f, Squint = 0.006f, Iris = 0.88f, BrowTilt = 0.080f,
            BrowPress = 0.3f, BrowHeight = 0.014f, MouthWidth = 0.042f, MouthOpen = 0.018f, MouthFlat = 0.3f,
            MouthCurve = -0.010f, MouthLevel = 0.7f, MouthSkew = 0.006f, Sweat = 1, Grief = 0.5f }),
        ("sad", new() { LeftLid = 0.84f, RightLid = 0.84f, Droop = 0.044f, Squint = 0.012f, Gaze = new(0.004f, -0.030f), Iris = 1.06f,
            BrowTilt = 0.100f, BrowPress = 0.4f, BrowHeight = -0.006f, MouthWidth = 0.046f, MouthCurve = -0.011f, MouthLevel = 1,
            MouthWaver = 0.0010f, Pucker = 0.8f, Wet = 0.8f, Grief = 1 }),
        ("angry", new() { LeftLid = 0.84f, RightLid = 0.84f, Droop = -0.054f, Squint = 0.018f, Iris = 0.90f,
            BrowTilt = -0.102f, BrowPress = 0.8f, BrowHeight = -0.028f, MouthWidth = 0.056f, MouthOpen = 0.018f,
            MouthFlat = 0.2f, MouthCurve = -0.034f, Reserve = 2.5f }),
        ("surprised", new() { LeftLid = 1.24f, RightLid = 1.24f, Iris = 0.76f, BrowHeight = 0.052f, MouthWidth = 0.034f,
            MouthOpen = 0.060f, MouthFlat = 0.4f, MouthCurve = 0 }),
        ("shy", new() { LeftLid = 0.86f, RightLid = 0.86f, Droop = 0.020f, Squint = 0.010f, Gaze = new(0.030f, -0.014f),
            BrowTilt = 0.066f, BrowHeight = 0.004f, MouthWidth = 0.040f, MouthCurve = 0.002f, MouthWaver = 0.0036f, Blush = 1,
            Grief = 0.35f }),
        ("closed", new() { LeftLid = 0, RightLid = 0 }),
        ("content", new() { LeftLid = 0, RightLid = 0, Arch = 1, BrowHeight = 0.010f, MouthWidth = 0.050f, MouthCurve = 0.015f }),
        ("wink", new() { LeftLid = 0, Arch = 1, BrowHeight = 0.010f, MouthWidth = 0.054f, MouthOpen = 0.026f, MouthCurve = 0.016f }),
        ("ponder", new() { LeftLid = 0.74f, RightLid = 0.74f, Gaze = new(0.026f, -0.024f), BrowTilt = 0.024f, BrowHeight = -0.006f, MouthWidth = 0.028f,
            MouthCurve = -0.007f }),
        ("curious", new() { LeftLid = 1.08f, RightLid = 1.08f, Iris = 1.05f, BrowHeight = 0.028f, BrowTilt = 0.010f, MouthWidth = 0.020f,
            MouthOpen = 0.018f, MouthFlat = 0.4f, MouthCurve = 0 }),
        ("doubt", new() { LeftLid = 0.56f, RightLid = 0.74f, Squint = 0.014f, BrowTilt = -0.014f, BrowHeight = -0.010f,
            MouthWidth = 0.028f, MouthCurve = -0.006f }),
        ("annoyed", new() { LeftLid = 0.62f, RightLid = 0.62f, Droop = -0.014f, BrowTilt = -0.050f, BrowHeight = -0.020f,
            MouthWidth = 0.032f, MouthCurve = -0.022f }),
        ("scorn", new() { LeftLid = 0.48f, RightLid = 0.48f, Iris = 0.9f, BrowHeight = 0.008f, BrowTilt = -0.010f, MouthWidth = 0.034f,
            MouthOpen = 0.014f, MouthCurve = -0.010f }),
        ("sly", new() { LeftLid = 0.6f, RightLid = 0.6f, Squint = 0.020f, Droop = -0.010f, BrowTilt = -0.026f, MouthWidth = 0.062f,
            MouthCurve = 0.022f }),
        ("shout", new() { LeftLid = 1.02f, RightLid = 1.02f, Droop = -0.042f, Iris = 0.84f, BrowTilt = -0.092f, BrowPress = 1,
            BrowHeight = -0.022f, MouthWidth = 0.068f, MouthOpen = 0.094f, MouthFlat = 0.4f, MouthCurve = -0.022f }),
        ("shocked", new() { LeftLid = 1.30f, RightLid = 1.30f, Squint = -0.010f, Iris = 0.54f, BrowHeight = 0.034f, BrowTilt = 0.050f,
            MouthWidth = 0.048f, MouthOpen = 0.086f, MouthFlat = 0.3f, MouthCurve = -0.016f }),
        ("gloomy", new() { LeftLid = 0.68f, RightLid = 0.68f, Droop = 0.050f, Gaze = new(0.016f, -0.036f), BrowTilt = 0.056f,
            BrowHeight = -0.020f, MouthWidth = 0.040f, MouthCurve = -0.024f, MouthLevel = 0.8f, Grief = 0.3f }),
        ("cry", new() { LeftLid = 0.86f, RightLid = 0.86f, Droop = 0.050f, Squint = 0.034f, Iris = 1.06f, BrowTilt = 0.160f,
            BrowPress = 1, BrowHeight = -0.010f, MouthWidth = 0.066f, MouthOpen = 0.052f, MouthFlat = -0.1f,
            MouthCurve = -0.018f, MouthLevel = 0.6f, MouthWaver = 0.0030f, Pucker = 1, Wet = 1, Tears = 3.2f, Sore = 1, Sob = 1,
            Grief = 0.8f }),
        ("mourn", new() { LeftLid = 0.86f, RightLid = 0.86f, Droop = 0.034f, Squint = 0.016f, Iris = 1.04f,
            BrowTilt = 0.080f, BrowPress = 0.2f, BrowHeight = 0.002f, MouthWidth = 0.044f, MouthCurve = -0.010f, MouthLevel = 0.8f,
            Pucker = 0.8f, Wet = 0.9f, Tears = 1.9f, TearsOfOne = 1, Grief = 0.8f }),
        ("dawning", new() { LeftLid = 0.94f, RightLid = 0.94f, Droop = 0.012f, Squint = 0.010f, BrowTilt = 0.034f, BrowHeight = 0.010f,
            MouthWidth = 0.048f, MouthCurve = 0.016f }),
        ("breathless", new() { LeftLid = 1.16f, RightLid = 1.16f, Iris = 0.72f, BrowTilt = 0.040f, BrowHeight = 0.042f,
            MouthWidth = 0.022f, MouthOpen = 0.020f, MouthFlat = 0.4f, MouthCurve = 0 }),
        ("tearful", new() { LeftLid = 1.08f, RightLid = 1.08f, Droop = 0.034f, Squint = 0.014f, Iris = 1.08f,
            BrowTilt = 0.130f, BrowPress = 0.6f, BrowHeight = 0.004f, MouthWidth = 0.050f, MouthOpen = 0.008f, MouthFlat = 0.2f,
            MouthCurve = -0.013f, MouthLevel = 0.8f, MouthWaver = 0.0022f, Pucker = 1, Wet = 1, Sore = 1, Grief = 0.5f }),
        ("overjoyed", new() { LeftLid = 0, RightLid = 0, Arch = 1, BrowTilt = 0.090f, BrowHeight = 0.018f,
            MouthWidth = 0.068f, MouthOpen = 0.062f, MouthFlat = 0.9f, MouthCurve = 0.016f, MouthWaver = 0.0016f, Blush = 0.5f,
            Wet = 0.5f, Tears = 1.2f, TearsStay = true, Sore = 1, Reserve = 0.7f, Joy = 1 }),
        ("afraid", new() { LeftLid = 1.20f, RightLid = 1.20f, Squint = 0.008f, Iris = 0.62f, BrowTilt = 0.124f,
            BrowPress = 0.6f, BrowHeight = 0.018f, MouthWidth = 0.054f, MouthOpen = 0.028f, MouthFlat = 0,
            MouthCurve = -0.018f, MouthLevel = 0.7f, MouthWaver = 0.0024f, Wet = 0.3f, Sweat = 1 }),
        ("proud", new() { LeftLid = 0, RightLid = 0, BrowHeight = 0.034f, BrowTilt = -0.020f, MouthWidth = 0.066f,
            MouthCurve = 0.030f, Blush = 0.5f }),
        ("relieved", new() { LeftLid = 0, RightLid = 0, BrowTilt = 0.070f, BrowHeight = 0.016f, MouthWidth = 0.044f,
            MouthOpen = 0.026f, MouthFlat = 0.7f, MouthCurve = 0.012f }),
        ("caught", new() { LeftLid = 1.10f, RightLid = 1.10f, Iris = 0.78f, Gaze = new(0.036f, 0), BrowTilt = 0.046f,
            BrowHeight = 0.030f, MouthWidth = 0.052f, MouthWaver = 0.0052f, MouthCurve = -0.004f, Sweat = 1 }),
        ("pain", new() { LeftLid = 0, RightLid = 0, Arch = 0, Droop = -0.050f, BrowTilt = -0.090f, BrowPress = 1,
            BrowHeight = -0.040f, MouthWidth = 0.074f, MouthOpen = 0.034f, MouthFlat = 0.2f, MouthCurve = -0.030f,
            MouthSkew = 0.005f, Sweat = 1 }),
        ("hush", new() { LeftLid = 0.86f, RightLid = 0.86f, BrowHeight = 0.012f, MouthWidth = 0.032f, MouthOpen = 0.016f, MouthFlat = 0.5f,
            MouthCurve = 0.002f }),
        ("blush", new() { Blush = 1 }),
        ("wet", new() { Wet = 1 }),
        ("halfLeft", new() { LeftLid = 0.5f }),
        ("halfRight", new() { RightLid = 0.5f }),
        ("browsUp", new() { BrowHeight = 0.022f }),
        ("browsDown", new() { BrowHeight = -0.012f, BrowTilt = -0.016f }),
    ];
}
