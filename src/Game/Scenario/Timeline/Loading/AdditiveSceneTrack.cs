namespace Nerith.Scenario.Timeline;

/// <summary>The stages of a timeline scene.</summary>
public sealed class AdditiveSceneTrack : Track<AdditiveSceneClip>;

/// <summary>Shows a stage during the clip. The timeline waits while the stage is loading.</summary>
public sealed class AdditiveSceneClip : TrackClip
{
    [Authored] public string SceneName { get; set; } = "";

    Presenter? Presenter => Director?.Node.Get<Presenter>();

    protected override void Enter() => Presenter?.StartLoadAdditiveSceneManager(SceneName);

    protected override void Exit() => Presenter?.UnloadAdditiveScene(SceneName);
}
