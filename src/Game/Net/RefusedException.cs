namespace Nerith.Networking;

/// <summary>The server has refused a call, for the reason that the message tells the player.</summary>
public sealed class RefusedException(ResponseHeader header) : Exception(header.ErrorMsg)
{
    public ResponseHeader Header => header;
}
