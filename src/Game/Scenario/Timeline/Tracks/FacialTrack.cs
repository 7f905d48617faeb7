namespace Nerith.Scenario.Timeline;

/// <summary>Changes a character's expression at the start of each clip. She keeps it after the clip.</summary>
public sealed class FacialTrack : FaceTrack<FacialClip>;

/// <summary>Base class of tracks that control the face of the character in whose group they are.</summary>
public abstract class FaceTrack<TClip> : Track<TClip, Animator> where TClip : TrackClip
{
    FacialController? facialController;

    /// <summary>
    /// The facial controller. All tracks of a group share one, unless their names have different endings after a slash.
    /// </summary>
    internal FacialController? Controller
    {
        get
        {
            facialController = facialController.Alive() ?? Find();
            return facialController;
        }
    }

    /// <summary>Logs an error if no animator is bound, to help the scene's author.</summary>
    internal void CheckBinding()
    {
        if (Target is null)
            Log.Error($"{GetType().Name}にAnimatorが挿入されていません。");
    }

    protected override void Attach(Animator animator)
    {
        Controller?.Animator = animator;
        animator.Node.Get<FigureFace>()?.OutranksClips = true;
    }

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
    /// <summary>Ids of rows in the facial status table.</summary>
    [Authored] public int Eye { get; set; } = FacialController.MOUTH_ID_EXPRESSION_DEFAULT;
    [Authored] public int Mouth { get; set; } = FacialController.MOUTH_ID_EXPRESSION_DEFAULT;

    [Authored] public bool MouthFreeze { get; set; }
    [Authored] public float Loudness { get; set; } = 1;
    [Authored] public bool Blink { get; set; } = true;

    /// <summary>Whether she also blinks while somebody is talking.</summary>
    [Authored] public bool Emotional { get; set; }

    /// <summary>Seconds between blinks, and the relative variation of that time.</summary>
    [Authored] public float Span { get; set; } = 20;
    [Authored] public float RandamRateOfSpan { get; set; } = 0.1f;

    Animator? shownOn;

    protected override void Enter() => (Track as FacialTrack)?.CheckBinding();

    protected override void Exit() => shownOn = null;

    /// <summary>Applies the expression once for each model that the character has during the clip.</summary>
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
