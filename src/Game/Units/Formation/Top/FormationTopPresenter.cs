using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// The five decks, one at a time. The player leaves a deck or the screen when the server has all edits.
/// </summary>
public sealed class FormationTopPresenter : UIPresenter<FormationTopPresenter.Context>
{
    const float AutoHintDelay = 0.5f;

    /// <param name="SelectedEventId">The event whose bonuses are shown; 0 for none.</param>
    public sealed record Context(int SelectedEventId, HeaderMode HeaderMode, bool IsChangeBGM = true)
    {
        /// <summary>What the back key does; null leads home.</summary>
        public Action? BackButtonAction { get; init; }
    }

    [Authored] readonly FormationTopView view = null!;

    Context? context;
    BackButtonManager.Handle? handle;
    bool throughAutoChange, isEndingTutorial;

    static DeckSaver Saver => DeckSaver.Instance;

    /// <summary>The number of the deck that is shown, from 1.</summary>
    static ReactiveProperty<int> OpenDeck => ResumeSettings.Instance.DeckId;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        DispUpdate();
        if (Node.ActiveInHierarchy && !view.IsHidden)
            ShowTutorial();
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        if (data.IsChangeBGM)
            FormationSceneManager.PlayMusic();
        view.SetHeaderMode(data.HeaderMode);
        ChosenParty.LeaveNobodyOut();

        Header.Instance.OnOpenHeader.Where(static isOpen => isOpen).Subscribe(_ => Saver.SendAPI()).AddTo(this);
        Header.SetCallBackFuncBeforeHeaderAction(Saver.SendAPI);
        view.BeforeDestroy += static () => Header.SetCallBackFuncBeforeHeaderAction(null);
        view.Swipe.Swiped.Subscribe(ArrowAction).AddTo(this);
        foreach (var (index, panel) in view.Cards.Index())
        {
            panel.SelectButtonEvent.Subscribe(_ => CardButtonAction(index)).AddTo(this);
            panel.CharaIcon.LongClick = _ => CardButtonAction(index);
        }
        DispUpdate();
        RegisterBackAction();
        if (FormationTutorial.IsBeginning)
            Run(ShowInitTutorial());
        else if (FormationTutorial.IsRunning)
            Run(ResumeTutorial());
    }

    protected override void OnEnable() => RegisterBackAction();

    protected override void OnDisable() => handle?.Dispose();

    protected override void Dispose()
    {
        // A screen that is destroyed with its scene was never closed, so the header would still call it.
        if (!view.IsClosing)
            Header.SetCallBackFuncBeforeHeaderAction(null);
    }

    void RegisterBackAction()
    {
        handle?.Dispose();
        if (context is not null)
            handle = BackButtonManager.RegisterBackAction(context.BackButtonAction ?? GoHome);
    }

    static void GoHome() => Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);

    void DispUpdate() => view.Show(OpenDeck.Value, context!.SelectedEventId);

    void CardButtonAction(int unitIndex)
    {
        var editor = new FormationEditUnitPresenter.Context(OpenDeck.Value, unitIndex, context!.SelectedEventId);
        MainCanvas.AddFormationEditUnitView(editor)?.BeforeClose += DispUpdate;
    }

    /// <param name="step">-1 for the previous deck, 1 for the next.</param>
    void ArrowAction(int step) => Saver.SendAPI(() => view.Alive()?.Slide(step, () =>
    {
        var count = LocalUser.Instance.deckNum;
        OpenDeck.Value = (OpenDeck.Value - 1 + step + count) % count + 1;
        DispUpdate();
    }));

    void OpenAutoFormation() => MainCanvas.AddSimpleAutoFormationView(new AutoFormationPresenter.Context(OpenDeck.Value));

    void OpenGuide() => TutorialDialogs(TUTORIAL_TIPS_FORMATION_TOP);

    IEnumerator<Wait> ShowInitTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_005_0));
        yield return Wait.For(PointAtFirstUnit());
    }

    IEnumerator<Wait> PointAtFirstUnit()
    {
        yield return Wait.For(Pointing.PointAt(view.Cards[0].CharaIcon.Button!));
    }

    /// <summary>Goes on with a tutorial that the end of the game has interrupted.</summary>
    IEnumerator<Wait> ResumeTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        ShowTutorial();
    }

    void ShowTutorial()
    {
        if (!FormationTutorial.IsRunning || isEndingTutorial || MainCanvas.Instance.GetOverlayCanvas()?.ViewCount > 0)
            return;
        // The server marks this step as done when it has saved the deck, which is on its way.
        if (Saver.IsChange)
            LocalUser.Instance.UpdateTutorialFlags(
                LocalUser.Instance.TutorialFlags.CurrentValue | 1L << (int)TutorialDefine.eTutorialIds.FORMATION_5);
        if (FormationTutorial.IsBeginning)
            return;
        if (FormationTutorial.IsDone(Local_Flag.FORMATION_AUTO_CHANGED))
            Run(GoToNextTutorial());
        else if (!FormationTutorial.IsDone(Local_Flag.FORMATION_SUPPORT_CHANGED))
            Run(PointAtFirstUnit());
        else if (!throughAutoChange)
            Run(EmphasisAutoFormation());
    }

    IEnumerator<Wait> EmphasisAutoFormation()
    {
        throughAutoChange = true;
        yield return Wait.For(Pointing.Guard(Wait.Seconds(AutoHintDelay)));
        yield return Wait.For(Pointing.PointAt(view.AutoFormationButton));
    }

    IEnumerator<Wait> GoToNextTutorial()
    {
        isEndingTutorial = true;
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_005_3));
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogsWithWait(TUTORIAL_IPU_ORGANIZED_002));
        Header.Instance.EmphasisGrandMenu(Section.Home, null);
        FormationTutorial.Finish(Local_Flag.FORMATION_TUTORIAL_END);
    }
}
