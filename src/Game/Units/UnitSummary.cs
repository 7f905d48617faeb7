namespace Nerith.UI;

/// <summary>The power, statuses and skill of a unit that need not be the player's own.</summary>
public sealed class UnitSummary : Component
{
    [Authored] readonly Text power = null!, skillName = null!, skillLevel = null!, skillText = null!;
    [Authored] readonly Text hp = null!, speed = null!, attackP = null!, defenseP = null!, attackM = null!, defenseM = null!;
    [Authored] readonly Text critical = null!, criticalDamage = null!;
    [Authored] readonly ItemIcon skillIcon = null!;

    public void Show(UnitStatus status, SkillData skill)
    {
        power.Value = $"{status.GetPower():N0}";
        hp.Value = $"{status.Hp:N0}";
        speed.Value = $"{status.Agi:N0}";
        attackP.Value = $"{status.Atk:N0}";
        defenseP.Value = $"{status.Def:N0}";
        attackM.Value = $"{status.Int:N0}";
        defenseM.Value = $"{status.Mgr:N0}";
        critical.Value = $"{status.CrtRate:0.#}%";
        criticalDamage.Value = $"{status.CrtDamage:0.#}%";
        skillIcon.SetItem(skill);
        skillIcon.DisableLevel();
        skillIcon.LongClick = null;
        skillName.Value = skill.MSkill?.Name ?? "";
        skillLevel.Value = $"Lv.{skill.Lv}";
        skillText.Value = skill.GetCurrentDescription() ?? "";
    }
}
