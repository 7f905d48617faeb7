namespace Nerith.UI;

// What the first screens of formation and enhancement are opened with.

public sealed partial class FormationTopPresenter
{
    public sealed record Context(int SelectedEventId, HeaderMode HeaderMode, bool IsChangeBGM);
}

public sealed partial class StrengthenPortalPresenter
{
    public sealed record Context(StrengthenState State, StrengthenListCategory Category);
}
