using Nerith.Home;
using Nerith.Training;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>Lets the player choose who sits in a frame of the lessons. No heroine trains in two frames at once.</summary>
public sealed class TrainingCharaSelectPresenter : UIPresenter<TrainingCharaSelectPresenter.Context>
{
    /// <param name="Index">The frame, from 0 on.</param>
    /// <param name="Decided">Called with the new character of the frame, if that has changed; 0 empties it.</param>
    public sealed record Context(TrainingData Data, int Index, Action<int> Decided);

    const string baseKey = "TrainingCharaSelectSettings{0}";
    const string InLesson = "<size=15>レッスン中</size>", Present = "選択中";

    [Authored] readonly ListManager listManager = null!;
    [Authored] readonly MemberSlotView chosen = null!;
    [Authored] readonly Text frameName = null!, frameCharaName = null!, frameRemainTime = null!;
    [Authored] readonly Button okButton = null!;

    Context context = null!;
    int selectedId;

    TrainingFrameData Frame => context.Data.TrainingFrameDatas[context.Index];

    protected override void OnAwake(Context data)
    {
        context = data;
        selectedId = Frame.CharacterID;
        frameName.Value = $"レッスン枠{data.Index + 1}";
        frameCharaName.Value = Frame.IsOccupied ? HeroineUtility.GetPersonalName(HeroineOf(Frame.CharacterID)) : "-";
        ShowTimes();
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Subscribe(_ => ShowTimes()).AddTo(this);
        listManager.OnClickElement = SetSelected;
        listManager.OnLongClickElement = static cell =>
            MainCanvas.AddCharacterDetailView(new((CharacterData)cell.Data!, IsShowButton: false));
        listManager.Drawn = SetAllFilter;
        listManager.Open(ListManager.DisplayType.Character, baseKey);
        if (Tutorial.TutorialFlag.Instance.IsFlag(Tutorial.TutorialFlag.CustomFlag.NonForced_LessonCharaSet))
            Run(ShowTutorial());
    }

    void ApplyChange() => Decide(selectedId);

    void CancelTraining() => Decide(0);

    static int HeroineOf(int characterId) => MasterData.GetMCharacter(characterId)?.HeroineId ?? 0;

    void Decide(int characterId)
    {
        if (characterId == Frame.CharacterID)
            baseView.Close();
        else if (!Frame.IsOccupied)
            Change();
        else
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
                "現在設定されているキャラクターを変更した場合、\n経過時間はリセットされます。\n変更してよろしいですか？", costs: true)
                .Where(static isYes => isYes).Subscribe(_ => Change()).AddTo(this);

        void Change() => baseView.CloseThen(() => context.Decided(characterId));
    }

    void SetSelected(ListElementInfo cell)
    {
        var id = ((CharacterData)cell.Data!).Character_ID;
        if (FrameOf(id) is { } other && other != Frame)
            UIManager.CreateToast(other.CharacterID == id
                ? "選択したキャラクターは既に配置されています。"
                : "レッスン中に同一のヒロインがいる為、選択できません。");
        else
        {
            selectedId = id;
            listManager.UpdateList();
        }
    }

    /// <summary>The frame in which a character trains; otherwise the frame of another character of the same heroine.</summary>
    TrainingFrameData? FrameOf(int characterId)
    {
        var frames = context.Data.OccupiedFrames().ToList();
        return frames.Find(frame => frame.CharacterID == characterId)
            ?? frames.Find(frame => frame != Frame && HeroineOf(frame.CharacterID) == HeroineOf(characterId));
    }

    void SetAllFilter()
    {
        chosen.Show(listManager.BaseList.FirstOrDefault(unit => ((CharacterData)unit).Character_ID == selectedId));
        ShowTimes();
    }

    /// <summary>Writes on the cells of characters in training how long they still need.</summary>
    void ShowTimes()
    {
        frameRemainTime.Value = Frame.IsOccupied ? TimeOf(Frame) : "-";
        foreach (var cell in listManager.ElementList.Where(static cell => cell.Node.ActiveSelf))
        {
            var id = ((CharacterData)cell.Data!).Character_ID;
            if (id == selectedId || FrameOf(id) is not { } frame)
                cell.SetSelectedGlow(id == selectedId);
            else
                cell.SetUnselectable(true, RemarkOn(id, frame));
        }
    }

    string RemarkOn(int characterId, TrainingFrameData frame)
    {
        if (frame == Frame)
            return Present;
        return frame.CharacterID == characterId ? $"{InLesson}\n{TimeOf(frame)}" : InLesson;
    }

    string TimeOf(TrainingFrameData frame) =>
        Lessons.RemainTimeFormat(Math.Max(Lessons.RewardSpan - Lessons.PlayingTime(context.Data, frame), 0));

    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(baseView));
        yield return Wait.For(Pointing.PointAtOverlay(listManager.ElementList[0].Icon.Button!));
        yield return Wait.For(Pointing.PointAtOverlay(okButton));
    }
}
