using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

/// <summary>A title card. It waits a while for its pictures, and knows how long its entrance takes.</summary>
public abstract class LoadingScenarioViewBase : UIView, IUpdate
{
    const float PreloadSeconds = 10;

    /// <summary>Seconds for which the card stays after its entrance, at least.</summary>
    [Authored] readonly float additionalTime = 0.3f;

    float tweenAnimTime;
    int awaited;

    [Authored] public NowLoading? NowLoading { get; }

    public bool IsAnimating { get; private set; } = true;

    /// <summary>Fills the card and opens it, with whatever has come when the time is over.</summary>
    public IEnumerator<Wait> Preload(LoadingScenarioArgument argument)
    {
        Fill(argument);
        for (var left = PreloadSeconds; awaited > 0 && left >= 0; left -= Time.Delta)
            yield return Wait.Frame;
        if (awaited > 0)
            Log.Warn($"{GetType().Name}のPreloadが時間内({PreloadSeconds})に終わりませんでした。");
        Open();
    }

    public void Update()
    {
        if (IsAnimating)
            IsAnimating = (tweenAnimTime -= Time.Delta) > 0;
    }

    protected static string TwoDigits(int number) => number.ToString("00", CultureInfo.InvariantCulture);

    protected abstract void Fill(LoadingScenarioArgument argument);

    /// <summary>The card opens only after the action that this gives has been called.</summary>
    protected Action Await()
    {
        awaited++;
        return Disposable.Create(() => awaited--).Dispose;
    }

    protected void AwaitHeroine(HeroineIcon? icon, int heroine)
    {
        icon?.OnLoaded = Await();
        icon?.SetHeroine(heroine);
    }

    protected override void OnStart() => tweenAnimTime =
        Node.AllBelow<TweenFirst>().Select(static tween => tween.GetAnimationTime()).DefaultIfEmpty().Max() + additionalTime;
}
