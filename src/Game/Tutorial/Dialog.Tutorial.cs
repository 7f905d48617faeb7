using Nerith.UI;
using Lines = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialGuideCharaDialogPresenter.Context>;
using Pages = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialPage>;
using Speech = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialSpeechDialogPresenter.Context>;

namespace Nerith.General;

// The tutorial's three dialogs. Those "with wait" give their answer one second after they have closed, and until then
// nothing can be touched.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_TUTORIAL_COMIC = "ViewNew/UI_sub_tutorialComic";
    public const string PATH_DIALOG_TUTORIAL_SPEECH = "Prefabs/SubView/Menu/UI_SubWin_tutorial_Message";
    public const string PATH_DIALOG_TUTORIAL_GUIDE_CHARA = "ViewNew/UI_sub_tutorialGuideChara";

    public Observable<Unit> AddTutorialDialogs(Pages contents, Action? closed = null) =>
        Teach<TutorialDialogPresenter>(PATH_DIALOG_TUTORIAL_COMIC, contents.Count, dialog => dialog.OnAwake(contents), closed);

    public Observable<Unit> AddTutorialDialogsWithWait(Pages contents, Action? closed = null) =>
        AddTutorialDialogs(contents, closed).SelectMany(_ => DisplayWait());

    public Observable<Unit> AddTutorialSpeechDialogs(Speech contexts, bool isUpper) => Teach<TutorialSpeechDialogPresenter>(
        PATH_DIALOG_TUTORIAL_SPEECH, contexts.Count, dialog => dialog.OnAwake(contexts, isUpper, isBGUse: true));

    /// <summary>
    /// Shows lines in a bubble while the screen stays bright. The last line stays until the caller runs
    /// <paramref name="onClose"/>.
    /// </summary>
    public Observable<Unit> AddTutorialSpeechDialogs(Speech contexts, ref Action? onClose, bool isUpper)
    {
        TutorialSpeechDialogPresenter? shown = null;
        onClose = (() => shown.Alive()?.Answer(DialogResponse.Confirm)) + onClose;
        return Teach<TutorialSpeechDialogPresenter>(PATH_DIALOG_TUTORIAL_SPEECH, contexts.Count, dialog =>
        {
            shown = dialog;
            dialog.OnAwake(contexts, isUpper, isBGUse: false);
        });
    }

    /// <summary>The guide says her lines one by one. Lines without a text are left out.</summary>
    public Observable<Unit> AddTutorialGuideCharaDialogs(Lines lines)
    {
        var said = lines.Where(static line => line.SoundData.Name != "").ToList();
        return Teach<TutorialGuideCharaDialogPresenter>(PATH_DIALOG_TUTORIAL_GUIDE_CHARA, said.Count,
            dialog => dialog.OnAwake(said));
    }

    public Observable<Unit> AddTutorialGuideCharaDialogsWithWait(Lines lines) =>
        AddTutorialGuideCharaDialogs(lines).SelectMany(_ => DisplayWait());

    /// <summary>
    /// Closes the tutorial's dialogs when the login ends, without running what was to follow them. The next login shows
    /// the tutorial again.
    /// </summary>
    void EndTutorial()
    {
        // The last first, so that none of them opens on the way.
        foreach (var entry in listDialogData.Where(static entry => IsTutorial(entry.Presenter)).Reverse().ToList())
            entry.Dispose();
        DialogCanvas.EmphasisButton(null);
    }

    static bool IsTutorial(DialogPresenter? dialog) => dialog is TutorialDialogPresenter or TalkingDialogPresenter;

    /// <summary>
    /// Opens a dialog of the tutorial. If the dialog is removed without an answer, the result never completes.
    /// </summary>
    Observable<Unit> Teach<T>(string template, int pages, Action<T> setUp, Action? closed = null) where T : Component
    {
        ArgumentOutOfRangeException.ThrowIfZero(pages);
        return Observable.Defer(() =>
        {
            var isHeard = false;
            // A dialog that was removed without an answer never completes: the next step of the tutorial would run at the
            // title.
            return Ask(template, setUp, closed: closed).Do(_ => isHeard = true).AsUnitObservable()
                .Concat(Observable.Defer(() => isHeard ? Observable.Empty<Unit>() : Observable.Never<Unit>()));
        });
    }

    /// <summary>
    /// Blocks touches and the back key for a second, while the next step of the tutorial is being prepared.
    /// </summary>
    Observable<Unit> DisplayWait() => Observable.Defer(() =>
    {
        var backKey = BackButtonManager.RegisterBackAction(null);
        HoldTouches(true);
        return Observable.Timer(TimeSpan.FromSeconds(TUTORIAL_FIXED_WAIT), GameClock.Unscaled)
            .Do(_ => Release(), onDispose: Release);

        void Release()
        {
            if (backKey is null || !IsAlive)
                return;
            backKey.Dispose();
            backKey = null;
            HoldTouches(false);
        }
    });

    void HoldTouches(bool isHeld)
    {
        isHoldingTouches = isHeld;
        DialogCanvas.EmphasisGuardActive(isTouchActive: isHeld, isBgActive: false);
        DialogCanvas.EmphasisTouchGuard(true);
        DialogCanvas.SetActiveBackImage(!isHeld);
        if (!isHeld && DialogCount == 0)
            OpenCurrentDialog();
    }
}
