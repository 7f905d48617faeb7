using Nerith.ADV;
using Nerith.UI;

namespace Nerith.EventMacro;

/// <summary>
/// Controls the background of the scenario's camera, and switches off the camera of the game's interface while a story
/// does not need it.
/// </summary>
public sealed class EventCameraManager : Component
{
    [Authored] readonly Camera? stageCamera = null;
    Camera? systemUiCamera;

    public static EventCameraManager? Reference => ADVShare.Reference?.EventCameraManager;

    /// <summary>The colour that is visible where there is neither a stage nor a background.</summary>
    public Color BackgroundColor
    {
        get => stageCamera.Alive()?.Background ?? Color.Black;
        set => stageCamera.Alive()?.Background = value;
    }

    /// <summary>The value that scripts have set. It has no effect on the picture.</summary>
    public bool IsHDR { get; private set; } = true;

    public void HDRActive(bool enable) => IsHDR = enable;

    public void ActiveSystemUICamera(bool enable) => systemUiCamera.Alive()?.Enabled = enable;

    public void SystemUICameraShow() => ActiveSystemUICamera(true);

    /// <summary>Switches the interface camera off, unless a dialog or a loading screen is open.</summary>
    public void SystemUICameraHide()
    {
        if (Dialog.Instance.DialogCount < 1 && !Loading.IsShown)
            ActiveSystemUICamera(false);
    }

    protected override void OnCreate() => systemUiCamera = UIManager.IsInstance ? UIManager.Instance.UICamera : null;

    protected override void OnDestroy() => SystemUICameraShow();
}
