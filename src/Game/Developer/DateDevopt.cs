namespace Nerith.Date;

/// <summary>What a developer may force on outings. Players have none of it.</summary>
public sealed class DateDevopt
{
    static readonly PerGame<DateDevopt> instance = new(static () => new DateDevopt());

    public static DateDevopt Instance
    {
        get => instance.Value;
        internal set => instance.Value = value;
    }

    /// <summary>The result then shows a gain from level 1 to 5, whatever the day has brought.</summary>
    public bool IsForceSpotRankUp { get; init; }
    public bool IsForceHeroineLevelUp { get; init; }

    /// <summary>At least five of every present are held.</summary>
    public bool IsAddPresent { get; init; }

    /// <summary>Greetings are not used up.</summary>
    public bool IsInfinitGreeting { get; init; }

    /// <summary>0 forces none.</summary>
    public int ForceSpotLevel { get; init; }

    /// <summary>The place of a rank-up scenario among its outing's, from 1; 0 forces none.</summary>
    public int ForceLaunchSpotRankUpEvent { get; init; }

    public DateResultRank ForceResultRank { get; init; } = DateResultRank.Invalid;
}
