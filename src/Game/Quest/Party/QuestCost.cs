namespace Nerith.UI;

/// <summary>The cost of a start in stamina or tries, with the amount before and after it.</summary>
public sealed class QuestCost : Component
{
    [Authored] readonly Text need = null!, before = null!, after = null!;

    public void Show(int held, int cost)
    {
        need.Value = $"-{cost}";
        before.Value = $"{held}";
        after.ShowRest(held - cost);
    }
}
