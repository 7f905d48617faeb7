namespace Nerith.Date;

/// <summary>
/// Stands beside the animator of a heroine who takes a present: it chooses how she does, and tells when she is done.
/// </summary>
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

    /// <summary>Called by the clips.</summary>
    public void Event(PresentReactionTiming timing) => timings.OnNext(timing);

    protected override void OnDestroy() => timings.OnCompleted();

    void SetTrigger(TriggerNames name) => Node.Get<Animator>()!.SetTrigger($"{name}");
}

/// <summary>What the clips of a reaction tell.</summary>
public enum PresentReactionTiming { Finish }
