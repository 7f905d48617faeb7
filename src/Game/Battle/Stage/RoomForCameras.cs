using Nerith.Timeline;

namespace Nerith.Battle;

/// <summary>
/// Fits shots into the room that stages keep free for cameras. Where a camera cannot step back, its lens is opened.
/// </summary>
static class RoomForCameras
{
    const float WidestLens = 80;

    /// <summary>Steps of the binary search for the lens. They are exact enough that a drifting shot doesn't jump.</summary>
    const int Halvings = 12;

    /// <summary>Does the same as <see cref="Framing.Fit"/>, but keeps the camera within its room.</summary>
    public static Framing FitInRoom(this Framing shot, IReadOnlyCollection<Vector3> points, Rect window)
    {
        var fitted = shot.Fit(points, window);
        if (CameraRoom.Holds(fitted.Position))
            return fitted;
        var tooNarrow = shot.FieldOfView;
        var wideEnough = WidestLens;
        for (var step = 0; step < Halvings; step++)
        {
            var lens = (tooNarrow + wideEnough) / 2;
            if (CameraRoom.Holds(shot.Through(lens).Fit(points, window).Position))
                wideEnough = lens;
            else
                tooNarrow = lens;
        }
        return shot.Through(wideEnough).Fit(points, window);
    }
}
