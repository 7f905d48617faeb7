using Nerith.Auralis;
using Nerith.Battle;
using Nerith.Download;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;
using static Nerith.General.LevelManager;

namespace Nerith.Title;

// The steps of a new player: download, first story, name, second story, account, first quest. After a restart they go
// on with the step that was reached.
public sealed partial class TitlePresenter
{
    public const int FIRST_SCENARIO_ID = 10000, SECOND_SCENARIO_ID = 10001;

    /// <summary>
    /// The scene type for stories that must not change the scene at their end, because their callback does.
    /// </summary>
    const SceneType WaitScene = SceneType.Date;

    /// <summary>Marks that the first story has been told and only the name is still missing.</summary>
    const string NameDueKey = "NAME_DUE";

    /// <summary>Leads to the question for the name without the story before it.</summary>
    const string NoStory = """[{"cmd":"SCENARIO","param":[["START"]]},{"cmd":"SCENARIO","param":[["END"]]}]""";

    public static ScenarioData FirstScenarioSceneData => new()
    {
        id = FIRST_SCENARIO_ID, Callback = HomeFirstScenarioFinish, sceneType = WaitScene,
        Script = Preferences.Game.Has(NameDueKey) ? NoStory : null
    };

    public static ScenarioData SecondScenarioSceneData =>
        new() { id = SECOND_SCENARIO_ID, Callback = HomeSecondScenarioFinish, sceneType = WaitScene };

    /// <summary>
    /// Leads home if the player has finished the first tutorials, and otherwise to the download for the next tutorial.
    /// </summary>
    public static void ChangeScene()
    {
        if (!Utility.IsFinishForceTutorial())
        {
            DownloadSceneArgument().Enter();
            return;
        }
        ResourceLoader.IsFeatureLoad = false;
        LevelManager.Instance.ChangeTo(SceneType.Main);
    }

    public static DownloadSceneArgument DownloadSceneArgument()
    {
        var argument = new DownloadSceneArgument
        {
            DownloadTags = [eDownloadType.InApp],
            Mode = DownloadTipsPresenter.CurrentDownloadUIMode,
            OnEnd = DownloadConfirm().Do(static _ =>
                SoundManager.Instance.IsFeatureLoad = InAppResourcesSetting.IsUsing).AsUnitObservable()
        };
        if (Prefs.HasKey(ePlayerPrefsType.UserCode))
        {
            var isBattleDue = TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstBattle);
            if (isBattleDue)
                StoredBattle.IsResumed = true;
            var isQuestDue = isBattleDue || TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_FirstQuest);
            return argument with { SceneType = isQuestDue ? SceneType.Quest : SceneType.Main };
        }
        var isNamed = Prefs.HasKey(ePlayerPrefsType.UserName);
        if (isNamed)
            LocalUser.Instance.UpdateUserName(Prefs.GetString(ePlayerPrefsType.UserName, GameDefine.DefaultUserName));
        argument.SceneDatas.AddScenarioSceneArgument(isNamed ? SecondScenarioSceneData : FirstScenarioSceneData);
        return argument with { SceneType = SceneType.ADVScenario, DialogTitle = Word.TUTORIAL_DOWNLOAD_DIALOG_TITLE };
    }

    /// <summary>Offers to download the rest of the game in the background during the first tutorials.</summary>
    public static Observable<DialogResponse> DownloadConfirm()
    {
        Loading.Instance.Show(LoadingType.LuxuryTips);
        var manager = AssetBundleDownloadManager.Instance;
        var question = new DownloadDialogArgument(Title: Word.AFTER_TUTORIAL_DOWNLOAD_DIALOG_TITLE, NoButton: true);
        return manager.DownloadConfirmation(question, eDownloadType.Initialized).Do(response =>
        {
            if (response != DialogResponse.Yes)
                return;
            manager.DisplayProgressUI();
            manager.OnError += Interrupted;
            manager.Download(eDownloadType.Initialized);
        });

        // The tutorial goes on. The home offers the missing files again.
        void Interrupted(Exception error)
        {
            manager.OnError -= Interrupted;
            Log.Warn($"The download in the background has failed: {error.Message}");
            UIManager.CreateToast("ダウンロードを完了できませんでした。あとで再開します。");
        }
    }

    /// <summary>After the first story, asks for the player's name. The question stays until there is one.</summary>
    public static void HomeFirstScenarioFinish(ADV.ADVCmds story)
    {
        Prefs.SetInt(NameDueKey, 1);
        Dialog.Instance.AddInputUserNameDialog(new UserInputData(), static view =>
        {
            Prefs.SetString(ePlayerPrefsType.UserName, view.GetText());
            Prefs.DeleteKey(NameDueKey);
            var data = new Dictionary<string, object?>();
            data.AddScenarioSceneArgument(SecondScenarioSceneData);
            LevelManager.Instance.ChangeTo(SceneType.ADVScenario, data);
        }).Subscribe().AddTo(story);
    }

    /// <summary>After the second story, logs in for the first time, which creates the account.</summary>
    public static void HomeSecondScenarioFinish(ADV.ADVCmds story) => OrToTitle(Login()).Subscribe(static _ =>
    {
        Prefs.DeleteKey(ePlayerPrefsType.UserName);
        LevelManager.Instance.ChangeTo(SceneType.Quest);
    }).AddTo(story);
}
