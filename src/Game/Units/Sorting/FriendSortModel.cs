using Nerith.Api.DataUserFriend;
using static Nerith.UI.FriendSortUtility;

namespace Nerith.UI;

/// <summary>Filters and sorts other players by the characters that they lend.</summary>
public static class FriendSortModel
{
    public static CharacterData CharaData(Friend friend) => friend.FriendCharacter is { } lent
        ? new(lent.CharacterId, lent.CharacterLevel, lent.SkillLevel, lent.Rare)
        : new(characterId: 0);

    public static IEnumerable<Friend> Refine(IEnumerable<Friend> friends, SortParam setting) =>
        friends.Where(friend => Passes(CharaData(friend), setting));

    public static List<Friend> Sort(List<Friend> friends, SortParam setting) => setting.Sort(friends,
        KeyOf(setting.basicSortCategory) is { } key ? friend => key(CharaData(friend)) : null,
        static friend => CharaData(friend).Book_ID);

    static bool Passes(CharacterData unit, SortParam setting) =>
        setting.rarityRefineParam.Allows(unit.Rare - 1)
        && setting.elementRefineParam.Allows((int)unit.Attribute)
        && setting.skillTypeRefineParam.Allows(unit.MainSkill.SkillCategory - 1)
        && setting.excludeRefineParam.IsMet(entry =>
            entry != (int)ExcludeRefineCategory.EventEffectOnly || SortUtility.IsOpenEvent(unit.MCharacter?.SpecialEventId));

    static Func<CharacterData, int>? KeyOf(SortCategory key) => key switch
    {
        SortCategory.SkillLv => static unit => unit.Skill_Level,
        SortCategory.SkillType => static unit => unit.MainSkill.SkillCategory,
        SortCategory.Element => static unit => (int)unit.Attribute,
        SortCategory.StruggleForce => static unit => unit.Power,
        SortCategory.Lv => static unit => unit.Level,
        _ => null
    };
}
