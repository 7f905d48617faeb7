namespace Nerith.Networking;

/// <summary>What the queue needs to know of a request.</summary>
public interface IRequestObject
{
    /// <summary>Whether the request was cancelled, so that the queue skips it.</summary>
    bool IsCanceled { get; }

    /// <summary>Whether the call is declared to take something from the player.</summary>
    bool Spends => false;

    void Run();

    void Cancel();
}
