using Nerith.Auralis;

namespace Nerith.General;

// How long a spoken line stays on the screen.
public static partial class SoundUtility
{
    /// <summary>
    /// Seconds to wait after a voice was started before asking whether it still plays, because it must load first.
    /// </summary>
    public const float VoiceStartSeconds = 0.5f;

    const float ReadingSecondsPerCharacter = 0.14f;

    /// <summary>Voices are short: a line stays at least as long as it takes to read.</summary>
    public static float ReadingSeconds(string text) => text.Length * ReadingSecondsPerCharacter;

    /// <summary>Ends with the voice that has just been started.</summary>
    public static IEnumerator<Wait> UntilVoiceEnds()
    {
        yield return Wait.Seconds(VoiceStartSeconds);
        while (SoundManager.Instance.VoicePlayer.IsPlaying())
            yield return Wait.Frame;
    }
}
