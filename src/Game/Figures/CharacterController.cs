using Nerith.Auralis;
using Nerith.Figures;
using Nerith.Motion;

namespace Nerith.Home;

/// <summary>A place for one heroine. It loads her, exchanges her for another, and takes taps on her.</summary>
public class CharacterController : Component, IClick
{
    const string DefaultState = "Default";

    /// <summary>Units of the interface. A touch that moves further is a drag and no tap.</summary>
    const float TapReach = 16;

    Action? onClick;
    Action<int>? onClickZoom, onClickZoomUI;
    bool isZoom;
    int wanted, shown;

    /// <summary>The character that the place is meant for.</summary>
    public int CharacterId { get; set; }

    /// <summary>The heroine who stands here; null until one has been loaded.</summary>
    public LiveFigure? Figure { get => field.Alive(); private set; }

    public Animator? Animator => Figure?.Animator;

    HomeAnimatorController? HomeAnimatorController => Animator?.Node.Get<HomeAnimatorController>();

    /// <summary>The name of the character's voice bank; null for a place without a character.</summary>
    string? VoiceBank => MasterData.GetMCharacter(CharacterId) is { } row ? $"Voice_{row.HeroineId:D2}" : null;

    /// <summary>Shows a character. The one before stays until she has arrived; of several calls the last one counts.</summary>
    public virtual Observable<Unit> Change(int characterId) => Observable.Defer(() =>
    {
        if (characterId == wanted && Figure is not null && shown == wanted)
            return Observable.ReturnUnit();
        wanted = characterId;
        return LiveFigure.Load(characterId, Node).Do(figure => Receive(figure, characterId)).AsUnitObservable();
    });

    /// <summary>Removes the heroine and releases her model.</summary>
    public virtual void Clear()
    {
        Figure?.Node.Destroy();
        Figure = null;
        wanted = 0;
    }

    /// <summary>Replaces the character's animator controller by that of a scene.</summary>
    public void ChangeAnimator(AnimatorController? controller)
    {
        if (controller is null || Animator is not { } animator)
            return;
        animator.Controller = controller;
        animator.Play(DefaultState);
    }

    /// <summary>Has the character's lips follow texts. This works with any animator controller.</summary>
    public void CreateFacialController()
    {
        if (HomeAnimatorController is null && Animator is { } animator)
            animator.Node.Add<HomeAnimatorController>().Initialize(animator);
    }

    public void SetLipSyncText(string text) => HomeAnimatorController?.SetText(text);

    public void StopLipSync() => HomeAnimatorController?.StopAutoMouth();

    /// <summary>
    /// Loads the character's voices ahead, so that the first line is not late. It begins at once, even if nobody subscribes.
    /// </summary>
    public Observable<Unit> LoadVoice() => WorkOnBank(static bank => SoundManager.Instance.LoadBank(bank));

    public Observable<Unit> UnloadVoice() => WorkOnBank(static bank => SoundManager.Instance.UnloadBank(bank));

    public void SetOnClick(Action? action) => onClick = action;

    public void SetOnClickZoom(Action<int>? action) => onClickZoom = action;

    public void SetOnClickZoomUI(Action<int>? action) => onClickZoomUI = action;

    /// <summary>While the camera is close to the character, taps run the two zoom actions instead of the usual one.</summary>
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
