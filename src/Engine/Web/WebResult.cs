namespace Nerith.Engine;

/// <summary>
/// The result of an exchange. A failure is a result too: its error is one of the texts below or says more.
/// </summary>
/// <param name="Status">The server's status; 0 when no answer came.</param>
/// <param name="Error">Null when the exchange has succeeded.</param>
/// <param name="IsConnectionError">Whether the connection failed, not the server.</param>
public sealed record WebResult(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body, string? Error,
    bool IsConnectionError)
{
    public const string CannotWrite = "Unable to write data";
    public const string CannotConnect = "Cannot connect to destination host";
    public const string TimedOut = "Request timeout";
    public const string NoNetwork = "No Internet Connection";
    public const string Aborted = "Request aborted";

    internal static WebResult Failed(string error, bool isConnectionError = false) =>
        new(0, new Dictionary<string, string>(), [], error, isConnectionError);
}
