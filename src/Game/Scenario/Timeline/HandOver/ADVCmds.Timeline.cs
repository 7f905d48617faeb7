using Nerith.OvraEx;
using Nerith.Scenario;
using Nerith.UI;

namespace Nerith.ADV;

// A script hands the screen to a timeline scene, and gets it back as it was. The picture goes dark both ways.
public sealed partial class ADVCmds
{
    /// <summary>Whether a timeline scene has the screen, or is on its way in or out.</summary>
    public bool IsInTimeline { get; private set; }

    /// <summary>
    /// Holds the script while a timeline scene plays. A skip there ends the scenario too, unless it only skips back. A scene
    /// that is missing or cannot play is logged and left out.
    /// </summary>
    public void ActCallTimelineEvent(string scene, bool isSkipBack, JsonCommandList rows)
    {
        var path = ScenarioDefine.TimelineScenePath(scene);
        if (ResourceLoader.IsExistAddress<SceneTemplate>(path))
            Run(CallTimelineEvent(path, isSkipBack, [.. rows], Hold(WaitKind.ByLoad)));
        else
            Log.Error($"There is no timeline scene \"{path}\"; the script goes on without it.");
    }

    IEnumerator<Wait> CallTimelineEvent(string path, bool isSkipBack, JsonCommandList rows, Action done)
    {
        IsInTimeline = true;
        // While the windows are away the pace counts as off, and would come back from the scene as that.
        CommonUI.ShowWindows();
        ShowMenu(false);
        ShowSystemUI(true);
        yield return Wait.For(Fade.Instance.FadeIn(Presenter.FadeSeconds));

        var isSkip = false;
        var restores = new Stack<Action>();
        Scene? scene = null;
        Presenter? presenter = null;
        // A scene with a manager is not a stage: the story's own, or one that it plays over and whose routines must go on.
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
        // Its stages go at the end of the next frame, and their light with them.
        yield return Wait.Frame;
        while (restores.TryPop(out var restore))
            restore();

        SetAutoButtonUI();
        if (isSkip && !isSkipBack)
        {
            Loading.Instance.Show(LoadingType.Tips);
            EndScenario();
        }
        // After a failed load the player is on her way to the title, and the story must not end as read meanwhile.
        else if (scene is not null)
        {
            ShowMenu(true);
            done();
        }
        IsInTimeline = false;
        Fade.Instance.FadeOut(Presenter.FadeSeconds);
    }

    /// <summary>Gives a scene's presenter all that the reader has had so far. None if the scene has nobody to play it.</summary>
    Presenter? HandOver(Scene scene, JsonCommandList rows, Action<bool> ended)
    {
        var objects = scene.Everything().ToList();
        if (objects.Find(static node => node.Name == ScenarioDefine.Presenter)?.Get<Presenter>() is not { IsActive: true } presenter
            || !objects.Exists(static node => node.Get<SceneManager>() is not null && node.Get<SceneInitializer>() is not null))
        {
            Log.Error($"The timeline scene \"{scene.Name}\" lacks its Presenter or SceneManager; the script goes on without it.");
            return null;
        }
        var (log, known) = (CommonUI.LogManager, CommonUI.LogManager.Count);
        Scenes.Active = scene;
        presenter.TimelineEventMacro.SetCommandList(rows);
        presenter.Title = Title;
        presenter.Summary = Summary;
        presenter.IsFast = IsFastMode;
        presenter.LogManager.SetLogData([.. log.Datas]);
        presenter.ScenarioUI.Menu.DateMenu(forceOffAuto);
        presenter.ModeChanged += () =>
            SetPace(presenter.IsFast ? ReadingPace.Fast : presenter.IsAuto ? ReadingPace.Auto : ReadingPace.Tap);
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

    /// <summary>Uncovers a scene once its first picture is complete, and ends when it has covered itself again.</summary>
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

    /// <summary>Takes cast, camera, pictures and windows out of sight, and lets time run at the reader's pace alone.</summary>
    void PutScreenAway(Stack<Action> restores)
    {
        var (active, timeScale) = (Scenes.Active, FlashVariable.CommandTimeScale);
        restores.Push(() => Scenes.Active = active);
        restores.Push(() => FlashVariable.CommandTimeScale = timeScale);
        FlashVariable.CommandTimeScale = 1;
        Deactivate(StageRoot, restores);
        Disable(static component => component is Canvas or Camera or ParticleEffect, restores);
    }

    /// <summary>With them goes the look that they have lent the story's own volumes.</summary>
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
