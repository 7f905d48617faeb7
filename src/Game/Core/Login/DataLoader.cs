namespace Nerith.General;

/// <summary>
/// Logs the player in, step by step: the device's registration, the payment account and its token, the master data, and
/// the player's own. A failure ends in a dialog and at the title; a step that ends without a value ends the login silently,
/// as its own dialog says what is next.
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
