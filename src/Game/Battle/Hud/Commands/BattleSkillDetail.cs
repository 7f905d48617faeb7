using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>Explains the command that the player has chosen, or the one on which her finger rests.</summary>
public sealed class BattleSkillDetail : Component
{
    // Formulas name an effect and a value with one digit each.
    const int MostValues = 9;

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Text txtName = null!, txtSP = null!, txtDetail = null!;

    ISkillData? selectSkill;

    /// <summary>The SP that the acting ally gains with an attack.</summary>
    public int Rsp { get; set; }

    /// <param name="isSelect">Whether it is the one to come back to after a look at another.</param>
    public void Set(ISkillData skill, bool isSelect)
    {
        if (isSelect)
            selectSkill = skill;
        txtName.Value = skill.Name;
        txtSP.Value = $"消費SP：{skill.SP}";
        txtDetail.Value = SkillDescriptionGenerator.Evaluate(skill.Description, ValuesOf(skill))?.Replace("{0}", $"{Rsp}") ?? "";
        reveal.Show(true);
    }

    /// <summary>Comes back to the chosen command; without one the panel goes.</summary>
    public void ShowSelectSkill()
    {
        if (selectSkill is null)
            Hide();
        else
            Set(selectSkill, isSelect: false);
    }

    public void ResetSelectSkill() => selectSkill = null;

    public void Hide() => reveal.Show(false);

    static int[,] ValuesOf(ISkillData skill)
    {
        var values = new int[MostValues, MostValues];
        foreach (var (row, effect) in skill.Effects.Take(MostValues).Index())
            foreach (var (column, value) in effect.Values.Take(MostValues).Index())
                values[row, column] = value;
        return values;
    }
}
