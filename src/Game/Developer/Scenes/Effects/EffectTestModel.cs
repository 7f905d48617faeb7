/*
 * Gives each effect a group and a subgroup, read from the first two parts of its name between
 * underscores. The sorting is done once, when the model is created, and the list methods only
 * filter its result. LabelOf turns the numbers back into text, so it must change together with
 * SubGroupOf.
 */
using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Sorts all effects by the beginnings of their names, such as "UI_07" or "CMN_02".</summary>
public sealed class EffectTestModel : UIModel
{
    /// <summary>
    /// The subgroups for what fits nowhere else, each one past the last regular number: CMN has 0
    /// to 7, weapons 0 to 3. OtherWeapon must stay equal to the length of the weapons array.
    /// </summary>
    const int OtherCommon = 8, OtherWeapon = 4;

    static readonly string[] weapons = ["WEPBI", "WEPKN", "WEPSP", "WEPSW"];

    readonly List<(MEffect Row, EffectTestManager.EffectGroup Group, int SubGroup)> effects =
        [.. MasterData.GetMEffectAll().Select(static row => (row, GroupOf(row.Name), SubGroupOf(row.Name)))];

    /// <summary>
    /// The subgroup of each effect of a group, in the order of the table. So a subgroup occurs as often as it has
    /// effects.
    /// </summary>
    public IReadOnlyList<int> GetSubGroupList(int group) =>
        [.. effects.Where(entry => (int)entry.Group == group).Select(static entry => entry.SubGroup)];

    public IReadOnlyList<MEffect> GetEffectList(int group, int subGroup) =>
        [.. effects.Where(entry => (int)entry.Group == group && entry.SubGroup == subGroup)
            .Select(static entry => entry.Row)];

    public override void Dispose() { }

    /// <summary>
    /// Compares the whole first part, with case: "BTL_01" goes to CMN, but "ui_07" to Test, like
    /// any unknown beginning.
    /// </summary>
    internal static EffectTestManager.EffectGroup GroupOf(string name) => name.Split('_')[0] switch
    {
        "CMN" or "BTL" => EffectTestManager.EffectGroup.CMN,
        "EV" => EffectTestManager.EffectGroup.EV,
        "PC" or "SKL" => EffectTestManager.EffectGroup.PC_WEP,
        "UI" => EffectTestManager.EffectGroup.UI,
        "ENEMY" => EffectTestManager.EffectGroup.ENEMY,
        "STL" => EffectTestManager.EffectGroup.Still,
        "Gacha" => EffectTestManager.EffectGroup.Gacha,
        _ => EffectTestManager.EffectGroup.Test
    };

    internal static int SubGroupOf(string name)
    {
        var part = name.Split('_').ElementAtOrDefault(1) ?? "";
        // Reads at most two characters: "UI_07" gives 7 and "UI_123" gives 12. Signs and spaces
        // are refused, so -1 can only mean that no number was read.
        var digits = part.AsSpan(0, Math.Min(2, part.Length));
        var number = int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var read) ? read : -1;
        // "CMN_02" gives 2, "CMN_12" gives 8, "PC_WEPKN" gives 1, and a UI name without a number
        // gives 0.
        return GroupOf(name) switch
        {
            EffectTestManager.EffectGroup.CMN => number is >= 0 and < OtherCommon ? number : OtherCommon,
            EffectTestManager.EffectGroup.PC_WEP => weapons.Contains(part) ? Array.IndexOf(weapons, part) : OtherWeapon,
            EffectTestManager.EffectGroup.UI => Math.Max(number, 0),
            _ => 0
        };
    }

    /// <summary>
    /// Labels name the group and not the prefix, so "BTL_03" is found under "CMN_03".
    /// </summary>
    internal static string LabelOf(EffectTestManager.EffectGroup group, int subGroup) => group switch
    {
        EffectTestManager.EffectGroup.CMN when subGroup < OtherCommon => $"CMN_{subGroup:D2}",
        EffectTestManager.EffectGroup.PC_WEP when subGroup < OtherWeapon => $"PC_{weapons[subGroup]}",
        EffectTestManager.EffectGroup.UI => $"UI_{subGroup:D2}",
        _ => "その他"
    };
}
