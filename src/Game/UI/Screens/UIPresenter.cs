namespace Nerith.UI;

/// <summary>The presenter of a screen that opens without a context.</summary>
public abstract class UIPresenter : UIPresenterBase
{
    protected abstract void OnAwake();

    internal sealed override bool Wake(object? context)
    {
        if (context is null)
            OnAwake();
        return context is null;
    }
}

/// <summary>The presenter of a screen that opens with a context.</summary>
public abstract class UIPresenter<T> : UIPresenterBase
{
    protected abstract void OnAwake(T data);

    internal sealed override bool Wake(object? context)
    {
        if (context is not T data)
            return false;
        OnAwake(data);
        return true;
    }
}

/// <summary>The presenter of screens without any logic. It ignores the context.</summary>
public sealed class PlainPresenter : UIPresenterBase
{
    internal override bool Wake(object? context) => true;
}

/// <summary>The base of classes that hold a screen's data.</summary>
public abstract class UIModel : IDisposable
{
    public abstract void Dispose();
}
