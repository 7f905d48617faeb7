using Nerith.Timeline;

namespace Nerith.Battle;

/// <summary>Where a camera would step out of the room that stages leave it, it stays, and its lens opens instead.</summary>
static class RoomForCameras
{
    const float WidestLens = 80;

    /// <summary>So many halvings find the lens to a fiftieth of a degree, so that a drifting shot doesn't jump.</summary>
    const int Halvings = 12;

    /// <summary>As <see cref="Framing.Fit"/>, but from within the room.</summary>
    public static Framing FitInRoom(this Framing shot, IReadOnlyCollection<Vector3> points, Rect window)
    {
        var fitted = shot.Fit(points, window);
        if (CameraRoom.Holds(fitted.Position))
            return fitted;
        var (tooNarrow, wideEnough) = (shot.FieldOfView, WidestLens);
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
