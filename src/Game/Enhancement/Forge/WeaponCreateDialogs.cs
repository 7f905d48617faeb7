using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_WEAPON_CREATE_YES_NO = "ViewNew/UI_sub_WeaponmakeConfirmation";
    public const string PATH_DIALOG_WEAPON_CREATE_CONFIRM = "ViewNew/UI_sub_WeaponmakeComplete";

    /// <summary>Asks whether to make a weapon, and shows what that uses up.</summary>
    public Observable<bool> AddWeaponCreateYesNoDialog(WeaponData? weaponData) =>
        Ask<WeaponCreateYesNoDialogView>(PATH_DIALOG_WEAPON_CREATE_YES_NO, view => view.Initialize(weaponData)).IsYes();

    /// <summary>Shows the weapon that has been made.</summary>
    public Observable<DialogResponse> AddWeaponCreateConfirmDialog(WeaponData weaponData) =>
        Ask<WeaponCreateConfirmDialogView>(PATH_DIALOG_WEAPON_CREATE_CONFIRM, view => view.Set(weaponData));
}

public sealed class WeaponCreateYesNoDialogView : DialogView
{
    [Authored] readonly ItemIcon weaponIcon = null!;
    [Authored] readonly Text subjectName = null!;
    [Authored] readonly MaterialCell materialIconPrefab = null!;
    [Authored] readonly Button okButton = null!;

    public void Initialize(WeaponData? data)
    {
        if (ButtonTutorial.IsDue(TutorialFlag.CustomFlag.NonForced_WeaponCreate))
            Emphasize(okButton);
        if (data?.MWeapon is not { } row)
            return;
        weaponIcon.ShowBare(ItemIconType.Weapon, row.Id);
        subjectName.Value = row.Name;
        foreach (var need in new WeaponCreateRecipe(row).Needs)
            materialIconPrefab.Another().Set(need);
    }
}

/// <summary>A material with how many the player has, and how many it takes.</summary>
public sealed class MaterialCell : Component
{
    [Authored] readonly Text count = null!;
    [Authored] readonly Shape plate = null!;

    [Authored] public ItemIcon ItemIcon { get; } = null!;

    public void Set(WeaponCreateRecipe.Need need)
    {
        ItemIcon.ShowBare(need.Type, need.Id);
        count.Value = FormattableString.Invariant($"{need.Held}/{need.Needed}");
        plate.Style = need.IsLacking ? "ribbonAlert" : "ribbonNight";
    }
}

public sealed class WeaponCreateConfirmDialogView : DialogView
{
    [Authored] readonly ItemIcon weaponIcon = null!;
    [Authored] readonly Text weaponName = null!;
    [Authored] readonly WeaponStatusInfo effectInfo = null!;

    public void Set(WeaponData data)
    {
        weaponIcon.SetItem(data);
        weaponName.Value = data.Name;
        effectInfo.Set(data);
        effectInfo.ShowOptionOpen(0);
        foreach (var (index, row) in effectInfo.MainEffects.Index())
            row.Node.ActiveSelf = WeaponStatusInfo.IsMainStatusExist(data, index);
    }
}
