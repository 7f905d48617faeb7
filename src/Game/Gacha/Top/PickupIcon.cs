using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// A character, a card or an item that a banner features. Characters and cards are shown at their highest level, and
/// have buttons for their details and their skill.
/// </summary>
public sealed class PickupIcon : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Button skillButton = null!;

    public void Show(GachaItemType type, int id)
    {
        skillButton.Node.ActiveSelf = type != GachaItemType.Titem;
        if (type == GachaItemType.Character && MasterData.GetMCharacter(id) is { } character)
        {
            var unit = new CharacterData(id, GameDefine.GetCharacterMaxLevel(character.Rare), GameDefine.MIN_SKILL_LEVEL,
                rare: 1);
            icon.SetItem(character);
            Offer(new(type, id, isPickup: true, isChangeLevel: true), unit.Level, unit.MainSkill);
        }
        else if (type == GachaItemType.Card && MasterData.GetMCard(id) is { } card)
        {
            var unit = new CardData(id, GameDefine.GetCardMaxLevel(card.Rare, 0), GameDefine.MIN_SKILL_LEVEL);
            icon.SetItem(card);
            Offer(new(type, id, isPickup: true, isChangeLevel: true), unit.Level, unit.Ability);
        }
        else if (type == GachaItemType.Titem)
            icon.ShowAlone(ItemIconType.Item, id);
    }

    void Offer(PopupCardDetailView.GacahDetailData unit, int level, SkillData skill)
    {
        icon.SetLevel(level, immediate: true);
        icon.LongClick = null;
        icon.Button!.Clicked.SelectMany(_ =>
        {
            unit.levelStatus = default;
            return Dialog.Instance.AddGachaCardDetailView(unit);
        }).Subscribe().AddTo(this);
        skillButton.Clicked.Subscribe(_ =>
        {
            if (MainCanvas.AddGachaSkillMovieView(skill.Skill_ID) is not GachaSkillMovieView view)
                return;
            view.InitializeSkillData(skill, BannerBackground.IllustrationOf(unit.type, unit.id));
            view.InitializeMovie();
        }).AddTo(this);
    }
}
