namespace Nerith.UI;

/// <summary>A weapon is made before the player's eyes.</summary>
public sealed class WeaponCreateCompletePresenter : AnimationPresenterBase<WeaponData>
{
    [Authored] readonly WeaponCreateCompleteView view = null!;
    [Authored] readonly Celebrant celebrant = null!;

    protected override void OnAwake(WeaponData weapon)
    {
        base.OnAwake(weapon);
        celebrant.SetBearer(weapon.WeaponType);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0290_shop_weapon_make);
        view.Play(weapon);
    }
}

/// <summary>The materials draw back, rush together, and the weapon leaps from the flash.</summary>
public sealed class WeaponCreateCompleteView : UIView
{
    const string MAKE_WEAPON_TEXT_FORMAT = "{0}を入手しました！", Flash = "UI_07_Hex_Key_Release00";
    const float Spacing = 240, GatherAt = 0.9f, GatherSeconds = 0.5f, LeapSeconds = 0.45f, FlashScale = 2;

    [Authored] readonly ItemIcon itemIcon = null!, material = null!;
    [Authored] readonly Text mainText = null!;
    [Authored] readonly Scenode anvil = null!, flash = null!, made = null!;

    public void Play(WeaponData weapon)
    {
        itemIcon.ShowAlone(ItemIconType.Weapon, weapon.Weapon_ID);
        mainText.Value = MAKE_WEAPON_TEXT_FORMAT.Replace("{0}", weapon.Name);
        var needs = new WeaponCreateRecipe(weapon.MWeapon!).Needs.ToList();
        var show = new Sequence();
        foreach (var (index, need) in needs.Index())
        {
            var icon = material.Another();
            icon.ShowAlone(ItemIcon.ConvertItemIconType(need.Type), need.Id);
            var quad = (Quadnode)icon.Transform;
            quad.AnchoredPosition = new((index - (needs.Count - 1) / 2f) * Spacing, 0);
            show.Insert(GatherAt, quad.SlideTo(Vector2.Zero, GatherSeconds).Ease(Ease.BackIn))
                .Join(quad.ScaleTo(0.3f, GatherSeconds).Ease(Ease.BackIn));
        }
        show.Call(Reveal).For(this);
    }

    void Reveal()
    {
        anvil.ActiveSelf = false;
        made.ActiveSelf = true;
        made.Transform.LocalScale = new Vector3(0.3f);
        made.Transform.ScaleTo(1, LeapSeconds).Ease(Ease.BackOut);
        UIManager.Instance.PlayEffect(Flash, Vector3.Zero, FlashScale, FlashScale, parent: flash.Transform);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0341_sphere_unlock);
    }
}
