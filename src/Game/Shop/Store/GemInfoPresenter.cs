using Nerith.UI;

namespace Nerith.General;

/// <summary>How many of the player's crystals are paid and how many free.</summary>
public sealed class GemInfoPresenter : UIPresenter
{
    [Authored] readonly GemInfoView view = null!;

    protected override void OnAwake() =>
        view.Show(LocalUser.Instance.FreeCrystal.CurrentValue, LocalUser.Instance.PaidCrystal.CurrentValue);
}

public sealed class GemInfoView : UIView
{
    [Authored] readonly Text totalGemText = null!, freeGemText = null!, paidGemText = null!;

    public void Show(int free, int paid)
    {
        freeGemText.Value = $"{free:N0}";
        paidGemText.Value = $"{paid:N0}";
        totalGemText.Value = $"{free + paid:N0}";
    }
}
