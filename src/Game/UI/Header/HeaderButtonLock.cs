namespace Nerith.UI;

/// <summary>While any screen with this is shown, the header leads neither to the shop nor to stamina nor into its menu.</summary>
public sealed class HeaderButtonLock : Component
{
    protected override void OnEnable() => Header.SetHeaderButtonActive(false);

    // The screen that takes this one's place may have been switched on before.
    protected override void OnDisable() => Header.SetHeaderButtonActive(Node.Parent?.Children.Any(IsAnotherLock) != true);

    bool IsAnotherLock(Scenode screen) => screen != Node && screen.ActiveInHierarchy && screen.Get<HeaderButtonLock>() is not null;
}
