using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>A few cells that show a stretch of a list of costumes.</summary>
public abstract class DressRoomPage : PageBase
{
    [Authored] readonly DressRoomElement element = null!;
    [Authored] readonly Scenode content = null!;

    public List<DressRoomElement> ElementUIs { get; } = [];

    public List<TUserCharacterInventory> Datas { get; } = [];

    /// <summary>The index of the costume in the first cell, from the next refresh on.</summary>
    public int Offset { get; set; }

    public Action<DressRoomElement>? OnClick { get; set; }

    public virtual void Refresh()
    {
        foreach (var (index, cell) in ElementUIs.Index())
            cell.SetUp(Datas.ElementAtOrDefault(Offset + index));
    }

    protected virtual void ClickElement(DressRoomElement cell)
    {
        DebugLog.Log(LogMode.DressRoom, $"Costume {cell.Data?.CharacterId}");
        OnClick?.Invoke(cell);
    }

    protected override void Initialize()
    {
        for (var i = 0; i < ElementNum; i++)
        {
            var cell = element.Node.Instantiate(content).Get<DressRoomElement>()!;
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
}
