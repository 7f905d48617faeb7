namespace Nerith.Rules;

/// <summary>The limits of exchanging items for others.</summary>
public static class Exchanges
{
    public const int MostAtOnce = 99;

    /// <summary>The remaining count of an offer without a limit; 0 would mean that it is used up.</summary>
    public const int Unlimited = 9999;
}
