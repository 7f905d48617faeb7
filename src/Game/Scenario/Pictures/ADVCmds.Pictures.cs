using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.UI;

namespace Nerith.ADV;

// A card's animated still, and movies.
public sealed partial class ADVCmds
{
    readonly HashSet<string> preloadMovies = [];

    /// <summary>The card's still; null while none is shown.</summary>
    public EventSkeletalOperator? EventSkeletalOperator { get => field.Alive(); private set; }

    /// <summary>
    /// Shows the still of a card and emits it once it is visible. A still that is already shown changes to this card.
    /// </summary>
    public Observable<EventSkeletalOperator> ActSkeletal(int cardId)
    {
        var still = EventSkeletalOperator is { } shown
            ? Observable.Return(shown)
            : LoadObjects.Load<Scenode>(SkeletalStillManager.SkeletalStillPrefab).Select(LoadedSkeletal);
        return still.SelectMany(shown => shown.SetCard(cardId).Select(_ => shown)).TakeUntilDestroy(this);
    }

    /// <summary>
    /// Animates the card's still while subscribed. Animations of different values can run at the same time.
    /// </summary>
    public Observable<float> ActSkeletalOperate(PictureMove move, float seconds, EasingPattern easing)
    {
        if (EventSkeletalOperator is not { } still)
            return Observable.Return(1f);
        var position = still.GetPosition();
        var scale = still.GetScale();
        var angle = still.GetRotation();
        var pivot = still.GetPivot();
        var rates = new EasingObservable(easing, seconds).TakeUntilDestroy(still);
        return rates.Select(static rate => Math.Clamp(rate, 0, 1)).Do(rate =>
        {
            if (move.Location is { } point)
                still.SetPotision(Vector2.Lerp(position, point, rate));
            if (move.Scale is { } size)
                still.SetScale(float.Lerp(scale, size, rate));
            if (move.Angle is { } turn)
                still.SetRotation(float.Lerp(angle, turn, rate));
            if (move.Pivot is { } anchor)
                still.SetPivot(Vector2.Lerp(pivot, anchor, rate));
        });
    }

    public void ActDelSkeletal()
    {
        if (EventSkeletalOperator is not { } still)
            return;
        ActHDRActive(true);
        still.Node.DestroyNow();
    }

    public void ActPreloadMovieTarget(string movie) => preloadMovies.Add(AssetPath.ToMoviePath(movie));

    public IEnumerator<Wait> PreloadMovie()
    {
        foreach (var address in preloadMovies.ToList())
            yield return Wait.For(LoadObjects.Load<MovieClip>(address));
    }

    EventSkeletalOperator LoadedSkeletal(Scenode template)
    {
        ActHDRActive(false);
        var still = EventSkeletalOperator.Create(template, PrefabManager.GetParent(PrefabAddSpace.UIBack).Node);
        EventSkeletalOperator = still;
        return still;
    }
}
