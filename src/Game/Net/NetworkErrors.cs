namespace Nerith.Networking;

/// <summary>The headers of an answer cannot be read.</summary>
public sealed class ResponseHeaderParseException(Exception cause) : Exception(cause.Message, cause);

/// <summary>The body of an answer cannot be deciphered, or is no such message.</summary>
public sealed class ResponseBodyParseException(Exception cause) : Exception(cause.Message, cause);

/// <summary>There is no connection, or it broke off.</summary>
public sealed class CanNotReachableException(string reason) : Exception(reason);

public sealed class NotFoundException(string url) : Exception($"404 URL : {url}");

/// <summary>The server has refused a call, for the reason that the message tells the player.</summary>
public sealed class ResStatusException(ResponseHeader header) : Exception(header.ErrorMsg)
{
    public ResponseHeader Header { get; } = header;
}

/// <summary>The device has too little room for what must be stored.</summary>
public sealed class DiskspaceShortageException(long needed, long remaining) : Exception(FormattableString.Invariant(
    $"ディスク容量が足りない 必要 : {needed / (double)GameDefine.MiB:F1}MB, 残り : {remaining / (double)GameDefine.MiB:F1}MB"));
