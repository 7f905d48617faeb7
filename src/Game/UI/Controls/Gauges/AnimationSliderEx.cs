using Nerith.Auralis;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>
/// A bar that runs to a new value at an even speed. For each level that is gained or lost, it fills or empties once.
/// When the value falls, the bar can leave a trail that follows later.
/// </summary>
public sealed class AnimationSliderEx : SliderEx, IUpdate
{
    /// <summary>The trail. It is anchored to the left end of the bar.</summary>
    [Authored] readonly Quadnode? retentionFill = null;

    Subject<Unit>? rankChange;
    bool isInit, isAnimation, isRetention, isPlusUpdate, isMax, pause;
    float oneLoopAnimationTime, startValue, endValue, retentionTime, endRetentionDiff;

    // The levels that the run passes, how often the bar starts again, and how often it still will. The last level ends
    // with a full bar, so it takes one start less.
    int startRepeatedCount, laps, repeatedCount;
    MSoundData? countUpSoundData, levelUpSoundData;
    iSound? countUpSound;

    /// <summary>The progress of the whole run, over all levels: from 0 to 1.</summary>
    public float Progress { get; private set; }

    float Sign => isPlusUpdate ? 1 : -1;

    float Trail
    {
        get => retentionFill?.AnchorMax.X ?? 0;
        set
        {
            retentionFill?.AnchorMax = retentionFill.AnchorMax with { X = value };
            retentionFill?.Node.ActiveSelf = value > 0;
        }
    }

    /// <summary>Prepares a run between two totals of experience.</summary>
    public Observable<Unit> SetUpdateValue(int from, int to, eExpType type, int rare, float time, bool isMax) =>
        SetUpdateValue(MasterData.GetExpRate(from, type, rare), MasterData.GetExpRate(to, type, rare), time, from < to,
            Math.Abs(MasterData.GetLevel(to, type, rare) - MasterData.GetLevel(from, type, rare)), isMax);

    /// <summary>
    /// Prepares a run. The result has a value for each level that is passed, and completes with the run unless that is
    /// skipped.
    /// </summary>
    /// <param name="time">Seconds that the run would take if the bar were filled each time.</param>
    /// <param name="count">The levels passed.</param>
    /// <param name="isMax">Whether it ends at the last level, with a full bar.</param>
    public Observable<Unit> SetUpdateValue(float start, float end, float time, bool isPlus, int count, bool isMax)
    {
        if (count == 0 && (isPlus ? start > end : start < end))
            Log.Warn(isPlus ? "開始値が終了値より高いため正常に動作しません" : "開始値が終了値より低いため正常に動作しません");
        startValue = start;
        endValue = end;
        isPlusUpdate = isPlus;
        startRepeatedCount = count;
        this.isMax = isMax;
        repeatedCount = laps = isMax ? Math.Max(count - 1, 0) : count;
        oneLoopAnimationTime = time / (laps + 1);
        isInit = true;
        isAnimation = false;
        isRetention = false;
        Trail = start;
        var isFull = isMax && count == 0;
        Value = isFull ? 1 : start;
        Progress = isFull ? 1 : 0;
        return rankChange = new Subject<Unit>();
    }

    /// <summary>Sets the sounds of the run and of each level. Without this call the bar is silent.</summary>
    public void SetSE(int countUpSoundDataId = (int)eSoundIDs.se_0316_sys_countup,
        int levelUpSoundDataId = (int)eSoundIDs.se_0330_sys_levelup01)
    {
        countUpSoundData = MasterData.GetMSound(countUpSoundDataId);
        levelUpSoundData = MasterData.GetMSound(levelUpSoundDataId);
    }

    public void StartAnimation()
    {
        if (!isInit)
        {
            Log.Warn("SetUpdateValueを実行していないため、処理を中止します");
            return;
        }
        if (!isRetention)
            Trail = 0;
        isInit = false;
        isAnimation = true;
        countUpSound?.Stop();
        if (isMax && startRepeatedCount == 0)
            Skip();
        else
            countUpSound = Play(countUpSoundData);
    }

    /// <summary>Starts a run to a lower value. The trail stays until the bar has arrived, and then follows.</summary>
    /// <param name="time">Seconds that the trail takes.</param>
    public void StartRetentionAnimation(float time)
    {
        if (isPlusUpdate)
            Log.Warn("ゲージが加算時にはRetentionの使用が想定されていません、通常再生します");
        else if (repeatedCount > 0)
            Log.Warn("ゲージがリピートする場合にはRetenntionの使用が想定されていません、通常再生します");
        else
        {
            isRetention = true;
            retentionTime = time;
            endRetentionDiff = Value - endValue;
        }
        StartAnimation();
    }

    /// <summary>Shows the end value at once.</summary>
    /// <returns>Whether anything was still moving.</returns>
    public bool Skip()
    {
        var wasMoving = isAnimation || isRetention;
        Value = endValue;
        Trail = Value;
        EndAnimation();
        return wasMoving;
    }

    public void EndAnimation()
    {
        countUpSound?.Stop();
        isAnimation = false;
        countUpSound = null;
        rankChange = null;
        repeatedCount = 0;
        Progress = 1;
    }

    public void Pause(bool enable) => pause = enable;

    /// <summary>How far the run has come; 1 is a whole bar.</summary>
    public float AnimatedValue() => (Value - startValue) * Sign + laps - repeatedCount;

    /// <summary>The length of the whole run; 1 is a whole bar.</summary>
    public float AllAnimateValue() => (endValue - startValue) * Sign + laps;

    public void Update()
    {
        if (pause || Time.Delta <= 0)
            return;
        if (isAnimation)
            Run();
        else if (isRetention)
            FollowWithTrail();
    }

    protected override void OnDestroy() => EndAnimation();

    static iSound? Play(MSoundData? sound) => sound is null ? null : SoundManager.Instance.SePlayer.Play(sound);

    void Run()
    {
        var step = Time.Delta / oneLoopAnimationTime;
        // Over many levels, one frame lasts longer than a whole lap.
        for (; step >= 1 && repeatedCount >= 1; step--)
        {
            repeatedCount--;
            rankChange?.OnNext(Unit.Default);
        }
        if (!isAnimation)
            return;
        Value += Sign * step;
        var isAtEdge = isPlusUpdate ? Value >= 1 : Value <= 0;
        if (repeatedCount < 1 && (isAtEdge || (Value - endValue) * Sign >= 0))
        {
            Arrive(reachesLastLevel: isPlusUpdate && isMax && isAtEdge);
            return;
        }
        if (isAtEdge)
        {
            repeatedCount--;
            Value = isPlusUpdate ? 0 : 1;
            Play(isPlusUpdate ? levelUpSoundData : null);
        }
        var whole = AllAnimateValue();
        Progress = whole > 0 ? Math.Clamp(AnimatedValue() / whole, 0, 1) : 1;
        if (isAtEdge)
            rankChange?.OnNext(Unit.Default);
    }

    void Arrive(bool reachesLastLevel)
    {
        // Remembered now and called last, because a listener may prepare the next run.
        var listeners = rankChange;
        Value = endValue;
        EndAnimation();
        if (reachesLastLevel)
            listeners?.OnNext(Unit.Default);
        listeners?.OnCompleted();
    }

    void FollowWithTrail()
    {
        var edge = endRetentionDiff > 0 ? Trail - endRetentionDiff * Time.Delta / retentionTime : Value;
        isRetention = edge > Value;
        Trail = MathF.Max(edge, Value);
    }
}
