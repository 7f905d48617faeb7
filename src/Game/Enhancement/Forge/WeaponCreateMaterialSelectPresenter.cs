namespace Nerith.UI;

/// <summary>Lets the player choose which weapon of a lesser kind goes into the new one.</summary>
public sealed class WeaponCreateMaterialSelectPresenter : UIPresenter<WeaponCreateMaterialSelectPresenter.Context>
{
    public sealed record Context(int ConsumeWeaponID)
    {
        /// <summary>The answer: an inventory id, or 0 when the player has cancelled.</summary>
        public int ChosenId { get; set; }
    }

    /// <summary>The sort setting under this key is reset each time.</summary>
    const string SortKey = "WeaponCreateSelectSettings{0}";

    [Authored] readonly WeaponCreateMaterialSelectView view = null!;

    Context context = null!;
    WeaponData? selected;

    protected override void OnAwake(Context data)
    {
        context = data;
        var list = view.ListManager;
        list.OnClickElement = cell => Select(cell.Data as WeaponData);
        list.Drawn = () => Select(list.SortList.Contains(selected) ? selected : null);
        new SortUtility.SortParam().LocalSave(SortKey);
        var owned = LocalUser.Instance.GetTUserWeaponInventoryAll();
        list.Open([.. owned.Where(weapon => weapon.WeaponId == data.ConsumeWeaponID)], SortKey);
    }

    void Select(WeaponData? weapon)
    {
        selected = weapon;
        view.Show(weapon);
    }

    void ClickOk()
    {
        context.ChosenId = selected!.InventoryID;
        view.Close();
    }
}

public sealed class WeaponCreateMaterialSelectView : UIView
{
    [Authored] readonly WeaponStatusInfo weaponStatusInfo = null!;
    [Authored] readonly ItemIcon chosenIcon = null!;
    [Authored] readonly Text chosenName = null!, remark = null!;
    [Authored] readonly Scenode chosen = null!, prompt = null!;
    [Authored] readonly Button okButton = null!;

    [Authored] public ListManager ListManager { get; } = null!;

    public void Show(WeaponData? weapon)
    {
        foreach (var cell in ListManager.ElementList)
            cell.SetSelectedGlow(weapon is not null && cell.Data == weapon);
        okButton.Interactable = weapon is { Is_Equip: false, Is_Lock: false };
        chosen.ActiveSelf = weapon is not null;
        prompt.ActiveSelf = weapon is null;
        if (weapon is null)
            return;
        chosenIcon.ShowUnit(weapon);
        chosenName.Value = weapon.Name;
        remark.Value = okButton.Interactable
            ? "素材にした武器はなくなります"
            : "<color=red>ロック中・装備中の武器は素材にできません</color>";
        weaponStatusInfo.Set(weapon);
    }
}
