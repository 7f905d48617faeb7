using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>A page of costumes without page buttons and without a mark on the chosen one.</summary>
public sealed class DressRoomArmorPage : DressRoomPage;

/// <summary>A cell without a look of its own. It holds the character of its costume for whoever handles the tap.</summary>
public sealed class DressRoomArmorElement : DressRoomElement
{
    public CharacterData? CharacterData { get; private set; }

    protected override void Show(TUserCharacterInventory costume)
    {
        CharacterData?.Dispose();
        CharacterData = new(costume);
    }

    protected override void OnDestroy() => CharacterData?.Dispose();
}
