using Nerith.ADV;

namespace Nerith.General;

/// <summary>
/// A small sign in the corner that tells what the game is waiting for, and a guard that blocks touches.
/// </summary>
public sealed class LoadingMini : LoadingScreen
{
    /// <summary>
    /// The texts of the sign. Fake does not block touches, and becomes visible only if the wait is long.
    /// </summary>
    public enum WordType { Connecting, Loading, Fake }

    [Authored] readonly Scenode touchGuard = null!;
    [Authored] readonly NowLoading nowLoading = null!;
    [Authored] readonly CanvasGroup group = null!;

    IDisposable? hideDisposable;

    /// <summary>Shows the sign. Disposing the result hides it.</summary>
    public NowLoading.Parameters Show(WordType word)
    {
        var isFake = word == WordType.Fake;
        var parameters = nowLoading.Show(word);
        parameters.OnFinish += Hide;
        Node.ActiveSelf = true;
        touchGuard.ActiveSelf = !isFake;
        group.Alpha = isFake ? 0 : 1;
        hideDisposable?.Dispose();
        if (isFake)
            hideDisposable = Observable.Timer(TimeSpan.FromSeconds(EventMacroSettings.Instance.FADE_LOADING_DELAY),
                GameClock.Unscaled)
                .Subscribe(_ => group.Alpha = 1);
        return parameters;
    }
}
