/*
 * Adds up frame time while unpaused and formats second counts as text. Update and SetElapsedTime
 * both change the total and then call OnChangeDelta, through which subclasses react to it.
 * Subclasses start the count with SetPause(false), since the pause flag begins as true. The static
 * formatters use none of this state: Begin deals with the sign, then Take splits off one unit
 * after another.
 */
using System.Text;

namespace Nerith.General;

/// <summary>Counts game seconds on an object. A new timer stands still until it is played.</summary>
public abstract class TimerBase : Component, IUpdate
{
    float elapsed_time;
    bool pause = true;

    public void Update()
    {
        if (pause)
            return;
        // Added before the hook runs, so GetElapsedTime inside OnChangeDelta already includes this
        // frame.
        elapsed_time += Time.Delta;
        OnChangeDelta();
    }

    public void Reset() => elapsed_time = 0;

    /// <summary>
    /// Sets only the flag: OnPause is not called and Enabled stays as it is, unlike with
    /// SetPause(true).
    /// </summary>
    public void Pause() => pause = true;

    protected virtual void OnChangeDelta() { }
    protected virtual void OnPause() { }
    protected virtual void OnPlay() { }

    protected float GetElapsedTime() => elapsed_time;

    protected void SetElapsedTime(float seconds)
    {
        elapsed_time = seconds;
        OnChangeDelta();
    }

    protected void SetPause(bool flag)
    {
        Enabled = !flag;
        if (flag)
            OnPause();
        else
            OnPlay();
        pause = flag;
    }

    /// <summary>"01:02:05"; hours are not capped.</summary>
    public static string SecToString(float seconds, StringBuilder? builder = null)
    {
        var text = Begin(ref seconds, builder);
        var hours = Take(ref seconds, GameDefine.SECOND_OF_HOUR);
        var minutes = Take(ref seconds, GameDefine.SECOND_OF_MINUTES);
        return text.Append($"{hours:00}:{minutes:00}:{(int)seconds:00}").ToString();
    }

    /// <summary>"1週1日 03:20": weeks and days only where there are any. Only tests call it.</summary>
    public static string MinToString(float seconds, StringBuilder? builder = null)
    {
        var text = Begin(ref seconds, builder);
        var weeks = Take(ref seconds, 7 * GameDefine.SECOND_OF_DAY);
        var days = Take(ref seconds, GameDefine.SECOND_OF_DAY);
        var hours = Take(ref seconds, GameDefine.SECOND_OF_HOUR);
        var minutes = Take(ref seconds, GameDefine.SECOND_OF_MINUTES);
        if (weeks > 0)
            text.Append($"{weeks}週");
        if (days > 0)
            text.Append($"{days}日");
        if (weeks + days > 0)
            text.Append(' ');
        return text.Append($"{hours:00}:{minutes:00}").ToString();
    }

    /// <summary>
    /// Clears a passed builder, so its earlier text is lost. A negative value becomes positive
    /// behind a minus sign: -65 ends as "-00:01:05" in SecToString.
    /// </summary>
    static StringBuilder Begin(ref float seconds, StringBuilder? builder)
    {
        builder = builder?.Clear() ?? new StringBuilder(17);
        if (seconds >= 0)
            return builder;
        seconds = -seconds;
        return builder.Append('-');
    }

    /// <summary>
    /// Leaves the remainder in seconds, so callers must go from the largest unit to the smallest:
    /// 703200 gives 1 week, 1 day, 3 hours and 20 minutes.
    /// </summary>
    static int Take(ref float seconds, int unit)
    {
        var count = (int)(seconds / unit);
        seconds %= unit;
        return count;
    }
}
