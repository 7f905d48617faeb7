namespace Nerith.Rules;

/// <summary>The bounds of trading things for things.</summary>
public static class Exchanges
{
    public const int MostAtOnce = 99;

    /// <summary>What an offer without a limit tells as its remaining count; 0 would mean that it is used up.</summary>
    public const int Unlimited = 9999;
}
