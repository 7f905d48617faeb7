using System.Text.RegularExpressions;
using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>Explains the command that the player has chosen, or the one on which her finger rests.</summary>
public sealed partial class BattleSkillDetail : Component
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
        txtDetail.Value = Lightened(SkillDescriptionGenerator.Evaluate(skill.Description, ValuesOf(skill)) ?? "").Replace("{0}", $"{Rsp}");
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

    /// <summary>The colours of a description are meant for white sheets, and would sink into the dark glass.</summary>
    static string Lightened(string text) => ColorDigits().Replace(text, static digits =>
        Convert.ToHexString([.. Convert.FromHexString(digits.Value).Select(static part => (byte)((part + byte.MaxValue) / 2))]));

    [GeneratedRegex("(?<=<color=#)[0-9A-Fa-f]{6}")]
    private static partial Regex ColorDigits();

    static int[,] ValuesOf(ISkillData skill)
    {
        var values = new int[MostValues, MostValues];
        foreach (var (row, effect) in skill.Effects.Take(MostValues).Index())
            foreach (var (column, value) in effect.Values.Take(MostValues).Index())
                values[row, column] = value;
        return values;
    }
}
