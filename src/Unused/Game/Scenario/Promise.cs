namespace Nerith.Util;

/// <summary>
/// Receives the result of the work of a <see cref="Future{T}"/>. Until the work has ended with a result, it counts as
/// failed.
/// </summary>
public sealed class Promise<T>
{
    bool setResult;
    T result = default!;
    Exception? exception;

    public bool IsEndEnumerator { get; private set; }

    public bool HasException => exception is not null || !setResult || !IsEndEnumerator;

    public T Result
    {
        get => HasException ? throw Exception : result;
        set
        {
            setResult = true;
            result = value;
            exception = null;
        }
    }

    public Exception Exception
    {
        get => HasException
            ? exception ?? new Exception(setResult ? "do not complete enumeration" : "result is not set")
            : throw new Exception("Exception is not occured.");
        set
        {
            exception = value;
            result = default!;
        }
    }

    internal void EndEnumerator() => IsEndEnumerator = true;
}
