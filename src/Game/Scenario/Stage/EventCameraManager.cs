using Nerith.ADV;
using Nerith.UI;

namespace Nerith.EventMacro;

/// <summary>
/// The camera of the scenario scene, and the game's own interface camera, which rests while a story has the screen.
/// </summary>
public sealed class EventCameraManager : Component
{
    [Authored] readonly Camera? stageCamera = null;
    Camera? systemUiCamera;

    public static EventCameraManager? Reference => ADVShare.Reference?.EventCameraManager;

    /// <summary>What shows where there is neither a stage nor a background.</summary>
    public Color BackgroundColor
    {
        get => stageCamera.Alive()?.Background ?? Color.Black;
        set => stageCamera.Alive()?.Background = value;
    }

    /// <summary>What scripts have asked for. The engine's picture has one range of brightness, whatever this says.</summary>
    public bool IsHDR { get; private set; } = true;

    public void HDRActive(bool enable) => IsHDR = enable;

    public void ActiveSystemUICamera(bool enable) => systemUiCamera.Alive()?.Enabled = enable;

    public void SystemUICameraShow() => ActiveSystemUICamera(true);

    /// <summary>It stays on for a dialog or a loading screen.</summary>
    public void SystemUICameraHide()
    {
        if (Dialog.Instance.DialogCount < 1 && !Loading.IsShown)
            ActiveSystemUICamera(false);
    }

    protected override void OnCreate() => systemUiCamera = UIManager.IsInstance ? UIManager.Instance.UICamera : null;

    protected override void OnDestroy() => SystemUICameraShow();
}
