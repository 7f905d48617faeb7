namespace Nerith.UI;

public sealed class FormationTopView : DeckPagesView
{
    [Authored] public Button AutoFormationButton { get; } = null!;

    /// <summary>The first heroine, rather than the arrow to the deck before.</summary>
    public override Control? FirstControl => Cards[0].CharaIcon.Button;

    public void SetHeaderMode(HeaderMode mode) => HeaderMode = mode;
}
