namespace Nerith.Util;

/// <summary>Converts frames of scripts, of which there are 60 per second at any frame rate, to seconds.</summary>
public static class TimeUtility
{
    const float FramesPerSecond = 60;

    public static float ConvertFrameToSec(int frames) => frames / FramesPerSecond;

    public static float ConvertFrameToSec(double frames) => (float)frames / FramesPerSecond;
}
