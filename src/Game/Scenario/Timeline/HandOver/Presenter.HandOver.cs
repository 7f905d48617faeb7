using Nerith.Auralis;

namespace Nerith.Scenario;

// How a script enters a scene, and how the scene is left.
public sealed partial class Presenter
{
    public enum CallType { Normal, EventMacro }

    public delegate void EndCallback(bool isAuto, TextMode textMode, bool isSkip);

    /// <summary>Seconds in which picture and music go.</summary>
    public const float FadeSeconds = 0.3f;

    EndCallback? callEventMacroEnd;

    public CallType CalledBy => callEventMacroEnd is null ? CallType.Normal : CallType.EventMacro;

    /// <summary>Whether it has ended, and the fade covers what is left of it.</summary>
    public bool HasLeft { get; private set; }

    public TimelineEventMacro TimelineEventMacro => field ??= Node.GetOrAdd<TimelineEventMacro>();

    /// <summary>Takes over from a script, before or after its own set-up. The callback comes once, behind the fade's cover.</summary>
    public void CallEventMacro(bool isAuto, TextMode textMode, EndCallback ended)
    {
        callEventMacroEnd = ended;
        TextMode = textMode;
        SetMode(isAuto ? Mode.Auto : Mode.Manual, IsFast);
    }

    /// <summary>Ends the scene. One that no script has called leads to the home.</summary>
    public void GotoNextScene(bool isSkip)
    {
        if (CurrentState == State.End)
            return;
        CurrentState = State.End;
        Director.Speed = 0;
        ScenarioUI.HideChoices();
        ScenarioUI.Out();
        var sound = SoundManager.Instance;
        sound.VoicePlayer.Stop();
        sound.Pause(false);
        sound.AudioPlayer.Stop(FadeSeconds);
        Run(Leave(isSkip));
    }

    IEnumerator<Wait> Leave(bool isSkip)
    {
        yield return Wait.For(Fade.Instance.FadeIn(FadeSeconds));
        ScenarioUI.VisibleCanvas(false);
        Director.Stop();
        ScenarioObjects.Node.ActiveSelf = false;
        HasLeft = true;
        if (callEventMacroEnd is { } ended)
        {
            ended(IsAuto, TextMode, isSkip);
            yield break;
        }
        WhenDestroyed(static () => Fade.Instance.FadeOut());
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }
}
