using Nerith.Api.DataReward;
using Nerith.UI;

namespace Nerith.General;

/// <summary>A list of the items of one type, from which the player picks one to use.</summary>
public abstract class ItemSelectDialogPresenter : DialogPresenter
{
    /// <summary>Kept by the caller, to open the dialog again after a visit to the shop.</summary>
    public sealed class StaminaContext
    {
        public int QuestId { get; set; } = -1;

        public bool IsOpenShopView { get; set; }

        /// <summary>Whether crystals head the list.</summary>
        public bool AddCrystal { get; set; }
    }

    protected ItemSelectDialogView View => (ItemSelectDialogView)BaseView;

    public override void ClickDialogButton(DialogResponse response) => Answer(response, UIManager.DestroyToast);
}

/// <summary>Lists the items that recover stamina or tries.</summary>
public sealed class ItemSelectDialogView : DialogView
{
    [Authored] readonly ItemSelectElement cloneTarget = null!;
    [Authored] readonly Text title = null!, descriptionText = null!, staminaText = null!;

    readonly List<ItemSelectElement> rows = [];

    /// <summary>Fills the list, with the strongest item first.</summary>
    public void Initialize(Parameter.ItemType type, bool addCrystal, Action<ItemSelectElement> clicked)
    {
        if (addCrystal)
            CreateClone(clicked).SetCrystal();
        var items = MasterData.GetMItemAll().Where(item => item.Type == (int)type);
        foreach (var item in items.OrderByDescending(static item => item.EffectValue))
            CreateClone(clicked).SetItem(item);
        LocalUser.Instance.Stamina.CombineLatest(LocalUser.Instance.StaminaMax, static (now, most) => $"{now} <size=16>/ {most}</size>")
            .Subscribe(text => staminaText.Value = text).AddTo(this);
    }

    /// <summary>Changes the texts and hides the stamina, for the tries of a dungeon.</summary>
    public void SetText(string titleText, string description)
    {
        title.Value = titleText;
        descriptionText.Value = description;
        staminaText.Node.Parent!.ActiveSelf = false;
    }

    public void UpdateList() => rows.ForEach(static row => row.UpdateData());

    ItemSelectElement CreateClone(Action<ItemSelectElement> clicked)
    {
        var row = cloneTarget.Another();
        row.Button.Clicked.Subscribe(_ => clicked(row)).AddTo(this);
        rows.Add(row);
        return row;
    }
}

/// <summary>A row of the list: an item, or the player's crystals.</summary>
public sealed class ItemSelectElement : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text itemName = null!, description = null!;

    [Authored] public Button Button { get; } = null!;

    public MItem? MItem { get; private set; }

    public Reward? Reward { get; private set; }

    public int Quantity => MItem is null
        ? LocalUser.Instance.TotalCrystal
        : LocalUser.Instance.GetTUserItemInventoryFromItemID(MItem.Id)?.Quantity ?? 0;

    /// <summary>The amount that one use costs.</summary>
    public int Step => MItem is null ? GameDefine.CRYSTAL_RECOVER_COST : 1;

    public bool IsHave => Quantity >= Step;

    public void SetItem(MItem item)
    {
        MItem = item;
        Node.Name = $"item-{item.Id}";
        icon.SetItem(item);
        Show(item.Name, MessageUtility.DescriptionReplace(item.Description));
    }

    public void SetCrystal()
    {
        const eRewardTypes crystal = eRewardTypes.Crystal;
        Reward = new() { RewardType = (int)crystal, RewardId = GameDefine.NORMAL_AND_PAID_CRYSTAL_CONSUME_ID, Quantity = Quantity };
        Node.Name = "crystal";
        icon.SetItem(Reward);
        Show(string.Format(null, Word.QUEST_CRYSTAL_STAMINA_RECOVER_NAME, MasterData.GetRewardTypeName(crystal), Step),
            MasterData.GetRewardDescription(crystal, Reward.RewardId) ?? "");
    }

    public void UpdateData()
    {
        // The other rows lead to a shop if the player has none.
        if (MItem?.Type is (int)eItemType.RecoverItemStamina or (int)eItemType.RecoverItemEventStamina)
            Button.Interactable = IsHave;
        icon.SetQuantity(Quantity, immediate: true);
        icon.ForceOpenQuantity();
    }

    void Show(string name, string text)
    {
        itemName.Value = name;
        description.Value = text;
        UpdateData();
    }
}
