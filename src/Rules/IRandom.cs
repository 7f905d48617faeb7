namespace Nerith.Rules;

/// <summary>Where a rule gets its luck from. Whoever calls the rule decides whether that can be repeated.</summary>
public interface IRandom
{
    /// <summary>From the least up to, not including, the limit. One draw, also when there is only one choice.</summary>
    int Range(int least, int limit);

    float Range(float least, float most);
}
