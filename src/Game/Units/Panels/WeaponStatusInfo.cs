using Nerith.Effect;
using static System.FormattableString;

namespace Nerith.UI;

/// <summary>
/// A weapon's two main statuses and its options, at its own level or previewed at a higher one.
/// </summary>
public sealed class WeaponStatusInfo : Component
{
    public enum OptionMode { Opened, Lock, ReadyOpen, Grow, Preview }

    const string Nothing = " - ", OpeningEffect = "UI_06_Weapon_Option_Release";
    const float OpeningSeconds = 1;

    [Authored] readonly List<WeaponStatusRow> mainEffects = [], options = [];

    /// <summary>Whether an effect and a sound play when a preview opens an option.</summary>
    [Authored] readonly bool isAnimation = false;

    [Authored] readonly Color defaultColor = GameDefine.DEFAULT_COLOR, highlightColor = PanelColors.Highlight;

    /// <summary>How many options the shown weapon ever has. The places beyond them promise nothing.</summary>
    int optionCount = GameDefine.OPTION_MAX;

    readonly EffHandle?[] effHandle = new EffHandle?[GameDefine.OPTION_MAX];
    readonly Routine?[] effAfterAction = new Routine?[GameDefine.OPTION_MAX];

    public IReadOnlyList<WeaponStatusRow> MainEffects => mainEffects;

    public static bool IsMainStatusExist(WeaponData weapon, int index) =>
        index switch { 0 => weapon.Main_Status_ID1 > 0, 1 => weapon.Main_Status_ID2 > 0, _ => false };

    /// <summary>What happens to an option between two levels. If it both opens and grows, it counts as grown.</summary>
    public static OptionMode ModeAfter(int index, int currentLevel, int growLevel) =>
        !WeaponStatuses.IsOptionOpen(index, growLevel) ? OptionMode.Lock
        : GameDefine.OPTION_GROW_LEVEL.Any(step => step > currentLevel && step <= growLevel) ? OptionMode.Grow
        : WeaponStatuses.IsOptionOpen(index, currentLevel) ? OptionMode.Opened
        : OptionMode.ReadyOpen;

    public void Set(WeaponData? weapon)
    {
        weapon = weapon.IsNull() ? null : weapon;
        optionCount = MasterData.GetMWeapon(weapon?.Weapon_ID ?? 0) is { } row ? WeaponStatuses.OptionsOf(row) : GameDefine.OPTION_MAX;
        ShowMainGrow(weapon, weapon?.Level ?? 0);
        foreach (var (index, line) in options.Index())
        {
            var option = weapon?.OptionStatus[index];
            line.Show(option?.Title ?? Nothing, option?.Status is null ? Nothing : Invariant($"Lv.{option.Rank}"));
            line.Colour(defaultColor, defaultColor);
            SetOptionLock(index, weapon?.Level ?? 0);
        }
    }

    public void SetGrowInfo(WeaponData? weapon, int growLevel)
    {
        if (weapon.IsNull())
            return;
        ShowMainGrow(weapon, growLevel);
        for (var index = 0; index < options.Count; index++)
            // An option without a status that opens and gets one on the way counts as grown.
            if (weapon.OptionStatus[index].Status is null && ModeAfter(index, weapon.Level, growLevel) != OptionMode.Grow)
                SetOptionLock(index, growLevel);
            else
                UpdateOptionParam(index, weapon.Level, growLevel);
    }

    /// <summary>Ends a preview, and shows the weapon at its own level again.</summary>
    public void Revert(WeaponData weapon)
    {
        StopAllEffect();
        StopAllAfterAction();
        SetGrowInfo(weapon, weapon.Level);
    }

    public void UpdateOptionParam(int index, int currentLevel, int growLevel)
    {
        var mode = ModeAfter(index, currentLevel, growLevel);
        if (mode != OptionMode.ReadyOpen || !isAnimation || index >= optionCount)
        {
            SetOptionLockMode(index, mode);
            return;
        }
        effAfterAction[index]?.Stop();
        PlayEffect(index);
        effAfterAction[index] = Run(OpenAfterEffect(index));
    }

    public void SetOptionLock(int index, int growLevel) =>
        SetOptionLockMode(index, WeaponStatuses.IsOptionOpen(index, growLevel) ? OptionMode.Opened : OptionMode.Lock);

    /// <summary>Covers an option with the plate of a mode, and cancels an opening effect that has not ended.</summary>
    public void SetOptionLockMode(int index, OptionMode mode)
    {
        effAfterAction[index]?.Stop();
        options[index].Cover(isLit: mode is OptionMode.ReadyOpen or OptionMode.Grow, text: mode switch
        {
            _ when index >= optionCount => null,
            OptionMode.Opened => null,
            OptionMode.ReadyOpen => Word.WEAPON_OPTION_OPEN,
            OptionMode.Grow => Word.WEAPON_OPTION_GROW,
            OptionMode.Preview when index == 0 => Word.WEAPON_FIRSTOPTION_OPEN,
            _ => string.Format(Word.WEAPON_OPTION_OPEN_LEVEL, GameDefine.OPTION_OPEN_LEVEL[index])
        });
    }

    /// <summary>Covers all options with the level that opens them, for a weapon that is not made yet.</summary>
    public void SetPreviewMode()
    {
        for (var index = 0; index < options.Count; index++)
            SetOptionLockMode(index, OptionMode.Preview);
    }

    public void ShowMainGrow(WeaponData? weapon, int growLevel)
    {
        foreach (var (index, row) in mainEffects.Index())
        {
            var status = weapon is not null && IsMainStatusExist(weapon, index) ? weapon.MainStatus[index] : null;
            row.Show(status?.Title ?? Nothing,
                status is null ? Nothing : WeaponDataUtil.GetValueText(status, status.GetValue(growLevel)));
            row.Colour(null, status is not null && weapon!.Level < growLevel ? highlightColor : defaultColor);
        }
    }

    /// <summary>Marks an option as one that has just opened.</summary>
    public void ShowOptionOpen(int index)
    {
        SetOptionLockMode(index, OptionMode.Opened);
        options[index].Colour(highlightColor, highlightColor);
    }

    /// <summary>Marks an option as one that has just grown.</summary>
    public void ShowOptioGrow(int index) => options[index].Colour(null, highlightColor);

    public void StopAllEffect()
    {
        for (var index = 0; index < effHandle.Length; index++)
            StopEffect(index);
    }

    public void StopAllAfterAction() => StopRoutines();

    protected override void OnDestroy() => StopAllEffect();

    void PlayEffect(int index)
    {
        StopEffect(index);
        var row = (Quadnode)options[index].Transform;
        effHandle[index] =
            UIManager.Instance.PlayEffect(OpeningEffect, new Vector3(row.Rect.Center, 0), 7, 1.2f, parent: row);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0382_ev030);
    }

    void StopEffect(int index)
    {
        if (effHandle[index] is { status: not EffHandle.Status.Stopped } handle && UIManager.IsInstance)
            UIManager.Instance.StopEffect(handle, isHide: true);
        effHandle[index] = null;
    }

    IEnumerator<Wait> OpenAfterEffect(int index)
    {
        yield return Wait.Seconds(OpeningSeconds);
        effAfterAction[index] = null;
        SetOptionLockMode(index, OptionMode.ReadyOpen);
    }
}

/// <summary>
/// The name and the value of a status. A plate can cover them, which says when they open or that they will change.
/// </summary>
public sealed class WeaponStatusRow : Component
{
    [Authored] readonly Text effectName = null!, effectValue = null!;
    [Authored] readonly Text? lockText = null;
    [Authored] readonly Shape? plate = null;
    [Authored] readonly Icon? plateSign = null;

    public void Show(string name, string value)
    {
        effectName.Value = name;
        effectValue.Value = value;
    }

    public void Colour(Color? name, Color value)
    {
        if (name is { } colour)
            effectName.Color = colour;
        effectValue.Color = value;
    }

    public void Cover(string? text, bool isLit)
    {
        plate?.Node.ActiveSelf = text is not null;
        plate?.Style = isLit ? "litPlate" : "lockPlate";
        plateSign?.Sign = isLit ? "spark" : "lock";
        lockText?.Value = text ?? "";
    }
}
