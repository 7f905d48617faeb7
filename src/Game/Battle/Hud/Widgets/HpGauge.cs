using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>Leads the bar beside it to a share of hit points. Lost hit points stay white for a moment.</summary>
public sealed class HpGauge : Component
{
    [Authored] readonly AnimationSliderEx bar = null!;

    /// <summary>Seconds for the whole bar, and for the white to follow.</summary>
    [Authored] readonly float speed = 3, coverSpeed = 1.8f;

    /// <summary>The share that the bar shows, or that it will show after its animation.</summary>
    public float Rate { get; private set; }

    /// <summary>Whether so few hit points are left that they are shown as a danger: 30% or less.</summary>
    public static bool IsLow(long hp, long maxHp) => hp * 10 <= maxHp * 3;

    public void Show(long hp, long maxHp, bool animate) => Lead(maxHp > 0 ? Math.Clamp((float)hp / maxHp, 0, 1) : 0, animate);

    /// <summary>Sets the colour for a team and for whether few hit points are left.</summary>
    public void Tint(Team team, bool isLow) =>
        bar.Fill!.Node.Get<Shape>()!.Style = (isLow, team) switch
        {
            (true, _) => "gaugeLow",
            (false, Team.Enemy) => "gaugeEnemy",
            _ => "gaugeHp"
        };

    protected override void OnDisable() => Lead(Rate, animate: false);

    void Lead(float to, bool animate)
    {
        var from = Rate;
        if (animate && from == to)
            return;
        Rate = to;
        bar.SetUpdateValue(from, to, speed, isPlus: to > from, count: 0, isMax: false);
        if (!animate)
            bar.Skip();
        else if (to < from)
            bar.StartRetentionAnimation(coverSpeed);
        else
            bar.StartAnimation();
    }
}
