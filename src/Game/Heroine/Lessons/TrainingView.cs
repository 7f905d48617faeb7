using Nerith.Training;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>The frames and the charge over the movie of those who train.</summary>
public sealed class TrainingView : UIView
{
    [Authored] readonly Text chargedTime = null!;
    [Authored] readonly Slider chargeGauge = null!;
    [Authored] readonly TrainingVideoManager trainingVideoManager = null!;
    [Authored] readonly Scenode chargeReminderObject = null!, accelerationObject = null!;
    [Authored] readonly Scenode hiddenObjects = null!, restoreArea = null!;

    TrainingData? data;
    BackButtonManager.Handle? restoreHandle;

    [Authored] public List<TrainingFrame> Frames { get; } = [];

    [Authored] public Button ChargeButton { get; } = null!;

    /// <summary>The lessons have come.</summary>
    public bool IsSetUp => data is not null;

    /// <summary>Takes the frame's place, from 0 on.</summary>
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

    /// <summary>What changes from second to second.</summary>
    public void ShowTimes()
    {
        var remaining = Lessons.RemainingChargedTime(data!);
        chargedTime.Value = Lessons.RemainTimeFormat(remaining);
        chargeGauge.Value = Math.Min((float)remaining / Lessons.MaxChargeTime, 1);
        chargeReminderObject.ActiveSelf = remaining == 0;
        accelerationObject.ActiveSelf = Lessons.ValidAccelerationPass;
        Frames.ForEach(static frame => frame.ShowTime());
    }

    /// <summary>Leaves the movie alone in the picture, until the next touch or the back key.</summary>
    public void ShowUI(bool isShown)
    {
        hiddenObjects.ActiveSelf = isShown;
        restoreArea.ActiveSelf = !isShown;
        restoreHandle?.Dispose();
        restoreHandle = isShown ? null : BackButtonManager.RegisterBackAction(() => ShowUI(true)).AddTo(this);
        Header.Instance.ChangeHeaderMode(isShown ? HeaderMode : HeaderMode.Hide);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (index, frame) in Frames.Index())
            frame.Button.Clicked.Subscribe(_ => OnClickFrame?.Invoke(index)).AddTo(this);
    }
}

/// <summary>A place in the lessons: taken, free, for sale or locked.</summary>
public sealed class TrainingFrame : Component
{
    const SwitchMode Occupied = SwitchMode.PatternA, Empty = SwitchMode.PatternB, Releasable = SwitchMode.PatternC,
        Locked = SwitchMode.PatternD;

    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly ItemIcon itemIcon = null!, fragmentIcon = null!;
    [Authored] readonly Text stateText = null!, characterName = null!, timerText = null!;
    [Authored] readonly Slider progress = null!;

    TrainingData data = null!;
    TrainingFrameData? frameData;

    [Authored] public Button Button { get; } = null!;

    public void SetUp(TrainingData lessons, int index)
    {
        data = lessons;
        frameData = index < data.AvarableFrame ? data.TrainingFrameDatas[index] : null;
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
            fragmentIcon.SetItemType(ItemIconType.CharacterFragment);
            fragmentIcon.SetItem(id);
            fragmentIcon.SetRangeQuantity(LessonRules.LeastPieces, LessonRules.MostPieces, true);
            characterName.Value = MasterData.GetMCharacter(id)?.Name ?? "";
        }
        ShowTime();
    }

    public void ShowTime()
    {
        if (frameData is not { IsOccupied: true })
            return;
        var (span, played) = (Lessons.RewardSpan, Lessons.PlayingTime(data, frameData));
        timerText.Value = Lessons.RemainTimeFormat(Math.Max(span - played, 0));
        progress.Value = Math.Min((float)played / span, 1);
    }
}
