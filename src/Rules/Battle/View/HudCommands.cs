namespace Nerith.Battle;

/// <summary>A number at a unit; the hits of a show share it.</summary>
/// <param name="User">Who caused it. Views go by the event that plays them, not by this.</param>
public sealed record ShowNumberText(
    ICharacterStatus Target, int Number, NumberEffect Effect, bool IsBig = false, bool IsRecover = false, bool IsSP = false,
    bool IsDelay = false, ICharacterStatus? User = null) : IViewCommand
{
    /// <summary>Whether the hit is critical. The look may still be that of an element.</summary>
    public bool IsCritical { get => field || Effect == NumberEffect.Critical; init; }

    /// <summary>The state that kept the whole hit from the target, and is shown instead of the number.</summary>
    public StateType Ward { get; init; }

    /// <summary>Redraws the target's break gauge, without a number.</summary>
    public static ShowNumberText OnlyBreakGauge(ICharacterStatus target, ICharacterStatus user) =>
        new(target, 0, NumberEffect.None, User: user);
}

/// <summary>The look of a number. <see cref="None"/> shows no digits and redraws the break gauge.</summary>
public enum NumberEffect { None = -1, Normal, Critical, HP, SP, Week, Resist, Break }

/// <summary>SP gained at the unit's icon, or lost if the number is negative.</summary>
public sealed record ShowSpText(ICharacterStatus Target, int Number) : IViewCommand;

/// <summary>Redraws the friends' status strip, and the gauges of a ranked match.</summary>
public sealed record StatusChange : IViewCommand
{
    public static StatusChange Instance { get; } = new();
}

/// <summary>Hides the friends' status strip, or brings it back with their HP redrawn.</summary>
public sealed record SetStatusView(bool IsVisible) : IViewCommand;

/// <summary>A unit's break is over, and its gauge full again.</summary>
public sealed record HideBreakIcon(ICharacterStatus Target) : IViewCommand;

/// <summary>Takes a unit that an assist felled out of the forecast of the order.</summary>
public sealed record UpdateForecast(ICharacterStatus Chara) : IViewCommand;
