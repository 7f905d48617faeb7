namespace Nerith.Util;

/// <summary>Scripts count sixty frames to the second, whatever the rate at which the game runs.</summary>
public static class TimeUtility
{
    const float FramesPerSecond = 60;

    public static float ConvertFrameToSec(int frames) => frames / FramesPerSecond;

    public static float ConvertFrameToSec(double frames) => (float)frames / FramesPerSecond;
}
