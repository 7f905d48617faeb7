using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>A costume as an entry of a list of owned things.</summary>
public sealed class DressData : InventoryData
{
    public DressData(int characterId) => Character_ID = characterId;

    public DressData(TUserCharacterInventory owned) : this(owned.CharacterId)
    {
        inventory_id = owned.Id;
        is_inventory = true;
        Is_Favorite = Character_ID == LocalUser.Instance.FavoriteCharacterId.CurrentValue;
    }

    public int Character_ID { get; }

    public string Character_Name => MasterData.GetMCharacter(Character_ID)?.Name ?? "";

    public bool Is_Battle { get; set; }

    public bool Is_Favorite { get; set; }
}
