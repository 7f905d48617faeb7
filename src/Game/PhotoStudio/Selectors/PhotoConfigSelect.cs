using Nerith.UI;

namespace Nerith.Photo;

/// <summary>Two sliders for the present camera: its field of view, and how far it leans to the side.</summary>
public sealed class PhotoConfigSelect : PhotoBase
{
    [Authored] readonly Slider fovSlider = null!, angleSlider = null!;
    [Authored] readonly TextEx fovText = null!, angleText = null!;
    [Authored] readonly float min_fov = 20, max_fov = 100, min_angle = -60, max_angle = 60;

    /// <summary>The camera's field of view and tilt when the window opened.</summary>
    float fov = 60, angle;

    public void OnChangeZoom(float share) => SetZoom(float.Lerp(min_fov, max_fov, share));

    public void OnChangeAngle(float share) => SetAngle(float.Lerp(min_angle, max_angle, share));

    public void ClickOK() => Hub.DisplayConfig(false);

    public void ClickCancel()
    {
        SetZoom(fov);
        SetAngle(angle);
        Hub.DisplayConfig(false);
    }

    protected override void OnStart()
    {
        if (Cache.CurrentCamera is not { } camera)
        {
            Hub.DisplayConfig(false);
            return;
        }
        fov = camera.FieldOfView;
        angle = MathF.IEEERemainder(camera.Transform.WorldAngles.Z, 360);
        fovSlider.Value = (fov - min_fov) / (max_fov - min_fov);
        angleSlider.Value = (angle - min_angle) / (max_angle - min_angle);
        // A lens beyond the slider's ends stays until the slider is moved.
        SetZoom(fov);
        SetAngle(angle);
    }

    void SetZoom(float degrees)
    {
        Hub.SetCameraFOV(degrees);
        fovText.Value = $"{degrees:0}°";
    }

    void SetAngle(float degrees)
    {
        Hub.SetCrooked(degrees);
        angleText.Value = $"{degrees:+0;-0;0}°";
    }
}
