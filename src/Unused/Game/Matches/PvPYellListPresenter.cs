namespace Nerith.UI;

/// <summary>All cheers of a list, in its order.</summary>
public sealed class PvPYellListPresenter : UIPresenter<IReadOnlyList<YellData>>
{
    [Authored] readonly CellList list = null!;

    protected override void OnAwake(IReadOnlyList<YellData> cheers) =>
        list.Show<YellObject>(cheers.Count, (row, place) => row.Set(cheers[place]));
}
