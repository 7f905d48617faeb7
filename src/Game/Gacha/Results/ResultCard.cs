using Nerith.Api.DataReward;
using Nerith.UI;
using static Nerith.Gacha.ResultView;

namespace Nerith.Gacha;

/// <summary>
/// One prize of a draw, in the frame of its rarity. A long press on a character or a card opens its details.
/// </summary>
public sealed class ResultCard : Component
{
    const float DealSeconds = 0.3f, DealScale = 0.6f;

    /// <summary>The lowest rarity whose cards glow.</summary>
    const int Rare = 3;

    [Authored] readonly ButtonEx selfButton = null!;
    [Authored] readonly CanvasGroup body = null!;
    [Authored] readonly Shape cardFrame = null!, attribute = null!, stars = null!;
    [Authored] readonly ImageIcon illust = null!, pieceIcon = null!;
    [Authored] readonly ItemIcon material = null!;
    [Authored] readonly Text categoryText = null!, heroineName = null!, materialName = null!;
    [Authored] readonly Text eventBonusText = null!, pieceNumText = null!;
    [Authored] readonly Scenode illustTop = null!, materialTop = null!, glow = null!, newFrame = null!, sinarioIcon = null!;
    [Authored] readonly Scenode limitBrakText = null!, exchangeText = null!, pieceTop = null!, longClickAnimation = null!;

    ResultData data = null!;

    /// <summary>
    /// Fills the card, which stays invisible until <see cref="Deal"/>. For a prize without a master row it stays blank.
    /// </summary>
    public void Show(ResultData drawn, int gachaId)
    {
        data = drawn;
        // There is nothing to hold until the details may open; an item has none.
        selfButton.IsTouchable = false;
        if (data.Type == GachaItemType.Card && MasterData.GetMCard(data.Id) is { } card)
        {
            ShowUnit("CARD", AssetPath.ToResultCardTexturePath(card.Id, card.Id), card.Rare, card.AbilityId);
            heroineName.Value = HeroineUtility.GetPersonalName(card.HeroineId);
            ShowEventBonus(gachaId, card.SpecialEventId, card.SpecialRate);
            limitBrakText.ActiveSelf = !data.IsNew;
        }
        else if (data.Type == GachaItemType.Character && MasterData.GetMCharacter(data.Id) is { } character)
        {
            ShowUnit("CHARA", AssetPath.ToEditCharacterTexturePath(character.Id, character.Id), character.Rare,
                character.SkillId);
            heroineName.Value = HeroineUtility.GetPersonalName(character.HeroineId);
            ShowEventBonus(gachaId, character.SpecialEventId, character.SpecialRate);
        }
        else if (data.Type == GachaItemType.Titem && MasterData.GetMItem(data.Id) is { } item)
        {
            materialTop.ActiveSelf = true;
            material.SetItem(item);
            material.SetQuantity(data.Quantity, immediate: true);
            materialName.Value = item.Name;
        }
    }

    public void Deal(float delay)
    {
        body.Transform.LocalScale = new(DealScale);
        body.Transform.ScaleTo(1, DealSeconds).Ease(Ease.BackOut).Delay(delay);
        body.FadeTo(1, DealSeconds / 2).Delay(delay);
    }

    public void ShowExtras()
    {
        foreach (var extra in data.ExtendData)
            DispExchangeWindow(extra);
    }

    public void AllowLongPress()
    {
        if (!illustTop.ActiveSelf)
            return;
        var isPickup = GachaData.Instance.DrawApiGacha is { } entry && entry.Type == data.Type
            && entry.Pickups.Contains(data.Id);
        selfButton.Interactable = selfButton.IsTouchable = true;
        var pointer = selfButton.Node.GetOrAdd<PointerTrigger>();
        pointer.WentDown.Subscribe(_ => longClickAnimation.ActiveSelf = true).AddTo(this);
        pointer.WentUp.Subscribe(_ => longClickAnimation.ActiveSelf = false).AddTo(this);
        selfButton.OnLongPointerDownAsObservable().Where(static isHeld => isHeld)
            .SelectMany(_ => Dialog.Instance.AddGachaCardDetailView(new(data.Type, data.Id, isPickup,
                isChangeLevel: false)))
            .Subscribe().AddTo(this);
    }

    void ShowUnit(string category, string picture, int rarity, int skillId)
    {
        illustTop.ActiveSelf = true;
        illust.Show(picture);
        categoryText.Value = category;
        cardFrame.Style = $"frame{rarity}";
        stars.Style = $"stars{rarity}";
        glow.ActiveSelf = rarity >= Rare;
        var element = (eElementType?)MasterData.GetMSkill(skillId)?.Attribute;
        attribute.Node.ActiveSelf = element is >= eElementType.Normal and <= eElementType.Wind;
        if (attribute.Node.ActiveSelf)
            attribute.Style = $"{element}".ToLowerInvariant();
        newFrame.ActiveSelf = data.IsNew;
        sinarioIcon.ActiveSelf = data.IsSinario;
    }

    void ShowEventBonus(int gachaId, int eventId, int rate)
    {
        var bonus = eventId != 0 && MasterData.GetMGacha(gachaId)?.EventId == eventId ? rate - EventBonus.PlainRate : 0;
        eventBonusText.Node.Parent!.ActiveSelf = bonus > 0;
        eventBonusText.Value = $"+{bonus}%";
    }

    /// <summary>
    /// Shows pieces or items that came with the prize. The other extras are shown already: a limit break by its ribbon,
    /// a story by its sign.
    /// </summary>
    void DispExchangeWindow(Reward extra)
    {
        var (type, id) = ((eRewardTypes)extra.RewardType, extra.RewardId);
        if (type is not (eRewardTypes.Item or eRewardTypes.Fragment))
            return;
        pieceIcon.Show(type == eRewardTypes.Item ? AssetPath.ToItemIconTexturePath(id) : AssetPath.ToCharacterPiecePath(id));
        pieceNumText.Value = $"x{extra.Quantity}";
        pieceTop.ActiveSelf = true;
        exchangeText.ActiveSelf = type == eRewardTypes.Item;
        limitBrakText.ActiveSelf = false;
    }
}
