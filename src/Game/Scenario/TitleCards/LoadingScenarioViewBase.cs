using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Base class of title cards. A card opens when its pictures are loaded, or after a time limit.</summary>
public abstract class LoadingScenarioViewBase : UIView, IUpdate
{
    const float PreloadSeconds = 10;

    /// <summary>Minimum seconds for which the card stays after it has appeared.</summary>
    [Authored] readonly float additionalTime = 0.3f;

    float tweenAnimTime;
    int awaited;

    [Authored] public NowLoading? NowLoading { get; }

    public bool IsAnimating { get; private set; } = true;

    /// <summary>
    /// Fills the card, waits for its pictures, and opens it. After the time limit it opens without the missing ones.
    /// </summary>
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
        if (!IsAnimating)
            return;
        tweenAnimTime -= Time.Delta;
        IsAnimating = tweenAnimTime > 0;
    }

    protected static string TwoDigits(int number) => number.ToString("00", CultureInfo.InvariantCulture);

    protected abstract void Fill(LoadingScenarioArgument argument);

    /// <summary>Makes the card wait until the returned action is called.</summary>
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
