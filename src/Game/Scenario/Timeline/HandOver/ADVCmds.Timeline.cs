using Nerith.Auralis;
using Nerith.OvraEx;
using Nerith.Scenario;

namespace Nerith.ADV;

// Switching from a script to a timeline scene and back. The screen fades to black both times.
public sealed partial class ADVCmds
{
    /// <summary>Whether a timeline scene is shown, or is fading in or out.</summary>
    public bool IsInTimeline { get; private set; }

    /// <summary>
    /// Plays a timeline scene and holds the script meanwhile. Skipping it also ends the scenario, unless
    /// <paramref name="isSkipBack"/> is true. A scene that is missing or cannot be played is logged and skipped.
    /// </summary>
    public void ActCallTimelineEvent(string scene, bool isSkipBack, JsonCommandList rows)
    {
        if (IsCatchingUp)
        {
            // The music ends with the scene.
            SoundManager.Instance.AudioPlayer.Stop();
            return;
        }
        var path = ScenarioDefine.TimelineScenePath(scene);
        if (ResourceLoader.IsExistAddress<SceneTemplate>(path))
            Run(CallTimelineEvent(path, isSkipBack, [.. rows], Hold(WaitKind.ByLoad)));
        else
            Log.Error($"There is no timeline scene \"{path}\"; the script goes on without it.");
    }

    IEnumerator<Wait> CallTimelineEvent(string path, bool isSkipBack, JsonCommandList rows, Action done)
    {
        IsInTimeline = true;
        // While the windows are hidden, auto counts as off, and the scene would return it as off.
        CommonUI.ShowWindows();
        ShowMenu(false);
        ShowSystemUI(true);
        yield return Wait.For(Fade.Instance.FadeIn(Presenter.FadeSeconds));

        var isSkip = false;
        var restores = new Stack<Action>();
        Scene? scene = null;
        Presenter? presenter = null;
        // Scenes with a manager are not stages: they are the scenario's own scene, or one in the background, whose
        // routines must continue.
        var stages = Scenes.List.Where(static other => other.FindComponent<SceneManagerBase>() is null).ToList();
        PutScreenAway(restores);
        yield return Wait.For(ResourceLoader.AssetBundleSceneLoadAsync(path, SceneMode.Additive).Do(loaded =>
        {
            scene = loaded;
            presenter = HandOver(loaded!, rows, skipped => isSkip = skipped);
        }));
        if (presenter is not null)
        {
            if (presenter.HasOwnStage)
                PutStagesAway(stages, restores);
            yield return Wait.For(Watch(presenter));
        }
        if (scene is not null)
            yield return Wait.For(Scenes.Unload(scene));
        // The scene's stages and their light are unloaded at the end of the next frame.
        yield return Wait.Frame;
        while (restores.TryPop(out var restore))
            restore();

        SetAutoButtonUI();
        if (isSkip && !isSkipBack)
        {
            Loading.Instance.Show(LoadingType.Tips);
            EndScenario();
        }
        // After a failed load the game returns to the title, and the story must not be counted as read.
        else if (scene is not null)
        {
            ShowMenu(true);
            done();
        }
        IsInTimeline = false;
        Fade.Instance.FadeOut(Presenter.FadeSeconds);
    }

    /// <summary>
    /// Passes rows, backlog and settings to the presenter of a timeline scene. Null if the scene lacks a presenter or a
    /// manager.
    /// </summary>
    Presenter? HandOver(Scene scene, JsonCommandList rows, Action<bool> ended)
    {
        var objects = scene.Everything().ToList();
        var hasManager = objects.Exists(static node =>
            node.Get<SceneManager>() is not null && node.Get<SceneInitializer>() is not null);
        var candidate = objects.Find(static node => node.Name == ScenarioDefine.Presenter)?.Get<Presenter>();
        if (!hasManager || candidate is not { IsActive: true } presenter)
        {
            Log.Error($"The timeline scene \"{scene.Name}\" lacks its Presenter or SceneManager; the script goes on without it.");
            return null;
        }
        var log = CommonUI.LogManager;
        var known = log.Count;
        Scenes.Active = scene;
        presenter.TimelineEventMacro.SetCommandList(rows);
        presenter.Title = Title;
        presenter.Summary = Summary;
        presenter.IsFast = IsFastMode;
        presenter.LogManager.SetLogData([.. log.Datas]);
        presenter.ScenarioUI.Menu.DateMenu(forceOffAuto);
        presenter.ModeChanged += () => SetPace(PaceOf(presenter));
        presenter.CallEventMacro(IsScenarioCommandAuto, TextMode, (isAuto, textMode, isSkip) =>
        {
            TextMode = textMode;
            SetAuto(isAuto);
            var heard = new List<LogManager.LogData>();
            presenter.LogManager.GetLogData(heard, known);
            log.SetLogData(heard);
            ended(isSkip);
        });
        return presenter;
    }

    static ReadingPace PaceOf(Presenter presenter)
    {
        if (presenter.IsFast)
            return ReadingPace.Fast;
        return presenter.IsAuto ? ReadingPace.Auto : ReadingPace.Tap;
    }

    /// <summary>Fades in when the scene is ready, and ends when the scene has ended and faded out.</summary>
    IEnumerator<Wait> Watch(Presenter presenter)
    {
        yield return Wait.Until(() => presenter.HasBegun);
        if (presenter.CurrentState != Presenter.State.End)
        {
            EndLoading();
            Fade.Instance.FadeOut(Presenter.FadeSeconds);
        }
        yield return Wait.Until(() => presenter.HasLeft);
    }

    /// <summary>
    /// Hides characters, pictures and windows, and disables the camera. Time only runs at the speed that the player has
    /// chosen.
    /// </summary>
    void PutScreenAway(Stack<Action> restores)
    {
        var active = Scenes.Active;
        var timeScale = FlashVariable.CommandTimeScale;
        restores.Push(() => Scenes.Active = active);
        restores.Push(() => FlashVariable.CommandTimeScale = timeScale);
        FlashVariable.CommandTimeScale = 1;
        Deactivate(StageRoot, restores);
        Disable(static component => component is Canvas or Camera or ParticleEffect, restores);
    }

    /// <summary>Hides the stages, and disables their post-processing.</summary>
    void PutStagesAway(List<Scene> stages, Stack<Action> restores)
    {
        foreach (var root in stages.SelectMany(static stage => stage.Roots).ToList())
            Deactivate(root, restores);
        Disable(static component => component is Volume, restores);
    }

    void Disable(Func<Component, bool> isMeant, Stack<Action> restores)
    {
        var components = Node.Scene!.Everything().SelectMany(static node => node.Components);
        foreach (var component in components.Where(component => component.IsActive && isMeant(component)).ToList())
        {
            component.Enabled = false;
            restores.Push(() => component.Alive()?.Enabled = true);
        }
    }

    static void Deactivate(Scenode node, Stack<Action> restores)
    {
        if (!node.ActiveSelf)
            return;
        node.ActiveSelf = false;
        restores.Push(() => node.Alive()?.ActiveSelf = true);
    }
}
