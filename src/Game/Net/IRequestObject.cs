namespace Nerith.Networking;

/// <summary>What the queue needs to know of a request.</summary>
public interface IRequestObject
{
    /// <summary>Whether the request was cancelled, so that the queue skips it.</summary>
    bool IsCanceled { get; }

    void Run();

    void Cancel();
}
