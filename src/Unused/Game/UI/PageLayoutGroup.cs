/*
 * Builds its grid during the vertical layout step: first the rows, then the cells in each. The row
 * settings are applied again on every pass, so rows that already exist follow them too.
 */
namespace Nerith.UI;

/// <summary>A column of rows. At each layout, missing cells are added as copies of one template.</summary>
public sealed class PageLayoutGroup : VerticalLayout
{
    [Authored] readonly HorizontalLayoutGroupSettings horizontalLayoutSetting = new();
    [Authored] readonly Scenode? prefab = null;

    [Authored] public int Column { get; set => Change(ref field, value); } = 1;

    [Authored] public int Row { get; set => Change(ref field, value); } = 1;

    protected override void SetLayoutVertical()
    {
        base.SetLayoutVertical();
        Node.KeepChildren(Row, () => _ = new Scenode("Row", Node));
        foreach (var row in Node.Children)
        {
            horizontalLayoutSetting.Set(row.GetOrAdd<HorizontalLayout>());
            // Copies are switched on explicitly, so the template itself can stay inactive.
            if (prefab is not null)
                row.KeepChildren(Column, () => prefab.Instantiate(row).ActiveSelf = true);
        }
    }
}
