using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>Costumes, a page at a time, of which one is marked.</summary>
public sealed class DressRoomCharacterPage : PageBase
{
    [Authored] readonly DressRoomCharacterElement element = null!;
    [Authored] readonly Scenode content = null!, pageSelect = null!;
    [Authored] readonly ButtonEx prevArrowButton = null!, prevNumButton = null!, nextNumButton = null!, nextArrowButton = null!;
    [Authored] readonly TextEx prevNumText = null!, currentNumText = null!, nextNumText = null!;

    public List<DressRoomCharacterElement> ElementUIs { get; } = [];

    public List<TUserCharacterInventory> Datas { get; private set; } = [];

    public TUserCharacterInventory? CurrentSelectedInventory { get; private set; }

    /// <summary>Another costume has been marked by a tap.</summary>
    public Action<DressRoomCharacterElement>? OnClick { get; set; }

    /// <summary>Turns to the page of the marked one.</summary>
    public void Show(IEnumerable<TUserCharacterInventory> costumes, TUserCharacterInventory marked)
    {
        Datas = [.. costumes];
        CurrentSelectedInventory = marked;
        MaxPage = Math.Max((Datas.Count + ElementNum - 1) / ElementNum, 1);
        Page = Datas.IndexOf(marked) / ElementNum + 1;
        Refresh();
    }

    public void Refresh()
    {
        foreach (var (index, cell) in ElementUIs.Index())
        {
            cell.SetUp(Datas.ElementAtOrDefault(ElementNum * (Page - 1) + index));
            cell.Select(IsMarked(cell));
        }
        pageSelect.ActiveSelf = MaxPage > 1;
        prevArrowButton.Interactable = prevNumButton.Node.ActiveSelf = !IsMinPage();
        nextArrowButton.Interactable = nextNumButton.Node.ActiveSelf = !IsMaxPage();
        prevNumText.SetText(Page - 1);
        currentNumText.SetText(Page);
        nextNumText.SetText(Page + 1);
    }

    protected override void Initialize()
    {
        for (var i = 0; i < ElementNum; i++)
        {
            var cell = element.Node.Instantiate(content).Get<DressRoomCharacterElement>()!;
            cell.Node.Name = $"costume{i}";
            cell.OnClick = ClickElement;
            ElementUIs.Add(cell);
        }
    }

    protected override void Clear()
    {
        ElementUIs.ForEach(static cell => cell.Node.DestroyNow());
        ElementUIs.Clear();
    }

    bool IsMarked(DressRoomCharacterElement cell) => cell.Data is { } costume && costume.Id == CurrentSelectedInventory?.Id;

    void ClickElement(DressRoomCharacterElement cell)
    {
        if (IsMarked(cell))
            return;
        CurrentSelectedInventory = cell.Data;
        Refresh();
        OnClick?.Invoke(cell);
    }
}
