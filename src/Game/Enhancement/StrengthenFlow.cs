using Google.Protobuf;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// The steps of every enhancement once the player has chosen: confirmation, request, animation, the heroine's voice, and
/// result. A screen has one flow, and says what each step does.
/// </summary>
public sealed class StrengthenFlow
{
    /// <summary>The steps. Those that are null or open no screen are skipped.</summary>
    public sealed record Steps<T> where T : IMessage<T>
    {
        public int Price { get; init; }

        public Func<UIView?>? Confirm { get; init; }

        /// <summary>Asked after the confirmation has closed.</summary>
        public Func<bool> IsConfirmed { get; init; } = static () => true;

        public required Func<Observable<RequestObject<T>>> Request { get; init; }

        /// <summary>Brings the answer into the player's state and onto the screen.</summary>
        public required Action<T> Apply { get; init; }

        /// <summary>
        /// Runs if the request fails. The usual dialogs have told the player by then, unless the request replaces them.
        /// </summary>
        public Action? Failed { get; init; }

        public Func<T, UIView?>? Animation { get; init; }

        /// <summary>Runs after the animation, if there was one.</summary>
        public Action? Voice { get; init; }

        public Func<T, UIView?>? Result { get; init; }

        public Action? Finished { get; init; }
    }

    /// <summary>How long the back key does nothing in a result that has just appeared.</summary>
    static readonly TimeSpan readable = TimeSpan.FromSeconds(0.7);

    public bool IsRunning { get; private set; }

    /// <summary>Starts the steps, unless others are running. They end with their owner.</summary>
    public void Start<T>(Component owner, Steps<T> steps) where T : IMessage<T>
    {
        if (IsRunning)
            return;
        if (LocalUser.Instance.Gold.CurrentValue < steps.Price)
        {
            UIManager.CreateToast(Word.NEED_MONEY_TOAST);
            return;
        }
        IsRunning = true;
        var routine = Routine.Start(Walk(steps));
        routine.WhenEnded(() => IsRunning = false);
        owner.Node.WhenDestroyed(routine.Stop);
    }

    static IEnumerator<Wait> Walk<T>(Steps<T> steps) where T : IMessage<T>
    {
        if (steps.Confirm?.Invoke() is { } confirmation)
            yield return confirmation.ToYieldInstruction();
        if (!steps.IsConfirmed())
            yield break;

        T? answer = default;
        yield return Wait.For(steps.Request().Do(request => answer = request.Response)
            .Catch(Observable.Empty<RequestObject<T>>()));
        if (answer is null)
        {
            steps.Failed?.Invoke();
            yield break;
        }
        steps.Apply(answer);
        Header.Instance.SetMoney(LocalUser.Instance.Gold.CurrentValue);

        UIView? result = null;
        if (steps.Animation?.Invoke(answer) is { } animation)
        {
            animation.CloseStarted += () => result = OpenBehind(animation, () => steps.Result?.Invoke(answer));
            yield return animation.ToYieldInstruction();
            steps.Voice?.Invoke();
        }
        result ??= steps.Result?.Invoke(answer);
        if (result is not null)
            yield return result.ToYieldInstruction();
        steps.Finished?.Invoke();
    }

    /// <summary>
    /// Opens a screen at once behind one that fades out. If it faded in afterwards, what lies below both would flash up between them.
    /// </summary>
    static UIView? OpenBehind(UIView closing, Func<UIView?> open)
    {
        // Without a fade it is being removed with all other windows, and a new one would go with them.
        if (!closing.IsAnimation || open() is not { } next)
            return null;
        next.FinishAnimation();
        closing.Node.SiblingIndex = int.MaxValue;
        // A back key that was pressed twice to skip the animation must not close what nobody has read.
        var pause = BackButtonManager.RegisterBackAction(null).AddTo(next);
        Observable.Timer(readable, GameClock.Unscaled).Subscribe(_ => pause.Dispose()).AddTo(next);
        return next;
    }
}
