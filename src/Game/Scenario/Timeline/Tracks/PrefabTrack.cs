using Nerith.Figures;
using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>
/// Replaces a character's model during a clip, and transfers the rest of the timeline to the new one. Her visibility is
/// left to her activation track.
/// </summary>
public abstract class PrefabTrack<TClip> : ObservedTrack<TClip, Scenode> where TClip : PrefabClip
{
    Scenode? defaultBinding;

    Presenter Presenter => Director!.Node.Get<Presenter>()
        ?? throw new InvalidOperationException($"{this} exchanges models, for which its director needs a presenter.");

    protected virtual string CostumeOf(TClip clip) => clip.PrefabName;

    protected override void Attach(Scenode figure) => defaultBinding ??= figure;

    protected override void OnClipIn(TClip clip, Scenode figure)
    {
        var costume = CostumeOf(clip);
        if (costume == "" || figure.Name.EndsWith(costume, StringComparison.Ordinal))
            return;
        var presenter = Presenter;
        presenter.PresenterPcPrefabLoadingCounterInc();
        presenter.ModelAgent.PcInstanceSubstitution(figure, costume, model =>
        {
            if (model is not null)
                Bind(figure, model);
            presenter.PresenterPcPrefabLoadingCounterDec();
        });
    }

    protected override void OnClipOut(TClip clip, Scenode figure)
    {
        if (figure == defaultBinding || defaultBinding.Alive() is not { } original)
            return;
        Presenter.ModelAgent.TakeOverWeapon(figure, original);
        Presenter.ModelAgent.PcInstanceBindToTimelineTracks(figure, original);
        Presenter.ModelAgent.PcInstanceBindToVirtualCameras(figure, original);
        Bind(figure, original);
    }

    void Bind(Scenode old, Scenode model)
    {
        model.Transform.LocalPose = old.Transform.LocalPose;
        if (old.Get<LiveFigure>() is { Properties: { } before } was
            && model.Get<LiveFigure>() is { Properties: { } after } figure)
        {
            figure.IsAttentive = was.IsAttentive;
            after.LookAtTarget.LocalPosition = before.LookAtTarget.LocalPosition;
            after.SK_Neck.Enabled = before.SK_Neck.Enabled;
            after.SK_Head.Enabled = before.SK_Head.Enabled;
        }
        // The agent only transfers tracks with their standard names.
        foreach (var track in Parent?.Tracks.Where(track => track.Bound is null or Scenode && track.On == On) ?? [])
            track.Bound = model;
        foreach (var reference in Director!.References.Where(reference => reference.To == old))
            reference.To = model;
        Bound = model;
        if (old == defaultBinding)
            old.ActiveSelf = false;
        else
            old.Destroy();
    }
}

public abstract class PrefabClip : TrackClip
{
    /// <summary>The costume's model, such as "PC_102".</summary>
    [Authored] public string PrefabName { get; set; } = "";
}

/// <summary>Shows a character in the costume of the clip.</summary>
public sealed class PrefabActivationTrack : PrefabTrack<PrefabActivationClip>;

public sealed class PrefabActivationClip : PrefabClip;

/// <summary>
/// Shows a character in the costume of the clip, or in a replayed story in the one that the player has chosen.
/// </summary>
public sealed class PrefabLoaderTrack : PrefabTrack<PrefabLoaderClip>
{
    protected override string CostumeOf(PrefabLoaderClip clip) =>
        ResumeSettings.Instance.scenarioPlayMode.Value == ResumeSettings.ScenarioPlayMode.PlayBack
        && ModelAgent.GetUserSettingCostume(Parent?.Name ?? "") is { Length: > 0 } chosen
            ? chosen
            : clip.PrefabName;
}

public sealed class PrefabLoaderClip : PrefabClip;
