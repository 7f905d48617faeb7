namespace Nerith.UI;

public sealed class FormationTopView : DeckPagesView
{
    [Authored] public Button AutoFormationButton { get; } = null!;

    public void SetHeaderMode(HeaderMode mode) => HeaderMode = mode;
}
