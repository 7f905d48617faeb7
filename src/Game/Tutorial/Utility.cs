using Nerith.UI;
using static Nerith.General.TutorialSpeechDialogInfo;
using Lines = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialGuideCharaDialogPresenter.Context>;
using Pages = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialPage>;
using Speech = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialSpeechDialogPresenter.Context>;

namespace Nerith.Tutorial;

/// <summary>
/// The tutorial's texts, and functions that show them. Each function queues a dialog at once, and runs <c>onClick</c>
/// when it has closed.
/// </summary>
public static partial class Utility
{
    public const TutorialTalkCharacter CHARA_GUIDE_A = TutorialTalkCharacter.GuideA,
        CHARA_GUIDE_B = TutorialTalkCharacter.GuideB;
    public const bool IS_UPPER = true, IS_LOWER = false;

    static Dialog Queue => General.Dialog.Instance;

    public static void Dialogs(IEnumerable<string> msgs)
    {
        foreach (var msg in msgs)
            Dialog(msg);
    }

    public static void Dialog(string msg, Action? onClick = null) => Show(Notice(msg), onClick);

    public static IEnumerator<Wait> Dialog(string msg, Func<IEnumerator<Wait>>? onClick) =>
        ShowAndRun(Notice(msg), onClick);

    public static void TutorialDialogs(Pages contents, Action? onClick = null) =>
        Show(Queue.AddTutorialDialogs(contents), onClick);

    public static IEnumerator<Wait> TutorialDialogs(Pages contents, Func<IEnumerator<Wait>>? onClick) =>
        ShowAndRun(Queue.AddTutorialDialogs(contents), onClick);

    public static void TutorialDialogsWithWait(Pages contents, Action? onClick) =>
        Show(Queue.AddTutorialDialogsWithWait(contents), onClick);

    public static void TutorialSpeechDialogs(Speech contexts, bool isUpper, Action? onClick) =>
        Show(Queue.AddTutorialSpeechDialogs(contexts, isUpper), onClick);

    /// <summary>Shows lines in a bubble. The last line stays until the caller runs <paramref name="onClose"/>.</summary>
    public static void TutorialSpeechDialogs(Speech contexts, bool isUpper, ref Action? onClose, Action? onClick) =>
        Show(Queue.AddTutorialSpeechDialogs(contexts, ref onClose, isUpper), onClick);

    public static void TutorialGuideCharaDialogs(Lines context, Action? onClick = null) =>
        Show(Queue.AddTutorialGuideCharaDialogs(context), onClick);

    public static void TutorialGuideCharaDialogsWithWait(Lines context, Action? onClick) =>
        Show(Queue.AddTutorialGuideCharaDialogsWithWait(context), onClick);

    /// <summary>
    /// Asks whether to return to the quests. The answer is ignored if an error has led to the title meanwhile.
    /// </summary>
    public static void TutorialReturnToQuestDialog() => Queue.AddYesNoDialog(
            Word.DIALOG_TILE_CONFIRM, "クエスト画面に戻りますか？")
        .InThisScene().Where(static isYes => isYes)
        .Subscribe(static _ => MissionUtility.GoToWorldMap(ResumeSettings.QuestType.MainQuest));

    public static IEnumerator<Wait> TutorialSkipActiveDialog() =>
        ShowAndRun(Notice("チュートリアルが完了しました。\nこれ以降はチュートリアルをスキップした状態で\nユーザーデータを再作成可能になります"), null);

    /// <summary>Whether the forced tutorials are done, by this account or by another one on this device.</summary>
    public static bool IsFinishForceTutorial() => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.HOME_7)
        || GamePlayerPrefs.Instance.HasKey(GamePlayerPrefs.ePlayerPrefsType.FinishTutorial);

    public static bool IsTutorialScenario(int chapterId, int questNo) => (chapterId, questNo) is (2, 20 or 21);

    public static bool IsTutorialBattle(int chapterId, int questNo) => (chapterId, questNo) is (1, 2 or 3);

    static Observable<Unit> Notice(string text) => Queue.AddConfirmDialog("", text);

    static void Show(Observable<Unit> dialog, Action? then) => dialog.Subscribe(_ => then?.Invoke());

    static IEnumerator<Wait> ShowAndRun(Observable<Unit> dialog, Func<IEnumerator<Wait>>? then)
    {
        yield return Wait.For(dialog.Take(1));
        if (then is not null)
            yield return Wait.For(then());
    }
}

/// <summary>What the tutorial wants the world map to show first.</summary>
public enum WorldMapTop { None = -1, ToMain, Dialog }
