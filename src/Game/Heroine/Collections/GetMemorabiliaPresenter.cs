using Nerith.Date;

namespace Nerith.UI;

/// <summary>Shows the memento that a heroine gives at the end of an outing.</summary>
public sealed class GetMemorabiliaPresenter : AnimationPresenterBase<GetMemorabiliaArgument>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly ItemIcon memorabilia = null!;
    [Authored] readonly TextEx memorabiliaName = null!, description = null!;

    protected override void OnAwake(GetMemorabiliaArgument data)
    {
        base.OnAwake(data);
        celebrant.SetHeroine(data.DateShare.HeroineId);
        // This screen has a background of its own, so overlays are not dimmed here.
        MainCanvas.Instance.SetOverlayBackGroundActive(0);
        if (data.DateShare.Memorabilia is not { } gift)
            return;
        memorabilia.ShowBare(ItemIconType.Memoribilia, gift.Id);
        memorabiliaName.Value = MessageUtility.DescriptionReplace(gift.Name);
        description.Value = MessageUtility.DescriptionReplace(gift.Description);
    }

    protected override void Dispose() => MainCanvas.Instance.SetOverlayBackGroundActive(1);
}

public sealed record GetMemorabiliaArgument(DateShare DateShare);
