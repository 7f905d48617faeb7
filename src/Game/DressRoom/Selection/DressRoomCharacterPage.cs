/*
 * Adds page numbers and a mark to the plain list of cells. Show takes the costumes and picks the
 * page, Refresh turns the page into an offset, fills the cells and sets the arrows, and a tap
 * moves the mark before the listener hears of it. The mark goes by the costume's Id, so it
 * survives turning pages.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>Costumes, a page at a time, of which one is marked. A tap on the marked one does nothing.</summary>
public sealed class DressRoomCharacterPage : DressRoomPage
{
    [Authored] readonly Scenode pageSelect = null!;
    [Authored] readonly ButtonEx prevArrowButton = null!, prevNumButton = null!, nextNumButton = null!, nextArrowButton = null!;
    [Authored] readonly TextEx prevNumText = null!, currentNumText = null!, nextNumText = null!;

    public TUserCharacterInventory? CurrentSelectedInventory { get; private set; }

    /// <summary>Lists costumes, and opens the page of the marked one.</summary>
    public void Show(IEnumerable<TUserCharacterInventory> costumes, TUserCharacterInventory marked)
    {
        Datas.Clear();
        Datas.AddRange(costumes);
        CurrentSelectedInventory = marked;
        // Rounds up: with 6 cells, 13 costumes give (13 + 5) / 6 = 3 pages, and an empty list
        // still has one.
        MaxPage = Math.Max((Datas.Count + ElementNum - 1) / ElementNum, 1);
        // Pages count from 1: with 6 cells, index 7 is on page 7 / 6 + 1 = 2.
        Page = Datas.IndexOf(marked) / ElementNum + 1;
        Refresh();
    }

    public override void Refresh()
    {
        Offset = ElementNum * (Page - 1);
        base.Refresh();
        ElementUIs.ForEach(cell => cell.Select(IsMarked(cell)));
        pageSelect.ActiveSelf = MaxPage > 1;
        prevArrowButton.Interactable = prevNumButton.Node.ActiveSelf = !IsMinPage();
        nextArrowButton.Interactable = nextNumButton.Node.ActiveSelf = !IsMaxPage();
        prevNumText.SetText(Page - 1);
        currentNumText.SetText(Page);
        nextNumText.SetText(Page + 1);
    }

    protected override void ClickElement(DressRoomElement cell)
    {
        if (IsMarked(cell))
            return;
        // Must precede the base call, whose listener reads the new choice from here.
        CurrentSelectedInventory = cell.Data;
        Refresh();
        base.ClickElement(cell);
    }

    bool IsMarked(DressRoomElement cell) => cell.Data is { } costume && costume.Id == CurrentSelectedInventory?.Id;
}
