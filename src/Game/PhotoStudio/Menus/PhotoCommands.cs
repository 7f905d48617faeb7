/*
 * Each button handler passes one request to the hub, which opens the matching window or, for the
 * shutter, sets a flag in the cache that PhotoScreenShot polls in its own Update. Nothing is
 * returned or remembered here. PhotoFocusCharaCommand alone also works per frame, showing or
 * hiding its three buttons from the state of the cache.
 */
namespace Nerith.Photo;

/// <summary>Buttons that open what belongs to the whole picture.</summary>
public sealed class PhotoSystemCommand : PhotoBase
{
    public void ClickFrameButton() => Hub.DisplayFrameSelect(true);

    public void ClickSaveLoad() => Hub.DisplaySaveLoad(true);

    public void ClickConfig() => Hub.DisplayConfig(true);
}

/// <summary>Buttons that open what surrounds the cast.</summary>
public sealed class PhotoStageCommand : PhotoBase
{
    public void SelectStageButton() => Hub.DisplayStageSelect(true);

    public void SelectWeatherButton() => Hub.DisplayWeatherSelect(true);
}

/// <summary>Buttons for the selected heroine; there are none without one.</summary>
public sealed class PhotoFocusCharaCommand : PhotoBase, IUpdate
{
    [Authored] readonly Scenode costumeButton = null!, faceMotionButton = null!, bodyMotionButton = null!;

    /// <summary>
    /// Slot 0 counts as a selection, since -1 stands for nobody. The open costume window hides the
    /// buttons too; the face and pose windows do not.
    /// </summary>
    public bool IsActiveFocusCharaCommand() =>
        Cache.SelectCharaButtonOrder >= 0 && !Cache.IsDisplayed(PhotoCacheData.SelectMode.Costume);

    public void ClickCostumeCommand() => Hub.DisplayCostumeSelect(true);

    public void ClickFaceMotionCommand() => Hub.DisplayFaceMotionSelect(true);

    public void ClickBodyMotionCommand() => Hub.DisplayBodyMotionSelect(true);

    public void Update() =>
        costumeButton.ActiveSelf = faceMotionButton.ActiveSelf = bodyMotionButton.ActiveSelf = IsActiveFocusCharaCommand();
}

/// <summary>The shutter.</summary>
public sealed class PhotoScreenShotCommand : PhotoBase
{
    public void ScreenShot() => Hub.SetScreenShot(true);
}
