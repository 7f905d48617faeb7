namespace Nerith.Gacha;

/// <summary>How likely the teasers of a draw are, in percent.</summary>
/// <param name="LoadingDirect">For each of the four loading animations, the highest roll that chooses it.</param>
/// <param name="GateMotionDirect">That she rejoices at the gate, after the second loading animation.</param>
/// <param name="WarpEffectDirect">That the warp is golden although she only smiled.</param>
/// <param name="WinkEffectDirect">That a wink follows her joy.</param>
/// <param name="CommonEffectDirect">That the facet's colour is raised: after a blue warp, a golden one, a wink.</param>
/// <param name="DuoDirect">That two heroines come together when a featured unit was drawn.</param>
public sealed record GachaProbabilityParam(
    int[] LoadingDirect, int GateMotionDirect, int WarpEffectDirect, int WinkEffectDirect, int[] CommonEffectDirect, int DuoDirect)
{
    public static readonly GachaProbabilityParam WithRainbow = new(
        LoadingDirect: [20, 60, 60, 100], GateMotionDirect: 80, WarpEffectDirect: 80, WinkEffectDirect: 40,
        CommonEffectDirect: [80, 80, 100], DuoDirect: 65);

    public static readonly GachaProbabilityParam WithoutRainbow = new(
        LoadingDirect: [89, 100, 100, 100], GateMotionDirect: 5, WarpEffectDirect: 5, WinkEffectDirect: 0,
        CommonEffectDirect: [10, 5, 0], DuoDirect: 65);
}
