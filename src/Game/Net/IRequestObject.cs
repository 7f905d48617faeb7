namespace Nerith.Networking;

/// <summary>What the queue needs to know of a request.</summary>
public interface IRequestObject
{
    /// <summary>Nobody waits for it any more; the queue passes over it.</summary>
    bool IsCanceled { get; }

    void Run();

    void Cancel();
}
