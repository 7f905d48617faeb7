namespace Nerith.Date;

/// <summary>Starts the reaction to a present on the animator beside it, and reports when the reaction ends.</summary>
public sealed class PresentReactionAnimatorController : Component
{
    readonly Subject<PresentReactionTiming> timings = new();

    enum TriggerNames { Low, Normal, Favorite }

    public void SetSatisfaction(DateSatisfaction satisfaction) => SetTrigger(satisfaction switch
    {
        DateSatisfaction.High => TriggerNames.Favorite,
        DateSatisfaction.Normal => TriggerNames.Normal,
        _ => TriggerNames.Low
    });

    public void SetFavorite(bool isFavorite) => SetTrigger(isFavorite ? TriggerNames.Favorite : TriggerNames.Normal);

    public Observable<PresentReactionTiming> Where(PresentReactionTiming timing) => timings.Where(told => told == timing);

    /// <summary>Called by the events of the animation clips.</summary>
    public void Event(PresentReactionTiming timing) => timings.OnNext(timing);

    protected override void OnDestroy() => timings.OnCompleted();

    void SetTrigger(TriggerNames name) => Node.Get<Animator>()!.SetTrigger($"{name}");
}

/// <summary>Moments that the clips of a reaction report.</summary>
public enum PresentReactionTiming { Finish }
