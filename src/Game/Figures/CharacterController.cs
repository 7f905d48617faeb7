using Nerith.Auralis;
using Nerith.Figures;
using Nerith.Motion;

namespace Nerith.Home;

/// <summary>A place at which one heroine stands: it exchanges her for another, hands her a controller, and takes taps on her.</summary>
public class CharacterController : Component, IClick
{
    const string DefaultState = "Default";

    /// <summary>A touch that travels further, in units of the interface, is a drag over her and no tap.</summary>
    const float TapReach = 16;

    Action? onClick;
    Action<int>? onClickZoom, onClickZoomUI;
    bool isZoom;
    int wanted, shown;

    /// <summary>The character that the place is meant for.</summary>
    public int CharacterId { get; set; }

    /// <summary>None until one has arrived.</summary>
    public LiveFigure? Figure { get => field.Alive(); private set; }

    public Animator? Animator => Figure?.Animator;

    HomeAnimatorController? HomeAnimatorController => Animator?.Node.Get<HomeAnimatorController>();

    /// <summary>None for a place without a character.</summary>
    string? VoiceBank => MasterData.GetMCharacter(CharacterId) is { } row ? $"Voice_{row.HeroineId:D2}" : null;

    /// <summary>Shows a character. The one before stays until she has arrived; of several calls the last one counts.</summary>
    public virtual Observable<Unit> Change(int characterId) => Observable.Defer(() =>
    {
        if (characterId == wanted && Figure is not null && shown == wanted)
            return Observable.ReturnUnit();
        wanted = characterId;
        return LiveFigure.Load(characterId, Node).Do(figure => Receive(figure, characterId)).AsUnitObservable();
    });

    /// <summary>She leaves, and her model is given back.</summary>
    public virtual void Clear()
    {
        Figure?.Node.Destroy();
        Figure = null;
        wanted = 0;
    }

    /// <summary>Has a scene's own controller lead her from now on.</summary>
    public void ChangeAnimator(AnimatorController? controller)
    {
        if (controller is null || Animator is not { } animator)
            return;
        animator.Controller = controller;
        animator.Play(DefaultState);
    }

    /// <summary>Gives her lips that follow a text, under whatever controller leads her.</summary>
    public void CreateFacialController()
    {
        if (HomeAnimatorController is null && Animator is { } animator)
            animator.Node.Add<HomeAnimatorController>().Initialize(animator);
    }

    public void SetLipSyncText(string text) => HomeAnimatorController?.SetText(text);

    public void StopLipSync() => HomeAnimatorController?.StopAutoMouth();

    /// <summary>Fetches her voices ahead, so that the first line is not late. The work begins whether or not anybody listens.</summary>
    public Observable<Unit> LoadVoice() => WorkOnBank(static bank => SoundManager.Instance.LoadBank(bank));

    public Observable<Unit> UnloadVoice() => WorkOnBank(static bank => SoundManager.Instance.UnloadBank(bank));

    public void SetOnClick(Action? action) => onClick = action;

    public void SetOnClickZoom(Action<int>? action) => onClickZoom = action;

    public void SetOnClickZoomUI(Action<int>? action) => onClickZoomUI = action;

    /// <summary>While the camera is close to her, taps go to the two actions of the zoom.</summary>
    public void SetZoom(bool isClose) => isZoom = isClose;

    public void InvokeOnclick() => onClick?.Invoke();

    public void OnPointerClick(Pointer pointer)
    {
        if (Vector2.Distance(pointer.Position, pointer.PressPosition) > TapReach * Canvas.PixelsPerUnit)
            return;
        if (!isZoom)
            InvokeOnclick();
        else
        {
            onClickZoom?.Invoke(0);
            onClickZoomUI?.Invoke(0);
        }
    }

    Observable<Unit> WorkOnBank(Func<string, IEnumerator<Wait>> work)
    {
        if (VoiceBank is not { } bank)
            return Observable.ReturnUnit();
        var done = new ReplaySubject<Unit>();
        Routine.Start(work(bank)).WhenEnded(() =>
        {
            done.OnNext(Unit.Default);
            done.OnCompleted();
        });
        return done;
    }

    void Receive(LiveFigure figure, int characterId)
    {
        if (characterId != wanted)
        {
            figure.Node.DestroyNow();
            return;
        }
        Figure?.Node.DestroyNow();
        Figure = figure;
        shown = characterId;
    }
}
