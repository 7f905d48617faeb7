using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>The sound with which a control answers a press: <c>enabledSoundID="se_0268_sys_tap_back"</c>.</summary>
public readonly record struct SpecifySoundID(eSoundIDs SoundID) : IParsable<SpecifySoundID>
{
    public static SpecifySoundID Tap => new(eSoundIDs.se_0266_sys_tap);

    public static SpecifySoundID Refusal => new(eSoundIDs.se_0267_sys_tap_disable);

    public static SpecifySoundID Parse(string text, IFormatProvider? provider) =>
        new((eSoundIDs)AuthoredText.Read(typeof(eSoundIDs), text));

    public static bool TryParse(string? text, IFormatProvider? provider, out SpecifySoundID sound)
    {
        var isKnown = Enum.TryParse<eSoundIDs>(text, out var id);
        sound = new(id);
        return isKnown;
    }

    /// <summary>Plays the sound. An error is logged, and does not stop the caller.</summary>
    public void Play() => Guard.Run(static sound => SoundUtility.PlaySE(sound), SoundID);
}
