/*
 * Fills one list cell from an inventory record. Set hands the record to the base class, then
 * chooses the kind by the record's type and passes id, name, level and rarity to the private Show,
 * which fills the parts common to the three kinds. Element, limit break, lock and equip marks
 * follow for the kinds that have them. Show also remembers kind and id, which AddDetailView reads
 * later. Pictures come from a ListPictures component on the parent node.
 */
namespace Nerith.UI;

/// <summary>The cell for characters, cards and weapons alike, as <c>&lt;UnitCell/&gt;</c> lays it out.</summary>
public sealed class UnitCell : ListIcon<IInventoryData>
{
    /// <summary>
    /// Indexed by rarity, which Show clamps to the array: 7 gives Frame_Rare5 and -1 gives
    /// Frame_Blank.
    /// </summary>
    static readonly string[] frames = ["Frame_Blank", "Frame_Rare1", "Frame_Rare2", "Frame_Rare3", "Frame_Rare4",
        "Frame_Rare5"];
    static readonly string[] grounds = ["Ground_Plain", "Ground_Rare1", "Ground_Rare2", "Ground_Rare3",
        "Ground_Rare4", "Ground_Rare5"];
    /// <summary>
    /// Indexed by the number of the attribute without a clamp, so the order must match those
    /// numbers, and a 5 would throw.
    /// </summary>
    static readonly string[] elements = ["Element_Normal", "Element_Fire", "Element_Water", "Element_Earth", "Element_Wind"];

    /// <summary>Parts that are only visible with a unit, such as the word before its level.</summary>
    [Authored] readonly Scenode? caption = null;

    (ItemIconType Kind, int Id) shown = (ItemIconType.None, 0);

    public override void Set(IInventoryData data)
    {
        base.Set(data);
        switch (data)
        {
            case CharacterData character:
                Show(ItemIconType.Character, character.Character_ID, character.Name, character.Level, character.Rare);
                Show(elementImage, elements[(int)character.Attribute]);
                break;
            case CardData card:
                Show(ItemIconType.Card, card.Card_ID, card.Card_Name, card.Level, card.Rare);
                Show(elementImage, elements[(int)card.Attribute]);
                limitBreakIcon?.SetEnabled(true);
                limitBreakIcon?.SetLimitBreak(card.Limit_Break_Times);
                break;
            case WeaponData weapon:
                Show(ItemIconType.Weapon, weapon.Weapon_ID, weapon.Name, weapon.Level, weapon.Rare);
                IsLock = weapon.Is_Lock;
                IsEquip = weapon.Is_Equip;
                break;
            default:
                throw new ArgumentException($"A unit cell cannot show a {data.GetType().Name}; an ItemIcon can.",
                    nameof(data));
        }
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        caption?.ActiveSelf = active;
    }

    /// <summary>Shows the character who has equipped the unit.</summary>
    /// <param name="isSub">Whether it is equipped as a sub unit.</param>
    public void SetBearer(int characterId, bool isSub)
    {
        IsEquipMain = true;
        IsEquipSub = isSub;
        if (equipFaceImage is not null)
            Pictures.Show(equipFaceImage, ItemIconType.Character, characterId);
    }

    protected override void AddDetailView(IInventoryData data) => ItemIcon.SimpleLongClick(shown.Id, shown.Kind);

    /// <summary>
    /// Because the component sits on the parent, the cells of one list share each loaded picture,
    /// and a bearer's face reuses the picture of that character's own cell. A cell without a parent
    /// keeps its own pictures.
    /// </summary>
    ListPictures Pictures => (Node.Parent ?? Node).GetOrAdd<ListPictures>();

    void Show(ItemIconType kind, int id, string name, int level, int rare)
    {
        shown = (kind, id);
        caption?.ActiveSelf = true;
        Show(frameImage, frames[Math.Clamp(rare, 0, frames.Length - 1)]);
        Show(baseImage, grounds[Math.Clamp(rare, 0, grounds.Length - 1)]);
        nameText?.SetEnabled(true);
        nameText?.Value = name;
        textLv?.SetEnabled(true);
        textLv?.SetText(level);
        rarityIcon?.SetEnabled(true);
        rarityIcon?.SetRarityImage(rare);
        if (image is null)
            return;
        image.Enabled = true;
        Pictures.Show(image, kind, id);
    }
}
