namespace Nerith.Scenario.Timeline;

/// <summary>Gives a character the face of each clip that begins. After the clip she keeps it.</summary>
public sealed class FacialTrack : FaceTrack<FacialClip>;

/// <summary>A track that acts through the facial controller of the character in whose group it stands.</summary>
public abstract class FaceTrack<TClip> : Track<TClip, Animator> where TClip : TrackClip
{
    FacialController? facialController;

    /// <summary>All tracks of a group share one, unless their names end in different "/parts".</summary>
    internal FacialController? Controller => facialController = facialController.Alive() ?? Find();

    /// <summary>Tells the scene's author of a clip that has no face to act on.</summary>
    internal void CheckBinding()
    {
        if (Target is null)
            Log.Error($"{GetType().Name}にAnimatorが挿入されていません。");
    }

    protected override void Attach(Animator animator) => Controller?.Animator = animator;

    FacialController? Find()
    {
        if (Director?.Node.Get<Presenter>() is not { } presenter || Parent is not { Name: var group })
            return null;
        var part = Name.Contains('/') ? Name[Name.IndexOf('/')..] : "";
        var found = presenter.InstantiateFacialController(group + part).Get<FacialController>();
        found?.Initialize(presenter, group);
        return found;
    }
}

public sealed class FacialClip : TrackClip
{
    /// <summary>Rows of the facial status table.</summary>
    [Authored] public int Eye { get; set; } = FacialController.MOUTH_ID_EXPRESSION_DEFAULT;
    [Authored] public int Mouth { get; set; } = FacialController.MOUTH_ID_EXPRESSION_DEFAULT;

    [Authored] public bool MouthFreeze { get; set; }
    [Authored] public float Loudness { get; set; } = 1;
    [Authored] public bool Blink { get; set; } = true;

    /// <summary>Whether she blinks even while somebody talks.</summary>
    [Authored] public bool Emotional { get; set; }

    /// <summary>Seconds between blinks, and the share by which they vary.</summary>
    [Authored] public float Span { get; set; } = 20;
    [Authored] public float RandamRateOfSpan { get; set; } = 0.1f;

    Animator? shownOn;

    protected override void Enter() => (Track as FacialTrack)?.CheckBinding();

    protected override void Exit() => shownOn = null;

    /// <summary>Once for each model that she has while the clip lasts.</summary>
    protected override void Process(TrackFrame frame)
    {
        if (Track is not FacialTrack { Target: { } animator, Controller: { } face } || animator == shownOn)
            return;
        shownOn = animator;
        face.Eye = Eye;
        face.Mouth = Mouth;
        face.MouthFreeze = MouthFreeze;
        face.Loudness = Math.Clamp(Loudness, 0, 1);
        face.Blink = Blink;
        face.Emotional = Emotional;
        face.Span = Span;
        face.RandamRateOfSpan = RandamRateOfSpan;
    }
}
