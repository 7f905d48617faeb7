using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>An image effect with its settings. It is used only while it is on.</summary>
[AuthoredRecord]
public abstract class VolumeEffect
{
    IReadOnlyList<Setting>? settings;

    [Authored, DefaultValue(true)] public bool IsOn { get; set; } = true;

    internal IReadOnlyList<Setting> Settings =>
        settings ??= [.. AuthoredType.Of(GetType()).Members
            .Where(member => member.Type.IsAssignableTo(typeof(Setting)))
            .Select(member => (Setting)member.Get(this)!)];
}

/// <summary>Lets bright places shine beyond their edges.</summary>
public sealed class Bloom : VolumeEffect
{
    [Authored] public Setting<float> Intensity { get; set; } = 0f;

    /// <summary>How bright a place must be, from 0 to 1.</summary>
    [Authored] public Setting<float> Threshold { get; set; } = 0.85f;

    [Authored] public Setting<Color> Tint { get; set; } = Color.White;
}

/// <summary>Blurs what lies in front of or behind a distance, as a lens does.</summary>
public sealed class DepthOfField : VolumeEffect
{
    /// <summary>The distance in metres at which the picture is sharp.</summary>
    [Authored] public Setting<float> FocusDistance { get; set; } = 10f;

    /// <summary>The f-number; a larger one keeps more of the picture sharp.</summary>
    [Authored] public Setting<float> Aperture { get; set; } = 5.6f;

    /// <summary>The focal length in millimetres; a longer one blurs more.</summary>
    [Authored] public Setting<float> FocalLength { get; set; } = 50f;

    /// <summary>
    /// How much of its blur is left to what lies before that distance. With less than a lens has, a thing held up to it
    /// stays readable.
    /// </summary>
    [Authored] public Setting<float> Foreground { get; set; } = 1f;
}

public class ColorAdjustments : VolumeEffect
{
    /// <summary>The brightness in steps, each of which doubles it.</summary>
    [Authored] public Setting<float> Exposure { get; set; } = 0f;

    /// <summary>The contrast, from −100 to 100; 0 leaves it as it is.</summary>
    [Authored] public Setting<float> Contrast { get; set; } = 0f;

    [Authored] public Setting<Color> Filter { get; set; } = Color.White;

    /// <summary>Whether a dark, cool or orange filter lies on what is around figures more than on the figures themselves.</summary>
    [Authored] public Setting<bool> SparesFigures { get; set; } = false;

    /// <summary>The change of hue in degrees.</summary>
    [Authored] public Setting<float> HueShift { get; set; } = 0f;

    [Authored] public Setting<float> Saturation { get; set; } = 0f;
}

/// <summary>Adjusts the colours of figures alone. This happens while they are drawn, and needs no pass.</summary>
public sealed class FigureColors : ColorAdjustments;

/// <summary>Maps each brightness, from 0 to 1, to another one.</summary>
public sealed class ColorCurves : VolumeEffect
{
    [Authored] public Setting<Curve> Master { get; set; } = Curve.Straight;
    [Authored] public Setting<Curve> Red { get; set; } = Curve.Straight;
    [Authored] public Setting<Curve> Green { get; set; } = Curve.Straight;
    [Authored] public Setting<Curve> Blue { get; set; } = Curve.Straight;
}

/// <summary>
/// Changes dark, middle and bright tones. Each has factors around 1 for red, green and blue, and a fourth number that
/// is added to all three.
/// </summary>
public sealed class LiftGammaGain : VolumeEffect
{
    [Authored] public Setting<Vector4> Lift { get; set; } = new Vector4(1, 1, 1, 0);
    [Authored] public Setting<Vector4> Gamma { get; set; } = new Vector4(1, 1, 1, 0);
    [Authored] public Setting<Vector4> Gain { get; set; } = new Vector4(1, 1, 1, 0);
}

public enum Tones { Plain, Soft, Film }

/// <summary>Maps brightness beyond white back into the picture.</summary>
public sealed class ToneMapping : VolumeEffect
{
    [Authored] public Setting<Tones> Mode { get; set; } = Tones.Plain;
}

/// <summary>Separates the colours towards the edges of the picture.</summary>
public sealed class ChromaticAberration : VolumeEffect
{
    [Authored] public Setting<float> Intensity { get; set; } = 0f;
}

/// <summary>Darkens or colours the picture towards its corners.</summary>
public sealed class Vignette : VolumeEffect
{
    [Authored] public Setting<Color> Color { get; set; } = Engine.Color.Black;
    [Authored] public Setting<float> Intensity { get; set; } = 0f;
    [Authored] public Setting<float> Smoothness { get; set; } = 0.2f;
}

/// <summary>Shifts blocks of the picture and separates their colours.</summary>
public sealed class BlockGlitch : VolumeEffect
{
    [Authored] public Setting<bool> Enabled { get; set; } = false;
    [Authored] public Setting<float> Fade { get; set; } = 1f;
    [Authored] public Setting<float> Speed { get; set; } = 10f;
    [Authored] public Setting<float> Amount { get; set; } = 0.5f;
}

/// <summary>Shifts lines of the picture.</summary>
public sealed class LineGlitch : VolumeEffect
{
    [Authored] public Setting<bool> Enabled { get; set; } = false;
    [Authored] public Setting<float> Amount { get; set; } = 0.5f;
    [Authored] public Setting<float> LineWidth { get; set; } = 1f;
    [Authored] public Setting<float> Speed { get; set; } = 1f;
    [Authored] public Setting<float> Offset { get; set; } = 1f;
    [Authored] public Setting<float> Alpha { get; set; } = 1f;
}
