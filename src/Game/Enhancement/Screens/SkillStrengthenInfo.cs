using static System.FormattableString;

namespace Nerith.UI;

/// <summary>A card's skill as it is, and beside it what more experience would make of it.</summary>
public sealed class SkillStrengthenInfo : Component
{
    const float GrowSeconds = 1;

    [Authored] readonly ItemIcon skillIcon = null!;
    [Authored] readonly Text skillName = null!, skillTypeName = null!, nextExpText = null!;
    [Authored] readonly Text currentLevel = null!, currentEffect = null!, currentSp = null!;
    [Authored] readonly Text growLevel = null!, growEffect = null!, growSp = null!, outlook = null!;
    [Authored] readonly AnimationSliderEx expSlider = null!;

    /// <summary>All that is there only while a higher level is shown.</summary>
    [Authored] readonly List<Scenode> arrows = [];

    SkillData data = null!;

    public void Init(SkillData skill, int addExp)
    {
        data = skill;
        expSlider.SetSE();
        skillIcon.SetItem(skill);
        skillIcon.DisableLevel();
        skillIcon.LongClick = null;
        skillName.Value = skill.MSkill?.Name ?? "";
        skillTypeName.Value = CharaMenuUtility.GetSkillCategoryEnglishText(skill.SkillCategory);
        currentLevel.Value = $"{skill.Lv}";
        currentEffect.Value = skill.GetCurrentDescription() ?? "";
        currentSp.Value = $"{skill.Sp}";
        outlook.Value = skill.Lv < GameDefine.MAX_SKILL_LEVEL ? "レベルが上がると効果が高まります" : "スキルレベルは最大です";
        UpdateGrowSkillInfo(addExp);
    }

    public void UpdateGrowSkillInfo(int addExp)
    {
        var (level, gathered, width) = data.CalcSkillExp(addExp);
        var rises = level > data.Lv;
        var isMax = level >= GameDefine.MAX_SKILL_LEVEL;
        growLevel.Value = rises ? $"{level}" : "";
        growEffect.Value = rises ? data.GetDescription(level) ?? "" : "";
        growSp.Value = rises ? $"{data.GetSpValue(level)}" : "";
        arrows.ForEach(arrow => arrow.ActiveSelf = rises);
        nextExpText.Value = isMax ? "MAX" : Invariant($"Next {width - gathered:N0}");

        expSlider.EndAnimation();
        expSlider.Value = GaugeAt(addExp);
        if (addExp == 0)
            return;
        expSlider.SetUpdateValue(GaugeAt(0), GaugeAt(addExp), GrowSeconds, isPlus: true, level - data.Lv, isMax);
        expSlider.StartAnimation();
    }

    float GaugeAt(int addExp)
    {
        var (level, gathered, width) = data.CalcSkillExp(addExp);
        return level < GameDefine.MAX_SKILL_LEVEL ? (float)gathered / width : 1;
    }
}
