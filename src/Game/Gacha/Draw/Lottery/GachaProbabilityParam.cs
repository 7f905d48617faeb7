namespace Nerith.Gacha;

/// <summary>How likely the teasers of a draw are, in percent.</summary>
/// <param name="LoadingDirect">For each of the four loading animations, the highest roll that chooses it.</param>
/// <param name="GateMotionDirect">That the heroine at the gate rejoices, after the second loading animation.</param>
/// <param name="WarpEffectDirect">That the warp is golden although the heroine only smiled.</param>
/// <param name="WinkEffectDirect">That a wink replaces the warp after the heroine has rejoiced.</param>
/// <param name="CommonEffectDirect">That the gathered light is one colour better: after a blue warp, a golden warp, a
/// wink.</param>
/// <param name="DuoDirect">That the scene with two heroines is played, if a featured unit was drawn.</param>
public sealed record GachaProbabilityParam(
    int[] LoadingDirect, int GateMotionDirect, int WarpEffectDirect, int WinkEffectDirect, int[] CommonEffectDirect,
    int DuoDirect)
{
    public static readonly GachaProbabilityParam WithRainbow = new(
        LoadingDirect: [20, 60, 60, 100], GateMotionDirect: 80, WarpEffectDirect: 80, WinkEffectDirect: 40,
        CommonEffectDirect: [80, 80, 100], DuoDirect: 65);

    public static readonly GachaProbabilityParam WithoutRainbow = new(
        LoadingDirect: [89, 100, 100, 100], GateMotionDirect: 5, WarpEffectDirect: 5, WinkEffectDirect: 0,
        CommonEffectDirect: [10, 5, 0], DuoDirect: 65);
}
