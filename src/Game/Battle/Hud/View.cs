namespace Nerith.Battle;

/// <summary>A view that is made when a wave first needs it. What is added to it ends with the wave.</summary>
public abstract class View<TBinding>(BattleContext context, TBinding binding) : IDisposable
{
    readonly CompositeDisposable disposables = [];

    protected BattleContext Context => context;

    protected TBinding Binding => binding;

    public void Add(IDisposable subscription) => disposables.Add(subscription);

    public virtual void Dispose() => disposables.Dispose();
}
