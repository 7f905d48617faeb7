namespace Nerith.UI;

/// <summary>A page of candidates, and beside it the row as it would be with the picked one.</summary>
public sealed class FormationChangeView : UIView
{
    [Authored] public Text Title { get; } = null!;
    [Authored] public SortToggleManager SortBar { get; } = null!;
    [Authored] public FormationListParts List { get; } = null!;
    [Authored] public PageInfo PageInfo { get; } = null!;
    [Authored] public DeckCharacterStausInfo DeckCharacterStausInfo { get; } = null!;
    [Authored] public Button CompareButton { get; } = null!;
    [Authored] public Button DecisionButton { get; } = null!;

    /// <summary>The tab with the abilities of the row's cards; null where the template has none.</summary>
    [Authored] public Toggle? AbilityTab { get; }
}
