/*
 * Clicks on the entries go to the hub, which opens the windows; the rest decides which entry
 * buttons are seen. That depends on the toggle, on each entry's Property and on whether a heroine
 * is selected. ClickBase applies the toggle to the entries that are not disabled and then calls
 * OnSelecting, which the hub's selection and character events also run.
 */
namespace Nerith.Photo;

/// <summary>The menu at the right: what belongs to the selected heroine, and what belongs to the scene.</summary>
public sealed class PhotoRightMenu : PhotoBase
{
    public enum Menu { Facial, Pose, Stage, Frame, Effect, Weather, Dress, Setting }

    [Flags]
    public enum Property { None = 0, Disable = 1, SelectingCharacter = 2 }

    [Authored] readonly List<MenuData> menuDatas = [];
    [Authored] readonly Toggle toggle = null!;

    /// <summary>Shown while the menu is closed.</summary>
    [Authored] readonly Scenode? shortcuts = null;

    public void ClickFaceMotionMenu() => Hub.DisplayFaceMotionSelect(true);

    public void ClickBodyMotionMenu() => Hub.DisplayBodyMotionSelect(true);

    public void ClickStageMenu() => Hub.DisplayStageSelect(true);

    public void ClickFrameMenu() => Hub.DisplayFrameSelect(true);

    public void ClickCostumeMenu() => Hub.DisplayCostumeSelect(true);

    public void ClickEffectMenu() => Hub.DisplayEffectSelect(true);

    public void ClickWeatherMenu() => Hub.DisplayWeatherSelect(true);

    public void ClickConfigMenu() => Hub.DisplayConfig(true);

    /// <summary>The menu was opened or closed.</summary>
    public void ClickBase()
    {
        foreach (var entry in menuDatas.Where(static entry => !entry.Property.HasFlag(Property.Disable)))
            entry.Button.ActiveSelf = toggle.IsOn;
        shortcuts?.ActiveSelf = !toggle.IsOn;
        // Has to follow the loop, which has just shown the heroine's entries even if nobody is
        // selected.
        OnSelecting();
    }

    protected override void OnStart()
    {
        foreach (var entry in menuDatas.Where(static entry => entry.Property.HasFlag(Property.Disable)))
            entry.Button.ActiveSelf = false;
        Hub.OnChangeSelectCharaButtonOrder += OnSelecting;
        Hub.OnChangeCharacterID += OnSelecting;
        OnSelecting();
    }

    protected override void OnDestroy()
    {
        // A destroyed hub has already emptied its events in its own OnDestroy, so nothing is left
        // to detach.
        if (Hub.IsGone())
            return;
        Hub.OnChangeSelectCharaButtonOrder -= OnSelecting;
        Hub.OnChangeCharacterID -= OnSelecting;
    }

    void OnSelecting()
    {
        // Equality, not HasFlag: an entry with both flags has the value 3, fails this test and is
        // skipped by ClickBase as well, so it stays hidden as OnStart left it.
        foreach (var entry in menuDatas.Where(static entry => entry.Property == Property.SelectingCharacter))
            entry.Button.ActiveSelf = toggle.IsOn && Data.IsSelectingChara;
    }

    [AuthoredRecord]
    public sealed class MenuData
    {
        [Authored] public Menu Menu { get; set; }
        [Authored] public Property Property { get; set; }
        [Authored] public Scenode Button { get; set; } = null!;
    }
}

/// <summary>The menu at the lower left: the time of day, and the saved layouts.</summary>
public sealed class PhotoLeftBottomMenu : PhotoBase
{
    public void ClickWeatherMenu() => Hub.DisplayWeatherSelect(true);

    public void ClickSaveLoadMenu() => Hub.DisplaySaveLoad(true);
}
