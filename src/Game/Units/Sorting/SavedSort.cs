namespace Nerith.UI;

/// <summary>
/// Ties the sort bar above a list to the list's setting. A tap flips the order or opens the popup; each change is shown on the bar
/// and stored, so that the list has the same order after a restart.
/// </summary>
public abstract class SavedSort<TSetting> where TSetting : SortSetting
{
    readonly SortToggleManager bar;
    readonly string keyFormat;
    readonly Func<TSetting, string> nameOfKey;

    /// <param name="keyFormat">The preferences' names for the setting, such as "CharaListSettings{0}".</param>
    /// <param name="preset">Counts as far as nothing is stored.</param>
    /// <param name="nameOfKey">What the bar calls a setting's sort key.</param>
    protected SavedSort(SortToggleManager bar, string keyFormat, TSetting preset, Func<TSetting, string> nameOfKey)
    {
        this.bar = bar;
        this.keyFormat = keyFormat;
        this.nameOfKey = nameOfKey;
        Setting = preset;
        preset.LocalLoad(keyFormat);
        bar.SetSortAction(() => Edit(isFromSortButton: true));
        bar.SetFilterAction(() => Edit(isFromSortButton: false));
        bar.SetOrderAction(Flip);
        ShowSetting();
    }

    public TSetting Setting { get; private set; }

    /// <summary>Opens the popup with a copy of the setting.</summary>
    protected abstract UIView? OpenPopup(bool isFromSortButton);

    /// <summary>The player has flipped the order (true) or closed the popup (false).</summary>
    protected abstract void OnChanged(bool isFlip);

    protected void ShowSetting() => bar.SetState(Setting, nameOfKey(Setting));

    void Flip()
    {
        Setting.FlipOrder();
        Keep(isFlip: true);
    }

    void Edit(bool isFromSortButton)
    {
        // The tap has switched the filter's toggle, which is to say whether the list is refined.
        ShowSetting();
        var popup = OpenPopup(isFromSortButton);
        popup?.AddCloseBeforCallback = () =>
        {
            Setting = popup.Node.Get<ISortPopup<TSetting>>()!.GetSortParam();
            Keep(isFlip: false);
        };
    }

    void Keep(bool isFlip)
    {
        Setting.LocalSave(keyFormat);
        ShowSetting();
        OnChanged(isFlip);
    }
}

/// <summary>A popup in which the player edits a setting.</summary>
public interface ISortPopup<out TSetting>
{
    /// <summary>The edited setting, or the opener's own if the player has cancelled.</summary>
    TSetting GetSortParam();
}
