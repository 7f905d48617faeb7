/*
 * Shows the lessons' frames, charge and timers from one TrainingData. SetUp has to come first: it
 * keeps the data, gives each TrainingFrame the record at its own index and, on request, lets the
 * movies follow. ShowTimes then recalculates what moves with the clock from that same data,
 * without another answer from the server. A tap leaves through OnClickFrame as a position in
 * Frames, so the order of that list must match the order of the records.
 */
using Nerith.Training;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>The frames and the charge of the lessons, over the movie.</summary>
public sealed class TrainingView : UIView
{
    [Authored] readonly Text chargedTime = null!;
    [Authored] readonly Slider chargeGauge = null!;
    [Authored] readonly TrainingVideoManager trainingVideoManager = null!;
    [Authored] readonly Scenode chargeReminderObject = null!, accelerationObject = null!;

    /// <summary>
    /// Null until SetUp has run. ShowTimes reads it unchecked, so it may be called only once
    /// IsSetUp is true.
    /// </summary>
    TrainingData? data;

    [Authored] public List<TrainingFrame> Frames { get; } = [];

    [Authored] public Button ChargeButton { get; } = null!;

    /// <summary>Whether the lessons have been shown for the first time.</summary>
    public bool IsSetUp => data is not null;

    /// <summary>Called with the index of a frame that was tapped.</summary>
    public Action<int>? OnClickFrame { get; set; }

    public void SetUp(TrainingData lessons, bool showsMovies)
    {
        data = lessons;
        foreach (var (index, frame) in Frames.Index())
            frame.SetUp(data, index);
        ShowTimes();
        if (showsMovies)
            trainingVideoManager.Play(data);
    }

    /// <summary>Updates everything that changes with the time.</summary>
    public void ShowTimes()
    {
        var remaining = Lessons.RemainingChargedTime(data!);
        chargedTime.Value = Lessons.RemainTimeFormat(remaining);
        // The maximum depends on whether the growth boost is running at this moment, so the gauge
        // is capped at full in case the remaining charge exceeds it. The cast keeps the division
        // of two whole numbers from dropping the fraction.
        chargeGauge.Value = Math.Min((float)remaining / Lessons.MaxChargeTime, 1);
        chargeReminderObject.ActiveSelf = remaining == 0;
        accelerationObject.ActiveSelf = Lessons.ValidAccelerationPass;
        Frames.ForEach(static frame => frame.ShowTime());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Subscribed once per frame, while OnClickFrame is looked up at each tap; the handler can
        // therefore be set or replaced later, and a tap without one does nothing.
        foreach (var (index, frame) in Frames.Index())
            frame.Button.Clicked.Subscribe(_ => OnClickFrame?.Invoke(index)).AddTo(this);
    }
}

/// <summary>A frame of the lessons: taken, free, for sale or locked.</summary>
public sealed class TrainingFrame : Component
{
    const SwitchMode Occupied = SwitchMode.PatternA, Empty = SwitchMode.PatternB, Releasable = SwitchMode.PatternC,
        Locked = SwitchMode.PatternD;

    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly ItemIcon itemIcon = null!, fragmentIcon = null!;
    [Authored] readonly Text stateText = null!, characterName = null!, timerText = null!;
    [Authored] readonly Slider progress = null!;

    TrainingData data = null!;
    /// <summary>
    /// Null when the index lies outside the available frames, which differs from an available frame
    /// that nobody occupies.
    /// </summary>
    TrainingFrameData? frameData;

    [Authored] public Button Button { get; } = null!;

    public void SetUp(TrainingData lessons, int index)
    {
        data = lessons;
        frameData = index < data.AvarableFrame ? data.TrainingFrameDatas[index] : null;
        // With three available frames, indexes 0 to 2 are occupied or empty, index 3 is the one
        // for sale, and 4 onwards are locked.
        var (mode, state) = frameData switch
        {
            { IsOccupied: true } => (Occupied, Word.TRAINING_FRAME_DOING),
            not null => (Empty, Word.TRAINING_FRAME_EMPTY),
            null => (index == data.AvarableFrame ? Releasable : Locked, Word.TRAINING_FRAME_NOT_RELEASABLY)
        };
        uiSwitch.SetMode(mode);
        stateText.Value = state;
        if (mode == Occupied)
        {
            var id = frameData!.CharacterID;
            itemIcon.SetItem(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id));
            fragmentIcon.SetItem(ItemIconType.CharacterFragment, id);
            fragmentIcon.SetRangeQuantity(LessonRules.LeastPieces, LessonRules.MostPieces, true);
            characterName.Value = MasterData.GetMCharacter(id)?.Name ?? "";
        }
        ShowTime();
    }

    /// <summary>
    /// The time played stops growing when the charge runs out, so the timer then stands still. It
    /// can also pass the span before the reward is collected: with a span of 100 and 130 played,
    /// the timer stays at 0 and the bar at full.
    /// </summary>
    public void ShowTime()
    {
        if (frameData is not { IsOccupied: true })
            return;
        var span = Lessons.RewardSpan;
        var played = Lessons.PlayingTime(data, frameData);
        timerText.Value = Lessons.RemainTimeFormat(Math.Max(span - played, 0));
        progress.Value = Math.Min((float)played / span, 1);
    }
}
