namespace Nerith.UI.SHOP;

/// <summary>
/// Shows the player's crystals before and after a payment that they don't cover. Both a screen and a dialog use it.
/// </summary>
public sealed class CrystalShortfall : Component
{
    [Authored] readonly ChangeRow paidGem = null!, freeGem = null!;

    public void Initialize(CrystalInsufficiencyPresenter.Argument argument)
    {
        var (free, paid) = (LocalUser.Instance.FreeCrystal.CurrentValue, LocalUser.Instance.PaidCrystal.CurrentValue);
        var fromFree = argument.CrystalType switch
        {
            DispCrystalInfoType.PaidCrystalOnly => 0,
            DispCrystalInfoType.NormalCrystalOnly => argument.RequireCrystalNum,
            _ => Math.Min(free, argument.RequireCrystalNum)
        };
        if (argument.CrystalType != DispCrystalInfoType.PaidCrystalOnly)
            freeGem.Show(free, free - fromFree);
        if (argument.CrystalType != DispCrystalInfoType.NormalCrystalOnly)
            paidGem.Show(paid, paid - (argument.RequireCrystalNum - fromFree));
    }
}

/// <summary>Which crystals a payment takes.</summary>
public enum DispCrystalInfoType { PaidCrystalOnly, NormalCrystalOnly, PaidAndNormalCrystal }
