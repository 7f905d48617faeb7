using Nerith.Battle;
using Nerith.Gacha;

namespace Nerith.General;

/// <summary>
/// Logs the player in, step by step: the device's registration, the payment account and its token, the master data, and
/// the player's record. After a failure, a dialog leads to the title. If a step ends without a value, the login ends
/// too: the step has shown a dialog of its own.
/// </summary>
public sealed class DataLoader : IDisposable
{
    public enum StepType
    {
        Start, Register, RegisterPaxora, PaxoraToken, InitAssetBundle, InitOtherAsset, LoadMasterData, LoadUserData,
        WaitSceneManager, Complete
    }

    readonly ReactiveProperty<StepType> step = new(StepType.Start);

    public ReadOnlyReactiveProperty<StepType> Step => step;

    public Observable<Unit> Load() => Observable.Return(Unit.Default)
        .SelectMany(_ => Take(StepType.Register, Registrant.RegisterIfNeeded))
        // Before all other calls that change something, because the server repeats only the latest of its answers.
        .SelectMany(static _ => UnseenDraw.Claim())
        .SelectMany(static _ => UnseenVictory.Claim())
        .SelectMany(_ => Take(StepType.RegisterPaxora, Paxora.PaxoraRegisterIfNeeded))
        .SelectMany(_ => Take(StepType.PaxoraToken, Paxora.PaxoraToken))
        .SelectMany(_ => Take(StepType.LoadMasterData, MasterData.Instance.Load))
        .SelectMany(_ => Take(StepType.LoadUserData, static () => LocalUser.Instance.Load(force: false)))
        .Do(_ => step.Value = StepType.Complete)
        .OnErrorResumeAsFailure()
        .Catch((Exception error) =>
        {
            Log.Error(error, $"Login, {step.Value}");
            Loading.Instance.Hide();
            return ErrorHandler.WaitInputStreamToTitle<Unit>(ErrorCode.SceneInitializeFailed);
        });

    public Observable<Unit> LoadAsObservable(Action? loaded = null) => Load().Do(_ => loaded?.Invoke());

    public void Dispose() => step.Dispose();

    Observable<Unit> Take(StepType next, Func<Observable<Unit>> run)
    {
        step.Value = next;
        return run();
    }
}
