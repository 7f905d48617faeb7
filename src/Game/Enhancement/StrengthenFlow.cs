using Google.Protobuf;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// The road of every enhancement once the player has chosen: she confirms, the server answers, an animation plays, the heroine
/// speaks, and the result is shown. A screen has one, and says what each step is.
/// </summary>
public sealed class StrengthenFlow
{
    /// <summary>A step that is not given, or that opens nothing, is passed over.</summary>
    public sealed record Steps<T> where T : IMessage<T>
    {
        public int Price { get; init; }

        public Func<UIView?>? Confirm { get; init; }

        /// <summary>Asked when the confirmation is gone.</summary>
        public Func<bool> IsConfirmed { get; init; } = static () => true;

        public required Func<Observable<RequestObject<T>>> Request { get; init; }

        /// <summary>Brings the answer into the player's state and onto the screen.</summary>
        public required Action<T> Apply { get; init; }

        /// <summary>No answer has come. The player has been told, unless the request was made to keep quiet.</summary>
        public Action? Failed { get; init; }

        public Func<T, UIView?>? Animation { get; init; }

        /// <summary>Follows the animation, and only that.</summary>
        public Action? Voice { get; init; }

        public Func<T, UIView?>? Result { get; init; }

        public Action? Finished { get; init; }
    }

    public bool IsRunning { get; private set; }

    /// <summary>Does nothing while another runs. The flow ends with its owner.</summary>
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

        if (steps.Animation?.Invoke(answer) is { } animation)
        {
            yield return animation.ToYieldInstruction();
            steps.Voice?.Invoke();
        }
        if (steps.Result?.Invoke(answer) is { } result)
            yield return result.ToYieldInstruction();
        steps.Finished?.Invoke();
    }
}
