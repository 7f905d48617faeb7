using Nerith.HeartScope;

namespace Nerith.UI;

/// <summary>Shows the name of the speaker and the line. A new line takes the place of the one before.</summary>
public sealed class VoiceWindow : Component
{
    /// <summary>Seconds for which a line stays after the time that it takes to read.</summary>
    const float LingerSeconds = 2;

    [Authored] readonly TextEx talker = null!, voiceText = null!;
    [Authored] readonly ScriptAnimMulti scriptAnim = null!;
    [Authored] readonly Scenode window = null!;

    Routine? reading;

    enum ScriptAnims { Enter, ChangeIn, ChangeOut, Exit }

    PanelAnimation<ScriptAnims> Animation => field ??= new(scriptAnim, ScriptAnims.Exit);

    public void SetTalker(int heroineId) => talker.Value = HeroineUtility.GetPersonalName(heroineId);

    public void SetUp(string text)
    {
        voiceText.Value = text;
        if (Animation.Current == ScriptAnims.Exit)
        {
            window.ActiveSelf = true;
            Animation.Play(ScriptAnims.Enter);
        }
        else
            Animation.Play(ScriptAnims.ChangeIn, () => Animation.Play(ScriptAnims.ChangeOut));
        reading?.Stop();
        reading = Run(CloseWhenRead(text));
    }

    public void Close()
    {
        if (Animation.Current is ScriptAnims.Enter or ScriptAnims.ChangeOut)
            Animation.Play(ScriptAnims.Exit, () => window.ActiveSelf = false);
    }

    IEnumerator<Wait> CloseWhenRead(string text)
    {
        yield return Wait.Seconds(LingerSeconds + SoundUtility.ReadingSeconds(text));
        Close();
    }
}
