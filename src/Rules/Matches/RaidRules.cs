namespace Nerith.Rules;

/// <summary>How long a raid's boss can be fought.</summary>
public static class RaidRules
{
    /// <summary>From the discovery on: three seconds less than an hour.</summary>
    public const int Seconds = 3597;
}
