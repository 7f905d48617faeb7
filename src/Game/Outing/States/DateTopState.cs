using Nerith.Auralis;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.Date;
using static Nerith.Date.DateStateManager;
using static Nerith.Tutorial.Utility;
using static Nerith.UI.Date.DateTopButton;

namespace Nerith.Date;

/// <summary>
/// The main state of an outing: the player chooses between presents and going home. The heroine speaks up after a while
/// without a tap.
/// </summary>
public sealed class DateTopState : DateState
{
    [Authored] readonly Quadnode UIParent = null!;
    [Authored] readonly Scenode UIPrefab = null!;

    StateType nextEnterType = StateType.Invalid;
    DateTopButton topButton = null!;
    IDisposable? handle;
    CommandID selectedCommandID;
    float neglectTimer;

    /// <summary>Whether the guide is about to point at the presents. Whoever left now would never hear of them.</summary>
    bool isGuideComing;

    static bool IsTutorial => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd);

    protected override void OnEnable()
    {
        if (!IsTutorial)
            handle = BackButtonManager.RegisterOnClick(() => ClickCommand(CommandID.Exit));
    }

    protected override void OnDisable() => handle?.Dispose();

    protected override void OnInit()
    {
        topButton = UIPrefab.Instantiate(UIParent.Node).Get<DateTopButton>()!;
        topButton.SetUp(ClickCommand);
        isGuideComing = IsTutorial;
        if (IsTutorial)
            TutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_016_2, () =>
            {
                isGuideComing = false;
                topButton.SetInteractable(CommandID.Exit, true);
                topButton.EmphasisPresent();
                ReglectTimeReset();
            });
    }

    protected override Result OnReadyEnter()
    {
        ReglectTimeReset();
        Share.Date3D.SetUpDateTop();
        topButton.SetInteractable(CommandID.Present, true);
        topButton.SetInteractable(CommandID.Exit, !isGuideComing);
        topButton.Node.ActiveSelf = true;
        selectedCommandID = CommandID.Invalid;
        return Result.Next;
    }

    protected override Result OnEnter() => Share.Date3D.IsLoading ? Result.Continue : Result.Next;

    protected override void OnActive()
    {
        neglectTimer -= Time.Delta;
        if (neglectTimer >= 0 || SoundManager.Instance.VoicePlayer.IsPlaying())
            return;
        SoundUtility.RandomVoicePlay(DateDataUtility.DateAllVoices(), SoundDefine.eSoundTags.DATE_NEGLECT, Share.HeroineId);
        ReglectTimeReset();
    }

    protected override Result OnReadyExit()
    {
        nextEnterType = selectedCommandID switch
        {
            CommandID.Exit => StateType.EndingEvent,
            CommandID.Present => StateType.Present,
            _ => StateType.Invalid
        };
        if (nextEnterType == StateType.Invalid)
            General.Dialog.Instance.AddConfirmDialog("異常検出",
                $"State:{selectedCommandID}[{(int)selectedCommandID}]が\n検出されました。", "OK")
                .Subscribe();
        return Result.Next;
    }

    protected override Result OnExit()
    {
        topButton.Node.ActiveSelf = false;
        if (nextEnterType == StateType.Invalid)
            Enter();
        else
            Manager.Enter(nextEnterType);
        return Result.Next;
    }

    void ReglectTimeReset() => neglectTimer = SoundSettings.Instance.NeglectVoiceDuration;

    void ClickCommand(CommandID command)
    {
        ReglectTimeReset();
        selectedCommandID = command;
        if (command != CommandID.Exit)
        {
            Exit();
            return;
        }
        General.Dialog.Instance.AddYesNoDialog(Word.DATING_END_DIALOG_TITLE, Word.DATING_END_DIALOG, costs: true)
            .Where(static isYes => isYes).Subscribe(_ =>
        {
            // Presents that were chosen but not given are kept.
            Share.ConsumeItemDictionary = [];
            Share.DateSceneManager.EndOuting(Exit, "館に戻る", Share.DateSceneManager.ExitScene);
        }).AddTo(this);
    }
}
