/*
 * Works out what a skill does at a level: its cost, its effects' numbers and its description.
 * SkillData fixes the skill, level and experience when it is made, so its owner must make a new
 * one after the skill grows. SkillEffectData picks the first and the maximum value of each number
 * and has Calculator.Along find the value for a level. SkillDataUtility gathers these numbers in a
 * table and puts them into the text.
 */
namespace Nerith.UI;

/// <summary>A character's main skill or a card's ability, at the level that it had when this was made.</summary>
public sealed class SkillData
{
    /// <summary>
    /// Every skill looks up its experience stages under this one rarity, so the skill's own row
    /// plays no part in CalcExp.
    /// </summary>
    const int SKILL_RARIRY = 1;

    /// <summary>
    /// No experience is passed for a character's skill, so CalcExp on it counts from addExp alone.
    /// </summary>
    public SkillData(CharacterData character) : this(character.Skill_ID, character.Skill_Level, 0) { }

    public SkillData(CardData card) : this(card.Ability_ID, card.Ability_Lv, card.Ability_Exp) { }

    public SkillData(int skillId, int skillLv, int skillExp)
    {
        (Skill_ID, Lv, Exp) = (skillId, skillLv, skillExp);
        MSkill = MasterData.GetMSkill(skillId);
        // The first effect exists even without a master row, made with id 0, so SkillCategory
        // needs no null check. The second is null unless its id is above 0, so callers must check
        // it.
        Effect_1 = new SkillEffectData(MSkill?.SkillEffectId1 ?? 0, skillLv);
        Effect_2 = MSkill is { SkillEffectId2: > 0 } ? new SkillEffectData(MSkill.SkillEffectId2, skillLv) : null;
    }

    public int Skill_ID { get; }
    public int Lv { get; }
    public int Exp { get; }
    public MSkill? MSkill { get; }
    public SkillEffectData Effect_1 { get; }
    public SkillEffectData? Effect_2 { get; }

    public eElementType Attribute => (eElementType)(MSkill?.Attribute ?? 0);

    public int SkillCategory => Effect_1.SkillCategory;

    public int Sp => GetSpValue(Lv);

    /// <summary>
    /// The level is the caller's and may differ from Lv, for instance to preview a higher one.
    /// Without a master row the cost is 0.
    /// </summary>
    public int GetSpValue(int level) =>
        MSkill is { } row ? Calculator.Along(row.Sp, row.MaxSp, level, GameDefine.MAX_SKILL_LEVEL) : 0;

    public string? GetCurrentDescription() => GetDescription(Lv);

    public string? GetDescription(int level) => SkillDataUtility.GetSkillDescription(MSkill, level);

    public (int Level, int Floor, int Next) CalcExp(int addExp) =>
        Calculator.CalcExp(SKILL_RARIRY, Exp + addExp, GameDefine.MAX_SKILL_LEVEL,
            static (rarity, level) =>
                MasterData.GetMSkillExpStageByRarityAndLevel(rarity, level)?.Exp ?? Calculator.NoLevel);

    /// <summary>
    /// Split must get the same total that CalcExp was given, since the level's bounds were found
    /// for that total.
    /// </summary>
    public (int Level, int Exp, int Width) CalcSkillExp(int addExp) => CalcExp(addExp).Split(Exp + addExp);
}

/// <summary>One of the two things that a skill can do, with its five numbers.</summary>
public sealed class SkillEffectData(int effectId, int skilllevel)
{
    public MSkillEffect? MEffect { get; } = MasterData.GetMSkillEffect(effectId);

    public int SkillCategory => MEffect?.SkillCategory ?? 0;

    /// <summary>
    /// Uses the level passed in, not the one given to the constructor. Index 0 picks Value1 and
    /// MaxValue1, and 4 picks the fifth pair; another index, or a missing row, gives 0 for both
    /// ends.
    /// </summary>
    public int GetEffectValue(int level, int index)
    {
        var (first, last) = MEffect is not { } row ? default : index switch
        {
            0 => (row.Value1, row.MaxValue1),
            1 => (row.Value2, row.MaxValue2),
            2 => (row.Value3, row.MaxValue3),
            3 => (row.Value4, row.MaxValue4),
            4 => (row.Value5, row.MaxValue5),
            _ => (0, 0)
        };
        return CalcValue(first, last, level, GameDefine.MAX_SKILL_LEVEL);
    }

    /// <summary>
    /// Unlike GetEffectValue, this takes the level from the constructor.
    /// </summary>
    public int[] GetEffectValues() =>
        [.. Enumerable.Range(0, GameDefine.SKILL_VALUE_NUM).Select(index => GetEffectValue(skilllevel, index))];

    public static int CalcValue(int value, int maxValue, int level, int maxLevel) =>
        Calculator.Along(value, maxValue, level, maxLevel);
}

/// <summary>Writes the numbers of a level into a skill's description.</summary>
public static class SkillDataUtility
{
    /// <summary>The numbers of a skill's effects at a level: a row for each effect, a column for each number.</summary>
    public static int[,] SkillValueSet(MSkill? skill, int level)
    {
        // Both effects are made even when an id is 0, so the table keeps two rows and the second
        // effect's numbers stay in row 1.
        SkillEffectData[] effects = [new(skill?.SkillEffectId1 ?? 0, level), new(skill?.SkillEffectId2 ?? 0, level)];
        var values = new int[effects.Length, GameDefine.SKILL_VALUE_NUM];
        for (var effect = 0; effect < effects.Length; effect++)
            for (var index = 0; index < GameDefine.SKILL_VALUE_NUM; index++)
                values[effect, index] = effects[effect].GetEffectValue(level, index);
        return values;
    }

    /// <summary>
    /// The numbers go in first, and DescriptionReplace then works on the finished text. A missing
    /// skill gives an empty text, not null.
    /// </summary>
    public static string? GetSkillDescription(MSkill? skill, int level) =>
        skill is null ? "" : MessageUtility.DescriptionReplace(SkillDescriptionGenerator.Evaluate(skill.Description,
            SkillValueSet(skill, level)));
}
