namespace Nerith.UI;

/// <summary>The pieces of a character that the player holds, against those that her next star takes.</summary>
public sealed class StrengthenFragmentInfo : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text fragmentName = null!, possessNum = null!, requireNum = null!;
    [Authored] readonly SliderEx progress = null!;
    [Authored] readonly Scenode notSelectable = null!;

    int characterId;

    public void SetChara(CharacterData character)
    {
        characterId = character.Character_ID;
        var stock = character.Fragment;
        var require = GameDefine.GetRequireFragment(character.Rare);
        icon.ShowBare(ItemIconType.CharacterFragment, characterId);
        icon.LongClick = _ => OpenNavigate();
        fragmentName.Value = GameDefine.GetFragmentName(characterId);
        possessNum.Value = $"{stock}";
        possessNum.Color = stock < require ? PanelColors.Highlight : GameDefine.DEFAULT_COLOR;
        requireNum.Value = require < 1 ? " - " : $"{require}";
        progress.Value = require < 1 ? 1 : Math.Min(1, (float)stock / require);
        notSelectable.ActiveSelf = require < 1;
    }

    void OpenNavigate() => ItemNavigation.OpenNavigate(this, ItemIconType.CharacterFragment, characterId);
}
