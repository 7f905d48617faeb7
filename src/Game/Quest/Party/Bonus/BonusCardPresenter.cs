namespace Nerith.UI;

public sealed partial class BonusCardPresenter
{
    public sealed record Context(int SelectedEventId, bool IsShowFormed);
}
