/*
 * Takes the server's time in Unix seconds and calls NotBuilt.Yet.
 */
namespace Nerith.General;

/// <summary>The server's clock.</summary>
public static class TimeEx
{
    public static void SetServerTime(long unixSeconds) => NotBuilt.Yet("the server's clock");
}
