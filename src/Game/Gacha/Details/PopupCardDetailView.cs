/*
 * Shows a character or a card in one dialog, either at a given level or with a switch between the
 * states before and after all limit breaks. SetSelectViewData sets what both kinds share, then
 * ShowCharacter or ShowCard builds a unit for the state and hands its values to the summary.
 * ChangeLevel only alters the status in the data object and runs SetSelectViewData again, so the
 * view is derived anew from that object each time.
 */
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>The details of a character or a card, whether the player owns it or not.</summary>
public sealed class PopupCardDetailView : DialogView
{
    public sealed class GacahDetailData(GachaItemType type, int id, bool isPickup, bool isChangeLevel)
    {
        public enum LevelStatus { Lv1, Max, BreakMax }

        public GachaItemType type { get; } = type;
        public int id { get; } = id;
        public bool isPickup { get; } = isPickup;

        /// <summary>Whether the player can switch to the highest level after all limit breaks.</summary>
        public bool isChangeLevel { get; } = isChangeLevel;

        public int DisplayLevel { get; set; } = 1;
        public LevelStatus levelStatus { get; set; }
    }

    const int LastLimitBreak = 4;

    [Authored] readonly UnitSummary summary = null!;
    [Authored] readonly ItemIcon cardImage = null!, face = null!;
    [Authored] readonly Text title = null!, cardName = null!, heroineName = null!, supportAName = null!,
        supportBName = null!;
    [Authored] readonly Scenode changeLvButton = null!, pnlCard = null!, cardImageButton = null!, notice = null!;
    [Authored] readonly SkeletalTransition still = null!;

    GacahDetailData data = null!;

    /// <summary>
    /// Lv1 and Max both count as the state before the limit breaks; BreakMax alone raises the skill
    /// level, a character's rarity and a card's limit breaks.
    /// </summary>
    bool IsAtBest => data.levelStatus == GacahDetailData.LevelStatus.BreakMax;

    int SkillLevel => IsAtBest ? GameDefine.MAX_SKILL_LEVEL : GameDefine.MIN_SKILL_LEVEL;

    public void SetSelectViewData(GacahDetailData shown)
    {
        data = shown;
        // The label names the state to which the button leads, not the one on show.
        changeLvButton.Below<Text>()!.Value = IsAtBest ? "限界突破前を見る" : "限界突破後を見る";
        changeLvButton.ActiveSelf = notice.ActiveSelf = data.isChangeLevel;
        pnlCard.ActiveSelf = cardImageButton.ActiveSelf = data.type == GachaItemType.Card;
        face.LongClick = null;
        if (data.type == GachaItemType.Card && MasterData.GetMCard(data.id) is { } card)
            ShowCard(card);
        else if (data.type == GachaItemType.Character && MasterData.GetMCharacter(data.id) is { } character)
            ShowCharacter(character);
    }

    void ChangeLevel()
    {
        // From Lv1 this goes to BreakMax and then back to Max, so Lv1 does not return by
        // switching.
        data.levelStatus = IsAtBest ? GacahDetailData.LevelStatus.Max : GacahDetailData.LevelStatus.BreakMax;
        SetSelectViewData(data);
    }

    /// <summary>Opens the card's picture over the whole screen, the header included.</summary>
    void OpenStill()
    {
        still.InitStill(new CardData(data.id), HeaderMode.NoChange);
        still.ShowStillFullView(true);
    }

    void ShowCharacter(MCharacter row)
    {
        // A character's highest level follows from the rarity, so the rarity has to be settled
        // before the level.
        var rarity = IsAtBest ? GameDefine.MAX_CHARA_RARITY : row.Rare;
        var unit = new CharacterData(row.Id, LevelOr(GameDefine.GetCharacterMaxLevel(rarity)), SkillLevel, rarity);
        face.SetItem(row);
        face.SetRank(rarity, immediate: true);
        face.SetBackGround(rarity, immediate: true);
        Show("キャラクター詳細", ItemIconType.CharacterView, row.Name, row.HeroineId, unit.Level);
        summary.Show(unit.GetBaseParam(unit.Level), unit.MainSkill);
    }

    void ShowCard(MCard row)
    {
        // A card keeps its rarity in both states; its highest level is looked up with 4 limit
        // breaks or with 0.
        var limitBreaks = IsAtBest ? LastLimitBreak : 0;
        var unit = new CardData(row.Id, LevelOr(GameDefine.GetCardMaxLevel(row.Rare, limitBreaks)), SkillLevel);
        face.SetItem(row);
        face.SetLimitBreak(limitBreaks, immediate: true);
        Show("カード詳細", ItemIconType.CardView, row.Name, row.HeroineId, unit.Level);
        summary.Show(unit.GetStatusFromLevel(unit.Level), unit.Ability);
        supportAName.Value = unit.SupportEffect.Effect_1?.Name ?? " - ";
        supportBName.Value = unit.SupportEffect.Effect_2?.Name ?? " - ";
    }

    /// <summary>
    /// With the switch, the level is the highest of the state on show, even if the status is Lv1.
    /// Without it, DisplayLevel counts, which is 1 unless the caller sets another.
    /// </summary>
    int LevelOr(int highest) => data.isChangeLevel ? highest : data.DisplayLevel;

    void Show(string heading, ItemIconType art, string name, int heroineId, int level)
    {
        title.Value = heading;
        cardName.Value = name;
        heroineName.Value = MasterData.GetMHeroine(heroineId)?.Name ?? "";
        face.SetLevel(level, immediate: true);
        cardImage.SetItem(art, data.id);
    }
}
