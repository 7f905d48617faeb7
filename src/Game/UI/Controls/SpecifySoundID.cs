namespace Nerith.UI;

/// <summary>The sound with which a control answers a press.</summary>
[AuthoredRecord]
public sealed class SpecifySoundID
{
    public static SpecifySoundID Tap => new();

    public static SpecifySoundID Refusal => new();

    public void Play() => NotBuilt.Yet("the sound of a control");
}
