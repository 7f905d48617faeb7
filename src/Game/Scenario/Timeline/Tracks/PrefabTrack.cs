using Nerith.Figures;
using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>
/// Puts another model in the place of a character for as long as a clip lasts, and turns the rest of the timeline to it. Whether
/// she is seen is left to her activation track.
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
        if (old.Get<LiveFigure>() is { Properties: { } before } was && model.Get<LiveFigure>() is { Properties: { } after } figure)
        {
            figure.IsAttentive = was.IsAttentive;
            after.LookAtTarget.LocalPosition = before.LookAtTarget.LocalPosition;
            after.SK_Neck.Enabled = before.SK_Neck.Enabled;
            after.SK_Head.Enabled = before.SK_Head.Enabled;
        }
        // The agent knows only the tracks that have their usual names.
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

/// <summary>Shows the costume that the scene names.</summary>
public sealed class PrefabActivationTrack : PrefabTrack<PrefabActivationClip>;

public sealed class PrefabActivationClip : PrefabClip;

/// <summary>Shows the costume that the scene names; but in a story that is read again, the one that the player has chosen.</summary>
public sealed class PrefabLoaderTrack : PrefabTrack<PrefabLoaderClip>
{
    protected override string CostumeOf(PrefabLoaderClip clip) =>
        ResumeSettings.Instance.scenarioPlayMode.Value == ResumeSettings.ScenarioPlayMode.PlayBack
        && ModelAgent.GetUserSettingCostume(Parent?.Name ?? "") is { Length: > 0 } chosen
            ? chosen
            : clip.PrefabName;
}

public sealed class PrefabLoaderClip : PrefabClip;
