using Nerith.Networking;

namespace Nerith.UI;

/// <summary>One weapon in full, owned or not, with the switch that protects it from being sold or used up.</summary>
public sealed class FormationWeaponDetailPresenter : UIPresenter<FormationWeaponDetailPresenter.Argument>
{
    public sealed record Argument(WeaponData weaponData, bool IsPreview = false, bool IsShowGrowLinkButton = true,
        bool IsShowLockButton = true)
    {
        /// <summary>A weapon that the player need not own, as it is when it is made.</summary>
        public Argument(MWeapon row)
            : this(new WeaponData(row.Id, level: 1), IsPreview: true, IsShowGrowLinkButton: false,
                IsShowLockButton: false) { }
    }

    [Authored] readonly FormationWeaponDetailView view = null!;

    /// <summary>Nothing calls this.</summary>
    public void CallAPISellWeapon(int inventoryId, Action? sold = null) => API.WeaponSell([inventoryId]).Subscribe(request =>
    {
        LocalUser.Instance.DeleteTUserWeapon(inventoryId);
        LocalUser.Instance.Merge(request.Response);
        sold?.Invoke();
        Loading.Instance.Hide();
    }).AddTo(this);

    protected override void OnAwake(Argument argument)
    {
        var weapon = argument.weaponData;
        view.SetWeaponData(weapon, argument.IsPreview);
        view.OfferStrengthening(argument.IsShowGrowLinkButton, () => Strengthening.Open(weapon));
        view.LockToggle.Node.ActiveSelf = argument.IsShowLockButton;
        // SetLock outlives this screen, so that a refused lock is undone even after the screen has closed.
        view.LockToggle.Changed.Subscribe(isLock => weapon.SetLock(isLock)).AddTo(this);
        weapon.LockChanged.Subscribe(_ => view.SetWeaponData(weapon, argument.IsPreview)).AddTo(this);
    }
}

public sealed class FormationWeaponDetailView : UnitDetailView
{
    [Authored] readonly WeaponStatusInfo statusInfo = null!;
    [Authored] readonly Text description = null!, kind = null!;
    [Authored] readonly ItemIcon picture = null!;
    [Authored] readonly CharaStarManager starInfo = null!;
    [Authored] readonly EquipmentHeroine bearer = null!;

    [Authored] public Toggle LockToggle { get; } = null!;

    WeaponData? weapon;

    public void SetWeaponData(WeaponData shown, bool isPreview)
    {
        if (weapon is null)
            foreach (var heroine in MasterData.GetMHeroineAll().Where(row => row.WeaponType == (int)shown.WeaponType))
                bearer.Another().Set(heroine);
        weapon = shown;
        ShowSummary(shown);
        picture.ShowAlone(ItemIconType.Weapon, shown.Weapon_ID);
        starInfo.SetRarity(shown.Rare);
        kind.Value = WeaponTypes.Names[(int)shown.WeaponType];
        description.Value = shown.Description;
        LockToggle.SetQuietly(shown.Is_Lock);
        statusInfo.Set(shown);
        if (isPreview)
            statusInfo.SetPreviewMode();
    }
}
