namespace Nerith.UI;

/// <summary>
/// Connects the sort bar above a list with the list's setting. A tap on the bar reverses the order or opens the popup.
/// Each change is stored, so that the list has the same order after a restart.
/// </summary>
public abstract class SavedSort<TSetting> where TSetting : SortSetting
{
    readonly SortToggleManager bar;
    readonly string keyFormat;
    readonly Func<TSetting, string> nameOfKey;

    /// <param name="keyFormat">The format of the keys under which the setting is stored, such as
    /// "CharaListSettings{0}".</param>
    /// <param name="preset">The values for all that is not stored.</param>
    /// <param name="nameOfKey">Gives the name of a setting's sort key for the bar.</param>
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

    /// <summary>Opens the popup, which edits a copy of the setting.</summary>
    protected abstract UIView? OpenPopup(bool isFromSortButton);

    /// <param name="isFlip">True if the player has reversed the order, false after the popup has closed.</param>
    protected abstract void OnChanged(bool isFlip);

    protected void ShowSetting() => bar.SetState(Setting, nameOfKey(Setting));

    void Flip()
    {
        Setting.FlipOrder();
        Keep(isFlip: true);
    }

    void Edit(bool isFromSortButton)
    {
        // The tap has switched the filter's toggle, but that must keep showing whether a filter is set.
        ShowSetting();
        var popup = OpenPopup(isFromSortButton);
        popup?.BeforeClose += () =>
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
