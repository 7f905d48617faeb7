using System.Text.RegularExpressions;
using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>The panel that explains the chosen command, or the one that the player is holding.</summary>
public sealed partial class BattleSkillDetail : Component
{
    // The formulas of descriptions refer to effects and their values by one digit each.
    const int MostValues = 9;

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Text txtName = null!, txtSP = null!, txtDetail = null!;

    ISkillData? selectSkill;

    /// <summary>The SP that the acting ally gains with an attack.</summary>
    public int Rsp { get; set; }

    /// <param name="isSelect">Whether the skill has been chosen. It is shown again after another one was only held.</param>
    public void Set(ISkillData skill, bool isSelect)
    {
        if (isSelect)
            selectSkill = skill;
        txtName.Value = skill.Name;
        txtSP.Value = $"消費SP：{skill.Price()}";
        txtDetail.Value = Lightened(SkillDescriptionGenerator.Evaluate(skill.Description, ValuesOf(skill)) ?? "").Replace("{0}", $"{Rsp}");
        reveal.Show(true);
    }

    /// <summary>Shows the chosen command again. Without one, the panel is hidden.</summary>
    public void ShowSelectSkill()
    {
        if (selectSkill is null)
            Hide();
        else
            Set(selectSkill, isSelect: false);
    }

    public void ResetSelectSkill() => selectSkill = null;

    public void Hide() => reveal.Show(false);

    /// <summary>Lightens the colours in a description, which were chosen for a white background.</summary>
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
