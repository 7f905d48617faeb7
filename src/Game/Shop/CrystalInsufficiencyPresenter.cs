using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Tells the player that her crystals are not enough.</summary>
public sealed partial class CrystalInsufficiencyPresenter
{
    /// <param name="IsOverlayCrystalShop">The store opens over the screen instead of in its place.</param>
    public sealed record Argument(int RequireCrystalNum, DispCrystalInfoType CrystalType = DispCrystalInfoType.PaidAndNormalCrystal,
        bool IsOverlayCrystalShop = false);
}
