using static System.FormattableString;

namespace Nerith.UI;

/// <summary>A weapon's two main statuses, and its three options with the level at which each opens.</summary>
public sealed class WeaponStatusInfo : Component
{
    const string Nothing = " - ";

    [Authored] readonly List<WeaponStatusRow> mainEffects = [], options = [];
    [Authored] readonly Color highlightColor = Color.White;

    public IReadOnlyList<WeaponStatusRow> MainEffects => mainEffects;

    public static bool IsMainStatusExist(WeaponData weapon, int index) =>
        index switch { 0 => weapon.Main_Status_ID1 > 0, 1 => weapon.Main_Status_ID2 > 0, _ => false };

    public void Set(WeaponData weapon)
    {
        foreach (var (index, row) in mainEffects.Index())
            if (IsMainStatusExist(weapon, index))
                row.Show(weapon.MainStatus[index].Title, WeaponDataUtil.GetValueText(weapon.MainStatus[index]));
            else
                row.Show(Nothing, Nothing);
        foreach (var (index, row) in options.Index())
        {
            var option = weapon.OptionStatus[index];
            row.Show(option.Title, option.Status is null ? Nothing : Invariant($"Lv.{option.Rank}"));
            row.Cover(weapon.IsLockedOption(index) ? Invariant($"Lv.{GameDefine.OPTION_OPEN_LEVEL[index]}で開放") : null);
        }
    }

    /// <summary>Marks an option as one that has just opened.</summary>
    public void ShowOptionOpen(int index)
    {
        options[index].Cover(null);
        options[index].Colour(highlightColor);
    }
}

/// <summary>A name and a value, perhaps under a plate that says when they open.</summary>
public sealed class WeaponStatusRow : Component
{
    [Authored] readonly Text effectName = null!, effectValue = null!;
    [Authored] readonly Text? lockText = null;

    public void Show(string name, string value) => (effectName.Value, effectValue.Value) = (name, value);

    public void Colour(Color colour) => effectName.Color = effectValue.Color = colour;

    public void Cover(string? reason)
    {
        lockText?.Node.Parent!.ActiveSelf = reason is not null;
        lockText?.Value = reason ?? "";
    }
}
