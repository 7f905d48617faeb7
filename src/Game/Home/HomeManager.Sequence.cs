using Nerith.Api.DataCampaign;
using Nerith.Api.Myhome;
using Nerith.Battle;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.GameDefine;
using static Nerith.General.GamePlayerPrefs;
using static Nerith.General.TutorialDefine;

namespace Nerith.Home;

// What the player is shown on arrival, one thing after the other.
public sealed partial class HomeManager
{
    /// <summary>Seconds for which the terrace is seen before something opens over it.</summary>
    const float PauseSeconds = 1;

    /// <summary>The hour of the device's clock at which another day of news begins.</summary>
    const int NoticeHour = 9;

    static bool IsFirstArrival => Preferences.Game.GetInt(sKEY_NOTICE_TRANSITION) > 0;

    static bool HasCampaignAds => LocalUser.Instance.QueueCount > 0;

    static bool IsShowLoginBonus => LocalUser.Instance.LoginBonusList.Count > 0;

    static bool HasQuestReward => LocalUser.Instance.GetQuestReward().Count > 0;

    public static int GetLoginDayCount() => (DeviceClock.Now.AddHours(-NoticeHour) - DateTime.UnixEpoch).Days;

    /// <summary>The news open at the very first arrival, and then at the first after the title on each further day.</summary>
    public static bool IsShowNotice()
    {
        if (TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_AssetBundleDownload))
            return false;
        var prefs = GamePlayerPrefs.Instance;
        var isDue = !prefs.HasKey(sKEY_NOTICE_HIDE) && !prefs.HasKey(sKEY_NOTICE_DAYCOUNT)
            || IsFirstArrival && prefs.GetInt(sKEY_NOTICE_DAYCOUNT) != GetLoginDayCount();
        prefs.SetInt(sKEY_NOTICE_TRANSITION, 0);
        return isDue;
    }

    /// <summary>Campaigns open once after the title, and again when there is a newer one.</summary>
    public static bool IsShowCampaign(IReadOnlyList<Campaign> campaigns) =>
        TutorialFlag.Instance.IsFlag(eTutorialIds.ASSETBUNDLE_DOWNLOADED_8)
        && campaigns.Any(static campaign => campaign.Id > Preferences.Game.GetInt(KEY_DISP_CAMPAIGN));

    IEnumerator<Wait> HomeSequences(ResponseGet home)
    {
        var isTutorialFinish = TutorialFlag.Instance.IsFlag(eTutorialIds.HOME_7);
        var isAwaited = isTutorialFinish && IsFirstArrival;
        var retry = new Battle.Retry();

        if (Gacha.UnseenDraw.Exists && LevelManager.Instance.ChangeTo(LevelManager.SceneType.Gacha))
            yield break;
        if (isTutorialFinish && HasCampaignAds && GotoCampaignAds())
            yield break;
        yield return Wait.For(LoadSceneAsync());
        if (isTutorialFinish)
            KeepTutorialFinished();
        if (isTutorialFinish && IsShowLoginBonus)
            yield return Wait.For(SetupLoginBonus());
        if (isTutorialFinish && IsShowNotice())
            yield return Wait.For(ShowNotice(GetLoginDayCount()));
        if (home.PlayingBattleCategory != 0)
            yield return Wait.For(ConfirmBattleRetry(retry, home));
        if (retry.IsBattle)
            yield break;
        if (HasQuestReward)
            yield return Wait.For(RewardGetPresenter.ShowQuestRewards());
        yield return Wait.For(ShowTutorial(isShowDelay: !isTutorialFinish));
        if (!isTutorialFinish)
            yield break;
        if (IsShowCampaign(home.CampaignList))
            yield return Wait.For(ShowCampaign(home.CampaignList));
        yield return Wait.For(CheckInterruptPurchase());
        yield return Wait.For(InAppReviewCondition.ReviewAtHome());
        yield return Wait.For(ShowUserUniqueDialog(home.WarningText));
        // The player may have opened a screen that covers the terrace.
        if (isAwaited && IsActive)
            Run(Welcome());
    }

    /// <summary>Plays the prologue of the next event, which leads home again. Its title card names the event.</summary>
    static bool GotoCampaignAds()
    {
        var scenario = MasterData.GetMScenario(LocalUser.Instance.Dequeue());
        var host = MasterData.GetMEventAll().FirstOrDefault(row => row.PrologueScenarioId == scenario?.Id);
        var prologue = QuestUtility.CreateScenarioData(
            scenario, LevelManager.SceneType.Main, arguments: null, scenario?.Name, chapter: host?.Name);
        return LevelManager.Instance.ChangeTo(LevelManager.SceneType.ADVScenario, new() { [ScenarioData.key] = prologue });
    }

    static void KeepTutorialFinished()
    {
        if (!GamePlayerPrefs.Instance.HasKey(ePlayerPrefsType.FinishTutorial))
            GamePlayerPrefs.Instance.SetString(ePlayerPrefsType.FinishTutorial, "finish_turorial");
    }

    static IEnumerator<Wait> WaitForLoading()
    {
        while (Loading.IsShown)
            yield return Wait.Frame;
    }

    /// <summary>Shows the terrace for a moment, during which nothing can be touched.</summary>
    static IEnumerator<Wait> Pause()
    {
        yield return Wait.For(WaitForLoading());
        TouchGuard.Show();
        try
        {
            using var _ = BackButtonManager.CreateStopBackKeyHandle();
            yield return Wait.Seconds(PauseSeconds);
        }
        finally
        {
            TouchGuard.Hide();
        }
    }

    static IEnumerator<Wait> SetupLoginBonus()
    {
        yield return Wait.For(Pause());
        var bonuses = LocalUser.Instance.LoginBonusList.FindAll(static bonus =>
            bonus is { BonusList.Count: > 0, LastBonus: not null });
        foreach (var bonus in bonuses)
            yield return ShowLoginBonus(bonus).ToYieldInstruction();
        LocalUser.Instance.RegistryLoginBonus(null);
    }

    static UIView? ShowLoginBonus(LoginBonus bonus)
    {
        var context = new LoginBonusPresenter.AwakeData(bonus);
        return bonus.Type == LoginBonusPresenter.EventType
            ? MainCanvas.AddEventLoginBonusView(context)
            : MainCanvas.AddLoginBonusView(context);
    }

    static IEnumerator<Wait> ShowNotice(int dayCount)
    {
        yield return Wait.For(Pause());
        yield return MainCanvas.AddNoticeView(new(dayCount, Environment.WebNoticeServerURLRoot, checkEnable: true))
            .ToYieldInstruction();
    }

    static IEnumerator<Wait> ConfirmBattleRetry(Battle.Retry retry, ResponseGet home)
    {
        StoredBattle.IsResumed = false;
        yield return Wait.For(Pause());
        retry.Init(home);
        yield return Wait.For(retry.ConfirmRetry());
    }

    /// <summary>Opens the campaigns without waiting until they are closed.</summary>
    static IEnumerator<Wait> ShowCampaign(IReadOnlyList<Campaign> campaigns)
    {
        // They would open beneath what the guide says or points at.
        yield return Wait.Until(static () => Dialog.Instance.DialogCount == 0 && !Header.Instance.IsEmphasisButton);
        yield return Wait.For(Pause());
        var newest = campaigns.Max(static campaign => campaign.Id);
        MainCanvas.AddHomeCampaignView(campaigns)?.BeforeDestroy += () =>
            GamePlayerPrefs.Instance.SetInt(KEY_DISP_CAMPAIGN, newest);
        // A press that was still meant for the terrace would lead away by the picture of a campaign.
        yield return Wait.For(Pause());
    }

    static IEnumerator<Wait> CheckInterruptPurchase()
    {
        // The question may be that of a login which has ended. The check would be refused, too, and its message would open
        // on the title.
        yield return Wait.Until(static () => Dialog.Instance.DialogCount == 0);
        yield return Wait.For(Purchase.PurchaseInterface.InitSystem());
        yield return Wait.For(PaxoraPurchase.CommonProccess(Networking.ResStatusHandler.SimpleFailed,
            nameof(CheckInterruptPurchase)));
    }

    static IEnumerator<Wait> ShowUserUniqueDialog(string warning)
    {
        if (!FromTitle || warning.Length == 0)
            yield break;
        yield return Dialog.WaitForNotice("", warning);
        FromTitle = false;
    }

    /// <summary>Has a heroine greet the player as soon as nothing covers the terrace.</summary>
    IEnumerator<Wait> Welcome()
    {
        yield return Wait.Until(static () => !Loading.IsShown && MainCanvas.Instance.CurrentView is HomeTopView);
        if (HomeCharacterManager.FocusedCharaId < 0 && !IsIllustMode && !UIManager.Instance.GetDialogCanvas().IsOpen)
            HomeCharacterManager.Greet();
    }
}
