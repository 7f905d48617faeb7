using Nerith.UI;
using static Nerith.Photo.PhotoCacheData;

namespace Nerith.Photo;

/// <summary>Chooses what a drag moves, the camera or the selected heroine, and how.</summary>
public sealed class PhotoCameraMenu : PhotoBase, IUpdate
{
    /// <summary>How the menu looks; the numbers are those of its switch.</summary>
    public enum UIMode { Camera = SwitchMode.PatternA, Chara = SwitchMode.PatternB }

    [Authored] readonly OperateTarget initOperateTarget = OperateTarget.Camera;
    [Authored] readonly OperateMode initOperateMode = OperateMode.Translation;
    [Authored] readonly Button? cameraModeButton = null;
    [Authored] readonly Scenode? zoomButton = null;
    [Authored] readonly Toggle transition = null!, rotation = null!, scaling = null!;
    [Authored] readonly UISwitch uiSwitch = null!;

    /// <summary>Whether a heroine is selected, who can then be moved.</summary>
    bool isEnableCharaMode;

    public void ClickMode()
    {
        switch (Cache.Operate3DTarget)
        {
            case OperateTarget.Camera when !Data.IsSelectingChara:
                Dialog.ShowNotice(Word.ERROR_TITLE, "キャラクターが選択されていません。");
                break;
            case OperateTarget.Camera:
                Hub.SetOperateTarget(OperateTarget.Chara);
                break;
            case OperateTarget.Chara:
                Hub.SetOperateTarget(OperateTarget.Camera);
                break;
        }
    }

    public void ClickTranslation() => Choose(transition, OperateMode.Translation);

    public void ClickRotate() => Choose(rotation, OperateMode.Rotate);

    public void ClickScalingCameraButton() => Choose(scaling, OperateMode.Scaling);

    public void Update()
    {
        CheckCharaMode();
        ShowTarget();
    }

    protected override void OnStart()
    {
        Hub.SetOperateTarget(initOperateTarget);
        Hub.SetOperateMode(initOperateMode);
        cameraModeButton?.LooksDisabled = true;
    }

    void Choose(Toggle chosen, OperateMode mode)
    {
        if (chosen.IsOn)
            Hub.SetOperateMode(mode);
    }

    /// <summary>The switch stays tappable without a heroine, to say why it refuses.</summary>
    void CheckCharaMode()
    {
        if (isEnableCharaMode == Data.IsSelectingChara)
            return;
        isEnableCharaMode = !isEnableCharaMode;
        if (!isEnableCharaMode && Cache.Operate3DTarget == OperateTarget.Chara)
            Hub.SetOperateTarget(OperateTarget.Camera);
        cameraModeButton?.LooksDisabled = !isEnableCharaMode;
    }

    void ShowTarget()
    {
        if (Cache.Operate3DTarget == OperateTarget.None)
            return;
        var look = (SwitchMode)(Data.IsCharaMode ? UIMode.Chara : UIMode.Camera);
        if (uiSwitch.Mode != look)
            uiSwitch.SetMode(look);
        var isZoomOffered = Data.IsCameraMode && isEnableCharaMode;
        zoomButton?.ActiveSelf = isZoomOffered;
        // A way of moving that is no longer offered would leave every drag without effect.
        if (!isZoomOffered && scaling.IsOn)
            transition.IsOn = true;
    }
}
