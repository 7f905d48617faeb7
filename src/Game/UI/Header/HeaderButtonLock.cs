namespace Nerith.UI;

/// <summary>Disables the header's buttons for the shop, stamina and the menu while the screen is visible.</summary>
public sealed class HeaderButtonLock : Component
{
    protected override void OnEnable() => Header.SetHeaderButtonActive(false);

    // The next screen may have been activated before this one is deactivated, and may have a lock too.
    protected override void OnDisable() =>
        Header.SetHeaderButtonActive(Node.Parent?.Children.Any(IsAnotherLock) != true);

    bool IsAnotherLock(Scenode screen) =>
        screen != Node && screen.ActiveInHierarchy && screen.Get<HeaderButtonLock>() is not null;
}
