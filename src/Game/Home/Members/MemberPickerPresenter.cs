using Nerith.UI;
using static Nerith.UI.SortUtility;

namespace Nerith.Home;

/// <summary>Lets the player choose an owned character or card for a slot, from a list that begins with the rarest.</summary>
public abstract class MemberPickerPresenter : UIPresenter<MemberSlot>
{
    [Authored] readonly ListManager listManager = null!;
    [Authored] readonly MemberSlotView chosen = null!;
    [Authored] readonly Text slotName = null!;

    MemberSlot slot = null!;
    int selectedId;

    protected abstract ListManager.DisplayType Kind { get; }

    protected abstract string SettingsKey { get; }

    /// <summary>The word for a slot, which its number follows.</summary>
    protected abstract string SlotWord { get; }

    protected override void OnAwake(MemberSlot data)
    {
        slot = data;
        selectedId = data.Ids[data.Index];
        slotName.Value = data.Ids.Length > 1 ? $"No.{data.Index + 1}" : "選択中";
        listManager.OnClickElement = SetSelected;
        listManager.Drawn = SetAllFilter;
        listManager.Open(Kind, SettingsKey);
        listManager.Impose(SortCategory.Rarity, OrderCategory.Descending);
    }

    protected void RemoveButtonAction() => Select(MemberSlot.Empty);

    protected void ApplyChange()
    {
        slot.Put(selectedId);
        baseView.Close();
    }

    static int IdOf(InventoryData? unit) => (unit as CharacterData)?.Character_ID ?? (unit as CardData)?.Card_ID ?? 0;

    void SetSelected(ListElementInfo cell)
    {
        var id = IdOf(cell.Data);
        var other = slot.OtherOf(id);
        if (id == selectedId || other < 0)
        {
            Select(id);
            return;
        }
        var name = (cell.Data as CharacterData)?.Name ?? (cell.Data as CardData)?.Card_Name;
        var question = $"{name}は{SlotWord}{other + 1}に設定中です。\n{SlotWord}{slot.Index + 1}と入れ替えますか？";
        Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM, question).Where(static isYes => isYes)
            .Subscribe(_ => Select(id)).AddTo(this);
    }

    void Select(int id)
    {
        selectedId = id;
        listManager.UpdateList();
    }

    void SetAllFilter()
    {
        chosen.Show(listManager.BaseList.FirstOrDefault(unit => IdOf(unit) == selectedId));
        foreach (var cell in listManager.ElementList.Where(static cell => cell.Node.ActiveSelf))
        {
            var id = IdOf(cell.Data);
            var other = slot.OtherOf(id);
            if (id != selectedId && other >= 0)
                cell.SetUnselectable(true, $"No.{other + 1}\n配置中");
            else
                cell.SetSelectedGlow(id == selectedId);
        }
    }
}

/// <summary>One slot among the caller's ids, into which a picker writes when the player agrees.</summary>
public sealed record MemberSlot(int Index, int[] Ids)
{
    public const int Empty = -1;

    /// <summary>The other slot that holds an id; −1 when none does.</summary>
    public int OtherOf(int id)
    {
        var slot = id > 0 ? Array.IndexOf(Ids, id) : -1;
        return slot == Index ? -1 : slot;
    }

    /// <summary>Puts an id into this slot. If another slot has it, the two slots change their contents.</summary>
    public void Put(int id)
    {
        var other = OtherOf(id);
        if (other >= 0)
            Ids[other] = Ids[Index];
        Ids[Index] = id;
    }
}

public sealed class HomeLayoutCharaSelectPresenter : MemberPickerPresenter
{
    protected override ListManager.DisplayType Kind => ListManager.DisplayType.Character;
    protected override string SettingsKey => "HomeMemberCharaSelectSettings{0}";
    protected override string SlotWord => "キャラ";
}

public sealed class HomeLayoutSupportSelectPresenter : MemberPickerPresenter
{
    protected override ListManager.DisplayType Kind => ListManager.DisplayType.Card;
    protected override string SettingsKey => "HomeMemberCardSelectSettings{0}";
    protected override string SlotWord => "カード";
}
