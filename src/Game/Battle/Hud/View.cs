namespace Nerith.Battle;

/// <summary>A view that is made for each wave. Subscriptions that are added to it are disposed when the wave ends.</summary>
public abstract class View<TBinding>(BattleContext context, TBinding binding) : IDisposable
{
    readonly CompositeDisposable disposables = [];

    protected BattleContext Context => context;

    protected TBinding Binding => binding;

    public void Add(IDisposable subscription) => disposables.Add(subscription);

    public virtual void Dispose() => disposables.Dispose();
}
