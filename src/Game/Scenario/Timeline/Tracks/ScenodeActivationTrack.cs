using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>
/// Shows a node during its clips. At the start of each clip, the timeline waits for models that are still loading.
/// </summary>
public sealed class ScenodeActivationTrack : ObservedTrack<ScenodeActivationClip, Scenode>
{
    protected override void Attach(Scenode node) => node.ActiveSelf = IsAnyActive;

    protected override void OnClipIn(ScenodeActivationClip clip, Scenode node) =>
        Director!.Node.Get<Presenter>()?.SetWaitLoading();

    protected override void OnClipping(ScenodeActivationClip clip, Scenode node) => node.ActiveSelf = true;

    protected override void OnClipOut(ScenodeActivationClip clip, Scenode node) => node.ActiveSelf = IsAnyActive;
}

public sealed class ScenodeActivationClip : TrackClip;
