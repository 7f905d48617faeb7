namespace Nerith.UI;

/// <summary>The kinds of things that an <see cref="ItemIcon"/> can show. Each has its own pictures and frames.</summary>
public enum ItemIconType
{
    Item, Material, Memoribilia, Weapon, Armor, Stamp, Card, CardFull, CardView, CardSkill,
    ExchangePoint, Money, Drop, Crystal, Charm, PassiveSkill, GachaTicket, SkillCategory, SkillAttribute, CardSmall,
    TutorialImage, StageThumbnail, SubScription, TutorialComic, Skill, CharacterQuest, FacialMotion, BodyMotion, Status, Poem,
    Voice, Character, CharacterFull, Enemy, LimitedCrystalShop, CharacterLarge, CharacterView,
    CharacterIllust, CharacterBattle, CharacterFragment,
    CharacterBUC, HeroineFace, Title, Scenario, EventPoint, EnemyBattle, DatingThumbnail, Medal, QuestImage, Product,
    EventBG, TarskBanner, ChapterImage, EventMissionIcon, EventMemory, EventEntrance, QuestBG, None
}
