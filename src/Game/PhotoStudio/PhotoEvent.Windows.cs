using Nerith.UI;
using static Nerith.Photo.PhotoCacheData;

namespace Nerith.Photo;

// The windows, one at a time. The back key closes the open one and keeps what was chosen in it.
public sealed partial class PhotoEvent
{
    /// <summary>How much is seen of the studio's own controls while a window is open.</summary>
    const float GuardedAlpha = 0.35f;

    const string Windows = "Prefabs/SubView/Photo/UI_SubWin_";

    /// <summary>Lies over the studio's own controls while a window is open.</summary>
    [Authored] readonly Scenode inputGuard = null!;

    [Authored] readonly CanvasGroup tools = null!;
    [Authored] readonly Scenode popup = null!;

    /// <summary>Keys begin here.</summary>
    [Authored] readonly Control shutter = null!;

    Scenode? popupScenode;
    BackButtonManager.Handle? handle;

    public void DisplayCostumeSelect(bool isShown) => Display(SelectMode.Costume, "SelectDress", isShown);

    public void DisplayFaceMotionSelect(bool isShown) => Display(SelectMode.FaceMotion, "SelectFacial", isShown);

    public void DisplayBodyMotionSelect(bool isShown) => Display(SelectMode.BodyMotion, "SelectPose", isShown);

    public void DisplayFrameSelect(bool isShown) => Display(SelectMode.Frame, "SelectFrame", isShown);

    public void DisplaySaveLoad(bool isShown) => Display(SelectMode.SaveLoad, "SaveLoad", isShown);

    public void DisplayConfig(bool isShown) => Display(SelectMode.Config, "Setting", isShown);

    public void DisplayStageSelect(bool isShown) => Display(SelectMode.Stage, "SelectBG", isShown);

    public void DisplayWeatherSelect(bool isShown) => Display(SelectMode.Weather, "SelectWeather", isShown);

    public void DisplayEffectSelect(bool isShown) => Display(SelectMode.Effect, "SelectEffect", isShown);

    protected override void OnStart() => FrontWindow.Show(tools.Node, isShown: true, shutter);

    void Display(SelectMode window, string template, bool isShown)
    {
        SetActivePopupPrefab(isShown, Windows + template, () => Display(window, template, isShown: false));
        Cache.SetDisplayed(window, isShown);
    }

    /// <summary>Opens a window in place of the one that is open, or closes that.</summary>
    void SetActivePopupPrefab(bool isShown, string path, Action back)
    {
        inputGuard.ActiveSelf = isShown;
        tools.Alpha = isShown ? GuardedAlpha : 1;
        popupScenode?.Destroy();
        popupScenode = null;
        handle?.Dispose();
        handle = null;
        if (!isShown)
            return;
        popupScenode = ResourceLoader.Load<Scenode>(path)!.Instantiate(popup);
        PhotoBase.Connect(popupScenode, photoData, this);
        FrontWindow.Show(popupScenode, isShown: true);
        handle = BackButtonManager.RegisterOnClick(back);
    }
}
