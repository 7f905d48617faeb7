namespace Nerith.General;

/// <summary>The account at the outside payment service, as far as every request to the game server names it.</summary>
public static class Paxora
{
    public static string PaxoraAccessToken { get; set; } = "";

    public static string PaxoraTokenId { get; set; } = "";

    public static void ResetAccessToken() => PaxoraAccessToken = PaxoraTokenId = "";
}
