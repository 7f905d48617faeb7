namespace Nerith.Engine;

/// <summary>How an exchange ended. Also a failure is a result: the error says what went wrong, in words that callers know.</summary>
/// <param name="Status">The server's status; 0 when no answer came.</param>
/// <param name="Error">None when all went well.</param>
/// <param name="IsConnectionError">Whether the way to the server failed, not the server.</param>
public sealed record WebResult(int Status, IReadOnlyDictionary<string, string> Headers, byte[] Body, string? Error, bool IsConnectionError)
{
    public const string CannotWrite = "Unable to write data";
    public const string CannotConnect = "Cannot connect to destination host";
    public const string TimedOut = "Request timeout";
    public const string NoNetwork = "No Internet Connection";
    public const string Aborted = "Request aborted";

    internal static WebResult Failed(string error, bool isConnectionError = false) =>
        new(0, new Dictionary<string, string>(), [], error, isConnectionError);
}
