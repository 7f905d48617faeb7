using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>A card or a character that is new and rare enough for a screen of its own.</summary>
public sealed record GetAnimationArgument(eRewardTypes Type, int ID)
{
    /// <summary>The unit's picture while the screen is open; null if there is none.</summary>
    public Texture? texture { get; private set; }

    /// <summary>Loads the picture and opens the screen. The routine ends when the screen has closed.</summary>
    public IEnumerator<Wait> GetAnimationShowDialog()
    {
        if (Type is not (eRewardTypes.Card or eRewardTypes.Character))
            yield break;
        var isCard = Type == eRewardTypes.Card;
        var hasCome = false;
        var address = isCard ? AssetPath.ToFullCardTexturePath(ID, full: true) : AssetPath.ToCharacterFtTexturePath(ID);
        using var art = new PictureLoad(LoadType.AssetBundle, address, arrived =>
        {
            texture = arrived;
            hasCome = true;
        });
        yield return Wait.Until(() => hasCome);
        yield return (isCard ? MainCanvas.AddCardGetAnim(this) : MainCanvas.AddCharacterGetAnim(this)).ToYieldInstruction();
        yield return Wait.Frame;
    }
}

public static class GetAnimationArgumentFormat
{
    const int RareCard = 4, RareCharacter = 3;

    /// <summary>
    /// Adds the new rare units of an answer to the list, cards first. Call it before merging the answer.
    /// </summary>
    public static void Calc(
        IEnumerable<TUserCardInventory> cards, IEnumerable<TUserCharacterInventory> characters,
        List<GetAnimationArgument> list)
    {
        var user = LocalUser.Instance;
        list.AddRange(
            from card in cards
            where MasterData.GetMCard(card.CardId)?.Rare >= RareCard
                && user.GetTUserCardInventoryByCardId(card.CardId) is null
            select new GetAnimationArgument(eRewardTypes.Card, card.CardId));
        list.AddRange(
            from character in characters
            where character.GetAt != "" && MasterData.GetMCharacter(character.CharacterId)?.Rare >= RareCharacter
            where user.GetTUserCharacterInventoryByCharaId(character.CharacterId) is not { GetAt: not "" }
            select new GetAnimationArgument(eRewardTypes.Character, character.CharacterId));
    }
}
