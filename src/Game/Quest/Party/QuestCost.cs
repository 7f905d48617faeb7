namespace Nerith.UI;

/// <summary>The cost of a start in stamina or tries, with the amount before and after it.</summary>
public sealed class QuestCost : Component
{
    [Authored] readonly Text need = null!, before = null!, after = null!;
    [Authored] readonly Scenode arrow = null!;

    public void Show(int held, int cost)
    {
        need.Value = $"-{cost}";
        before.Value = $"{held}";
        after.ShowRest(held - cost);
        ShowChange(true);
    }

    /// <summary>Shows that nothing is left that a start could take.</summary>
    public void ShowNone()
    {
        after.ShowNone();
        ShowChange(false);
    }

    void ShowChange(bool isShown) => need.Node.ActiveSelf = before.Node.ActiveSelf = arrow.ActiveSelf = isShown;
}
