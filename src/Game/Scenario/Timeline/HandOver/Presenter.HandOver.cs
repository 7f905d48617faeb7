using Nerith.Auralis;

namespace Nerith.Scenario;

// Starting the scene from a script, and ending it.
public sealed partial class Presenter
{
    public enum CallType { Normal, EventMacro }

    public delegate void EndCallback(bool isAuto, TextMode textMode, bool isSkip);

    /// <summary>Seconds in which picture and music fade out.</summary>
    public const float FadeSeconds = 0.3f;

    EndCallback? callEventMacroEnd;

    /// <summary>Whether a script has started the scene. Nothing reads this.</summary>
    internal CallType CalledBy => callEventMacroEnd is null ? CallType.Normal : CallType.EventMacro;

    /// <summary>Whether the scene has ended and the screen has faded out.</summary>
    public bool HasLeft { get; private set; }

    public TimelineEventMacro TimelineEventMacro => field ??= Node.GetOrAdd<TimelineEventMacro>();

    /// <summary>
    /// Connects the scene to the script that plays it, before or after its initialization. The callback is called once,
    /// when the screen has faded out.
    /// </summary>
    public void CallEventMacro(bool isAuto, TextMode textMode, EndCallback ended)
    {
        callEventMacroEnd = ended;
        TextMode = textMode;
        SetMode(isAuto ? Mode.Auto : Mode.Manual, IsFast);
    }

    /// <summary>Ends the scene. If it was not started by a script, the home scene follows.</summary>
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
