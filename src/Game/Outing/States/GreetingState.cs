using Nerith.Effect;
using Nerith.UI;
using Nerith.UI.Date;
using static Nerith.Date.DateStateManager;
using static Nerith.General.SoundDefine;
using static Nerith.Tutorial.Utility;

namespace Nerith.Date;

/// <summary>
/// The player greets the heroine with taps, and she answers with a wave, a giggle or a laugh. The server drew the result
/// of each greeting when the outing began. No other state leads here now.
/// </summary>
public sealed class GreetingState : DateState
{
    const string HasReadGuide = "DateTutorialGreetingFlag";

    [Authored] readonly Quadnode UIParent = null!;
    [Authored] readonly Scenode UIPrefab = null!;
    /// <summary>Lets taps reach the heroine; enabled only in this state.</summary>
    [Authored] readonly WorldPicker physicsRaycaster = null!;

    [Authored] readonly string effect = "UI_12_Date06_Touch";
    [Authored] readonly Vector2 effectScale = Vector2.One;

    GreetingButton greetingButton = null!;
    ModelTouch? modelTouch;
    IDisposable? handle;
    EffHandle? effHandle;

    bool IsOver => !Share.DateSpot.IsExecGreeting(Share.GreetingNum);

    protected override void OnInit()
    {
        greetingButton = UIPrefab.Instantiate(UIParent.Node).Get<GreetingButton>()!;
        greetingButton.OnClick = BackButton;
    }

    protected override Result OnReadyEnter()
    {
        Share.Date3D.SetUpGreeting();
        greetingButton.Node.ActiveSelf = true;
        TapEffect.GetTapEffect?.ChangeEffect(effect, effectScale);
        handle = BackButtonManager.RegisterOnClick(BackButton);
        greetingButton.SetRemainingCount(Share.DateSpot.RemainingGreetingCount(Share.GreetingNum));
        if (Share.GreetingNum > 0)
            greetingButton.SetRank(Share.DateSpot!.BestResult(Share.GreetingNum));
        if (!Preferences.Game.Has(HasReadGuide))
            TutorialDialogs(TUTORIAL_DATE_001, static () => GamePlayerPrefs.Instance.SetInt(HasReadGuide, 0));
        return Result.Next;
    }

    protected override Result OnEnter()
    {
        if (Share.Date3D.IsLoading)
            return Result.Continue;
        modelTouch = modelTouch.Alive() ?? Share.Date3D.AttachModelTouch();
        modelTouch?.OnTouch = _ => Greet();
        physicsRaycaster.Enabled = true;
        return Result.Next;
    }

    protected override Result OnExit()
    {
        greetingButton.Node.ActiveSelf = false;
        handle?.Dispose();
        physicsRaycaster.Enabled = false;
        Share.Date3D.SetFacialMotion(FacialDefine.eFacialTags.Smile);
        StopEffect();
        TapEffect.GetTapEffect?.ChangeEffect(TapEffect.Effect, Vector2.One);
        Manager.Enter(StateType.DateTop);
        return Result.Next;
    }

    void Greet()
    {
        if (Share.Date3D.IsGreetingWaitTime())
        {
            SoundUtility.PlaySE(eSoundIDs.se_0267_sys_tap_disable);
            return;
        }
        SoundUtility.PlaySE(eSoundIDs.se_0266_sys_tap);
        if (IsOver)
        {
            General.Dialog.Instance.AddConfirmDialog("スキンシップ上限", "スキンシップの残り回数がありません。\nこれ以上スキンシップできません。", "OK")
                .Subscribe(_ => Exit()).AddTo(this);
            return;
        }
        var rank = Share.DateSpot!.CurrentResult(Share.GreetingNum);
        if (!DateDevopt.Instance.IsInfinitGreeting)
            Share.GreetingNum++;
        StopEffect();
        if (Date3D.GreetingRankEffect(rank) is { } light)
            effHandle = UIManager.Instance.PlayEffect(light, Vector3.Zero);
        Share.Date3D.AnswerGreeting(rank);
        SoundUtility.RandomVoicePlay(DateDataUtility.DateAllVoices(), DateDataUtility.GreetingTag(Share.HeroineId, rank),
            Share.HeroineId);
        greetingButton.SetRemainingCount(Share.DateSpot.RemainingGreetingCount(Share.GreetingNum));
        greetingButton.SetPopupRank(rank);
        greetingButton.SetRank(Share.DateSpot!.BestResult(Share.GreetingNum));
    }

    void BackButton()
    {
        if (IsOver)
            Exit();
        else
            General.Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
                    "スキンシップ回数がまだ残っていますが\nスキンシップから抜けますか？", costs: true)
                .Where(static isYes => isYes).Subscribe(_ => Exit()).AddTo(this);
    }

    void StopEffect()
    {
        if (effHandle is not null)
            UIManager.Instance.StopEffect(effHandle, isHide: true);
        effHandle = null;
    }
}
