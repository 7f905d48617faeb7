namespace Nerith.Scenario.Timeline;

/// <summary>The stages on which a scene plays.</summary>
public sealed class AdditiveSceneTrack : Track<AdditiveSceneClip>;

/// <summary>A stage that is there for as long as the clip lasts. The timeline holds while it loads.</summary>
public sealed class AdditiveSceneClip : TrackClip
{
    [Authored] public string SceneName { get; set; } = "";

    Presenter? Presenter => Director?.Node.Get<Presenter>();

    protected override void Enter() => Presenter?.StartLoadAdditiveSceneManager(SceneName);

    protected override void Exit() => Presenter?.UnloadAdditiveScene(SceneName);
}
