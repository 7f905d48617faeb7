/*
 * Holds a handler until the object returned by Set is disposed; calling Set before that throws.
 */
namespace Nerith.Battle;

/// <summary>A place for one handler at a time.</summary>
public sealed class SingleDelegate<TDelegate> : IReadOnlySingleDelegate<TDelegate> where TDelegate : Delegate
{
    public TDelegate? Function { get; private set; }

    public IDisposable Set(TDelegate function)
    {
        if (Function is not null)
            throw new InvalidOperationException("新しいデリゲートを追加するには以前追加したデリゲートを解除する必要があります");
        Function = function;
        return new Attachment(this);
    }

    void Unset() => Function = null;

    sealed class Attachment(SingleDelegate<TDelegate>? parent) : IDisposable
    {
        public void Dispose()
        {
            // Forgetting the parent makes a second Dispose harmless; otherwise it could remove a
            // handler that was set in the meantime.
            parent?.Unset();
            parent = null;
        }
    }
}

public interface IReadOnlySingleDelegate<in TDelegate> where TDelegate : Delegate
{
    IDisposable Set(TDelegate function);
}
