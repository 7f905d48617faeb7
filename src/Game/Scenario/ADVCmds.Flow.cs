using Nerith.Auralis;
using Nerith.UI;

namespace Nerith.ADV;

// Waiting, loading, and changing to another script.
public sealed partial class ADVCmds
{
    readonly WaitCommand waitCommand = new();
    Routine? autoTap;

    public void ActWaitFrame(int frames, Action? finished = null) => waitCommand.Act(ScenarioExecutor, frames, finished);

    /// <summary>
    /// Waits for a tap. If lines advance automatically, it ends after <paramref name="autoFrames"/>, unless that is
    /// negative.
    /// </summary>
    public void ActWaitTap(int autoFrames)
    {
        ScenarioExecutor.StartWait(WaitKind.ByClick);
        EndLoading();
        CommonUI.InputGuard(false);
        CommonUI.OnClickFullScreen += ClickActWaitTap;
        if (autoFrames >= 0)
            autoTap = Run(TapAutomatically(Utility.ConvertFrameToSec(autoFrames)));
    }

    public void EndWaitTap()
    {
        CommonUI.OnClickFullScreen -= ClickActWaitTap;
        ScenarioExecutor.EndWait(WaitKind.ByClick);
        autoTap?.Stop();
    }

    /// <summary>
    /// Shows the tips or the episode's title card, and holds the script until everything that its rows need is loaded.
    /// </summary>
    public void ActLoading(int character, int background, LoadingScenarioType kind)
    {
        ShowSystemUI(true);
        if (kind == LoadingScenarioType.Tips)
            Loading.Instance.Show(LoadingType.Tips);
        else
            Loading.Instance.ShowScenario(new LoadingScenarioArgument
            {
                Type = kind, BGID = background, CharacterID = character, ScenarioID = ScenarioID,
                Episode = FlashVariable.Episode, EpisodeNo = FlashVariable.EpisodeNo,
                Chapter = FlashVariable.ChapterName, ChapterID = FlashVariable.ChapterID, DateID = FlashVariable.DateID
            });
        Run(Preload()).WhenEnded(Hold(WaitKind.ByLoad));
    }

    /// <summary>
    /// Replaces the running script with another one. If a tag is named, the new script starts after it.
    /// </summary>
    public void ActExecuteScenario(int scenario, string tag)
    {
        var former = ScenarioExecutor;
        former.StartWait(WaitKind.ByLoad);
        LoadScript(scenario).Where(_ => former.CurrentStatus == ScenarioExecutor.Status.Running).Subscribe(json =>
        {
            former.SetStatus(ScenarioExecutor.Status.NotRunning);
            if (!ExecuteScenario(json, onFinish))
                EndScenario();
            else if (tag.Length > 0)
                ScenarioExecutor.JumpTag(tag);
        }).AddTo(this);
    }

    /// <summary>Loads the text of a script, which is released when the scene ends.</summary>
    public Observable<string> LoadScript(int scenario) =>
        LoadObjects.Load<string>(ADVResourceLoader.GetEventMacroPath(scenario));

    /// <summary>Hides a loading screen that is still shown, and starts the music that has waited for that.</summary>
    static void EndLoading()
    {
        if (Loading.IsShown)
            Loading.Instance.HideScenario(waitAnim: false);
        SoundManager.Instance.AudioPlayer.SetStandbyMode(false);
    }

    void ClickActWaitTap()
    {
        CommonUI.ClickFullScreenSE();
        EndWaitTap();
    }

    IEnumerator<Wait> TapAutomatically(float seconds)
    {
        for (var left = seconds; left > 0 || !IsCounting(); left -= IsCounting() ? Time.Delta : 0)
            yield return Wait.Frame;
        EndWaitTap();

        bool IsCounting() => !CommonUI.IsPause && (TextMode.IsModeAuto || IsScenarioCommandAuto);
    }

    IEnumerator<Wait> Preload()
    {
        var music = SoundManager.Instance.AudioPlayer;
        music.Stop(SoundUtility.FADE);
        music.SetStandbyMode(true);
        IEnumerator<Wait>[] loads =
        [
            CharacterModel.Preload(), MapModel.Preload(null, null, this), PrefabManager.Preload(null, null),
            SoundPreload(), EffectPreload(), PreloadMovie()
        ];
        yield return Wait.For(Array.ConvertAll(loads, Run));
        // The files that models were read from take a hundred megabytes, which the runtime would keep while the story is read.
        UnusedMemory.ReleaseGarbage();
    }
}
