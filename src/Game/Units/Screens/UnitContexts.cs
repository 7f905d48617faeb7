namespace Nerith.UI;

// What the first screen of enhancement is opened with.

public sealed partial class StrengthenPortalPresenter
{
    public sealed record Context(StrengthenState State, StrengthenListCategory Category);
}
