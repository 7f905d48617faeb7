/*
 * Writes a skill's icon and texts into whichever parts the template has. SetSkillInfo and
 * SetNullInfo both go through the small text setters, which callers may also use to replace a
 * single text until the next full update.
 */
namespace Nerith.UI;

/// <summary>A skill or an ability at its level. A template may leave out any part.</summary>
public sealed class SkillInfo : Component
{
    const string Nothing = " - ";

    [Authored] readonly ItemIcon? skillIcon = null;
    [Authored] readonly Text? skillName = null, skillTypeName = null, level = null, maxLevel = null, sp = null,
        description = null;

    public void SetSkillInfo(SkillData? skill)
    {
        // A skill whose master row is missing is treated like no skill, since the name comes from
        // that row.
        if (skill?.MSkill is not { } row)
        {
            SetNullInfo();
            return;
        }
        skillIcon?.SetItem(skill);
        skillIcon?.DisableLevel();
        // Clears any hold action on the icon, so holding it does nothing until a caller sets a new
        // one.
        skillIcon?.LongClick = null;
        SetSkillName(row.Name);
        SetSkillTypeName(CharaMenuUtility.GetSkillCategoryEnglishText(skill.SkillCategory));
        SetLevel($"{skill.Lv}");
        SetMaxLevel($"{GameDefine.MAX_SKILL_LEVEL}");
        SetSP($"{skill.Sp}");
        SetDescription(skill.GetCurrentDescription() ?? "");
    }

    public void SetNullInfo()
    {
        skillIcon?.Clear();
        SetSkillName(Nothing);
        SetSkillTypeName(Nothing);
        SetLevel("-");
        SetMaxLevel(Nothing);
        SetSP(Nothing);
        SetDescription("");
    }

    public void SetSkillName(string text) => skillName?.Value = text;

    public void SetSkillTypeName(string text) => skillTypeName?.Value = text;

    public void SetLevel(string text) => level?.Value = text;

    public void SetMaxLevel(string text) => maxLevel?.Value = text;

    public void SetSP(string text) => sp?.Value = text;

    public void SetDescription(string text) => description?.Value = text;
}
