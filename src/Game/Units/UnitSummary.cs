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
        (power.Value, hp.Value, speed.Value) = ($"{status.GetPower():N0}", $"{status.Hp:N0}", $"{status.Agi:N0}");
        (attackP.Value, defenseP.Value) = ($"{status.Atk:N0}", $"{status.Def:N0}");
        (attackM.Value, defenseM.Value) = ($"{status.Int:N0}", $"{status.Mgr:N0}");
        (critical.Value, criticalDamage.Value) = ($"{status.CrtRate:0.#}%", $"{status.CrtDamage:0.#}%");
        skillIcon.SetItem(skill);
        skillIcon.DisableLevel();
        skillIcon.LongClick = null;
        (skillName.Value, skillLevel.Value) = (skill.MSkill?.Name ?? "", $"Lv.{skill.Lv}");
        skillText.Value = skill.GetCurrentDescription() ?? "";
    }
}
