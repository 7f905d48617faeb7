using Nerith.Api.Weapon;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>The unit list's mode in which weapons are marked and turned into gold. Locked and carried ones cannot be.</summary>
public sealed class SellWeapon : Component
{
    public const int MAX_SELECT_NUM = WeaponRecipes.MostSoldAtOnce;

    [Authored] readonly Text selectNum = null!, maxNum = null!, moneyNum = null!;
    [Authored] readonly Button exchageButton = null!, releaseButton = null!;
    [Authored] readonly Scenode sellUI = null!;

    /// <summary>What the list's foot shows outside this mode, the button that enters it among that.</summary>
    [Authored] readonly Scenode listActions = null!;

    /// <summary>Inventory ids, in the order in which they were chosen.</summary>
    readonly List<int> selectList = [];
    readonly StrengthenFlow flow = new();

    (Action<ListElementInfo>? Click, Action? Drawn, string Title) outside;
    IDisposable? listBackAction;

    public bool IsSellUI => sellUI.ActiveSelf;

    public int Money =>
        MasterData.Tables.SalePrice(selectList.Select(static id => LocalUser.Instance.GetTUserWeaponInventory(id)!.WeaponId));

    StrengthenListView View => field ??= Node.Above<StrengthenListView>()!;

    StrengthenListPresenter Presenter => View.Node.Get<StrengthenListPresenter>()!;

    ListManager List => View.WeaponListManager;

    /// <param name="returnsToList">Whether the back key ends the mode; otherwise it leaves the screen.</param>
    public void ListOpenOnSellMode(bool returnsToList)
    {
        if (IsSellUI)
            return;
        View.SetActiveToggle(ListManager.DisplayType.Weapon);
        Presenter.SetWeaponSellMode(true);
        if (returnsToList)
            listBackAction = BackButtonManager.RegisterBackAction(OnClickBackButton).AddTo(this);
        outside = (List.OnClickElement, List.Drawn, View.Title.Value);
        List.OnClickElement = OnClickElement;
        List.Drawn = UpdateElementGlow;
        SellUIActive(true, "Lume変換");
    }

    public void OnClickChangeSellMode() => ListOpenOnSellMode(returnsToList: true);

    public void OnClickBackButton()
    {
        listBackAction?.Dispose();
        List.OnClickElement = outside.Click;
        List.Drawn = outside.Drawn;
        Presenter.SetWeaponSellMode(false);
        SellUIActive(false, outside.Title);
    }

    public void OnClickElement(ListElementInfo cell)
    {
        if (cell.Data is not WeaponData weapon || IsKept(weapon) || flow.IsRunning)
            return;
        if (!selectList.Remove(weapon.InventoryID) && selectList.Count < MAX_SELECT_NUM)
            selectList.Add(weapon.InventoryID);
        UpdateElementGlow();
    }

    public void OnClickRelease()
    {
        selectList.Clear();
        List.UpdateList();
    }

    public void OnClickDecision()
    {
        if (selectList.Count == 0)
            return;
        var sale = new SellWeaponConfirmPresenter.Context([.. selectList], Money);
        flow.Start(this, new StrengthenFlow.Steps<ResponseSell>
        {
            Confirm = () => MainCanvas.AddSellWeaponConfirm(sale),
            IsConfirmed = () => sale.isSell,
            Request = () => API.WeaponSell(sale.sellItems),
            Apply = answer =>
            {
                LocalUser.Instance.Merge(answer);
                LocalUser.Instance.DeleteTUserWeapon(sale.sellItems);
                selectList.Clear();
                List.RefleshList();
            },
            Result = _ => MainCanvas.AddSellWeaponResult(sale.money)
        });
    }

    public void UpdateElementGlow()
    {
        // A chosen weapon may have been locked in its details since.
        selectList.RemoveAll(static id => IsKept(new(LocalUser.Instance.GetTUserWeaponInventory(id))));
        foreach (var cell in List.ElementList)
        {
            if (cell.Data is not WeaponData weapon)
                continue;
            var isChosen = selectList.Contains(weapon.InventoryID);
            cell.SetUnselectable(IsKept(weapon) || !isChosen && selectList.Count == MAX_SELECT_NUM);
            if (isChosen)
                cell.SetSelectedGlow(true);
        }
        UpdateInfo();
    }

    static bool IsKept(WeaponData weapon) => weapon.Is_Lock || weapon.Is_Equip;

    void UpdateInfo()
    {
        selectNum.Value = $"{selectList.Count}";
        maxNum.Value = $"{MAX_SELECT_NUM}";
        moneyNum.Value = $"{Money:N0}";
        exchageButton.Interactable = releaseButton.Interactable = selectList.Count > 0;
    }

    void SellUIActive(bool isOn, string title)
    {
        sellUI.ActiveSelf = isOn;
        listActions.ActiveSelf = View.CategoryTab.ActiveSelf = !isOn;
        View.Title.Value = title;
        OnClickRelease();
    }
}
