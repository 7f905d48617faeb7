namespace Nerith.UI;

/// <summary>A page of candidates, and beside it the row as the picked one would make it.</summary>
public sealed class FormationChangeView : UIView
{
    [Authored] public Text Title { get; } = null!;
    [Authored] public SortToggleManager SortBar { get; } = null!;
    [Authored] public FormationListParts List { get; } = null!;
    [Authored] public PageInfo PageInfo { get; } = null!;
    [Authored] public DeckCharacterStausInfo DeckCharacterStausInfo { get; } = null!;
    [Authored] public Button CompareButton { get; } = null!;
    [Authored] public Button DecisionButton { get; } = null!;

    /// <summary>The tab that tells what ability cards do, where the template has one.</summary>
    [Authored] public Toggle? AbilityTab { get; }
}
