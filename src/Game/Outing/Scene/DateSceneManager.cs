using Nerith.ADV;
using Nerith.Api.DataUserDating;
using Nerith.Auralis;
using Nerith.Networking;
using Nerith.OvraEx;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;

namespace Nerith.Date;

/// <summary>
/// The scene of an outing. It makes sure that this outing, and no other, is running at the server, starts the first
/// state, and finally returns to the heroine's screen. The scenario scene is loaded beside it and plays the outing's
/// stories.
/// </summary>
public sealed class DateSceneManager : SceneManagerBase
{
    public const string KEY_ARGUMENT = "DateArgument";
    public const SoundDefine.eSoundIDs DATE_BGM_ID = SoundDefine.eSoundIDs.bgm_0043_fm_date_sp01;

    [Authored] readonly DateShare share = null!;
    [Authored] readonly DateStateManager stateManager = null!;

    public bool IsLoadingEventMacroScene { get; private set; }

    static Dialog Dialogs => Dialog.Instance;

    int OutingId => share.DateSceneArgument?.mDatingDataID ?? 0;

    public static void PlayBGM() => SoundUtility.PlayBGM(DATE_BGM_ID, SoundUtility.FADE);

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        ManageTemporaryBank.Create();
        share.DateScene = Scenes.Active;
        if (data.GetValueOrDefault(KEY_ARGUMENT) is not DateSceneArgument argument)
        {
            Log.Error($"The scene of an outing needs a {KEY_ARGUMENT}.");
            ExitScene();
            return;
        }
        share.DateSceneArgument = argument;
        if (LocalUser.Instance.GetDatingListData().Count > 0)
            CheckRestart(argument);
        else
            DateDataUtility.Api.DateGet().Subscribe(_ => CheckRestart(argument), _ =>
            {
                // Without an answer the game returns to the title, for which this change of scenes has to end.
                if (LocalUser.Instance.GetDatingListData().Count == 0)
                    NotifyOnSceneInitialized();
            }).AddTo(this);
    }

    /// <summary>Loads the scenario scene, unless it is loaded or loading.</summary>
    public void LoadEventMacroScene()
    {
        if (IsLoadingEventMacroScene || share.EventMacroScene.IsSameSceneType(SceneType.ADVScenario))
            return;
        IsLoadingEventMacroScene = true;
        LevelManager.Instance.Additive(SceneType.ADVScenario).AsObservable().Subscribe(scene =>
        {
            share.EventMacroScene = scene;
            share.ADVSceneManager = scene.FindComponent<ADVSceneManager>();
            EventPresenter.Reference?.MenuDate(true);
            ADVCmds.Reference?.OffAuto();
            IsLoadingEventMacroScene = false;
        }).AddTo(this);
    }

    /// <summary>
    /// Loads the scenario scene anew. A skipped story has stopped at any line, and whatever it had done until then to its
    /// cast, its stages or its screen would last.
    /// </summary>
    public IEnumerator<Wait> ReloadEventMacroScene(ADVCmds host)
    {
        // As it goes, the scene takes the loading screen down, and all would be black.
        var cover = Loading.Instance.ForceShow(LoadingType.Tips);
        foreach (var stage in host.MapModel.ModelInfo.Keys.ToList())
            host.MapModel.Delete(stage, host.CameraSettings);
        yield return Wait.For(Scenes.Unload(share.EventMacroScene!));
        // Meanwhile the game may have returned to the title, which then ends the loading screen, too.
        if (!IsAlive)
            yield break;
        share.EventMacroScene = null;
        LoadEventMacroScene();
        yield return Wait.Until(() => !IsAlive || !IsLoadingEventMacroScene);
        if (!IsAlive)
            yield break;
        // From here on, whoever ends the loading screen may.
        cover.Dispose();
        Loading.Instance.Show(LoadingType.Tips);
    }

    /// <summary>
    /// Ends the outing at the server and hands over the chosen presents. If the server refuses, the player may try again.
    /// </summary>
    /// <param name="otherwise">Label of the button that gives up, after which <paramref name="givenUp"/> runs.</param>
    public void EndOuting(Action ended, string otherwise, Action givenUp) => DateDataUtility.Api.DateEnd(share).Subscribe(_ =>
    {
        ForgetBookmark(share.DatingData);
        PyrelleUtilities.DatingEnd(OutingId, share.ConsumeItemDictionary!.Select(static given => (given.Key, given.Value)));
        ended();
    }, (R3.Result outcome) =>
    {
        if (outcome.Exception is ResStatusException refusal)
            Dialogs.AddYesNoDialog(Word.ERROR_TITLE, refusal.Message, "もう一度", otherwise).Subscribe(isAgain =>
            {
                if (isAgain)
                    EndOuting(ended, otherwise, givenUp);
                else
                    givenUp();
            }).AddTo(this);
    }).AddTo(this);

    /// <summary>
    /// Returns to the heroine's screen. If the outing has unlocked a story, the player may watch it first.
    /// </summary>
    public void ExitScene()
    {
        FacialManager.Instance.Dispose();
        Arguments arguments = [];
        arguments.AddCommunicateSubView(CommunicateUIManager.SubView.Dating);
        arguments.AddCommunicateHeroineID(share.HeroineId);
        if (share.RankUpScenarioID < 1)
        {
            LeaveFor(SceneType.Communicate, arguments);
            return;
        }
        Dialogs.AddYesNoDialog(Word.DATING_RANK_UP_SCENARIO_DIALOG_TITLE, Word.DATING_RANK_UP_SCENARIO_DIALOG)
            .SelectMany(isYes => isYes
                ? QuestUtility.StartDateScenario(share.RankUpScenarioID, OutingId, share.MHeroine!, SceneType.Communicate)
                : Observable.Return(QuestStartResult.Cancel))
            .Where(static result => result != QuestStartResult.Scenario)
            .Subscribe(_ => LeaveFor(SceneType.Communicate, arguments)).AddTo(this);
    }

    protected override void OnEnable() => Header.ChangeHeaderModeStatic(HeaderMode.Hide);

    protected override void OnDisable() => Header.ChangeHeaderModeStatic(HeaderMode.Hide);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DateDataUtility.ReleaseOutingAssets();
    }

    /// <summary>Resumes this outing, asks about another one that is under way, or starts this one.</summary>
    void CheckRestart(DateSceneArgument argument)
    {
        if (DateDataUtility.IsUnderWay(argument.mDatingDataID))
            Dialogs.AddConfirmDialog(Word.DATING_RESUME_DIALOG_TITLE, Word.DATING_RESUME_DIALOG, "OK")
                .Subscribe(_ => StartScene()).AddTo(this);
        else if (LocalUser.Instance.GetDatingData(WayHome.OutingId) is { } ended)
            OtherDatePlaying(ended);
        else if (!DateDataUtility.IsExistPlayingDate(OtherDatePlaying))
            APIDatingStart();
    }

    void OtherDatePlaying(DateSpot playing)
    {
        Dialogs.AddResumeDialog(Word.DATING_ALREADY_DIALOG_TITLE, Word.DATING_ALREADY_DIALOG).Subscribe(isYes =>
        {
            if (isYes)
                ReenterPlayingDate(playing);
            else if (playing.Id == WayHome.OutingId)
                APIDatingStart();
            else
                DateDataUtility.Api.DateCancel(playing).Subscribe(_ =>
                {
                    PyrelleUtilities.DatingCancel(playing.Id);
                    ForgetBookmark(MasterData.GetDatingData(playing.Id));
                    APIDatingStart();
                }, outcome => AfterFailure(outcome, Word.DATING_CANCEL_ERROR_DIALOG_TITLE, Word.DATING_CANCEL_ERROR_DIALOG))
                    .AddTo(this);
        }).AddTo(this);
    }

    void ReenterPlayingDate(DateSpot playing) =>
        LeaveFor(SceneType.Date, new() { [KEY_ARGUMENT] = new DateSceneArgument(MasterData.GetDatingData(playing.Id)) });

    void APIDatingStart() => DateDataUtility.Api.DateStart(share).Subscribe(_ =>
    {
        // That of an earlier outing to the same place, which another device has ended.
        ForgetBookmark(share.DatingData);
        WayHome.Forget();
        StartScene();
        PyrelleUtilities.DatingStart(OutingId);
    }, outcome => AfterFailure(outcome, Word.DATING_START_ERROR_DIALOG_TITLE, Word.DATING_START_ERROR_DIALOG)).AddTo(this);

    /// <summary>Has the next such outing begin at its first line.</summary>
    static void ForgetBookmark(DatingData? outing) => StoryBookmark.Remove(outing?.OpeningScenarioId ?? 0);

    void StartScene()
    {
        PlayBGM();
        if (OutingId == WayHome.OutingId && WayHome.TryRecall(share))
            stateManager.Enter(DateStateManager.StateType.EndingEvent);
        else
            stateManager.Launch();
        NotifyOnSceneInitialized();
    }

    void AfterFailure(R3.Result outcome, string title, string text)
    {
        // Without a refusal the game returns to the title, for which this change of scenes has to end.
        if (outcome.IsFailure)
            Dialogs.AddConfirmDialog(title, text, "OK").Subscribe(_ => ExitScene()).AddTo(this);
        else
            NotifyOnSceneInitialized();
    }

    /// <summary>Changes to another scene, as soon as the change that has led here is complete.</summary>
    void LeaveFor(SceneType scene, Arguments arguments)
    {
        NotifyOnSceneInitialized();
        Routine.Start(Leave());

        IEnumerator<Wait> Leave()
        {
            yield return Wait.Until(() => !IsAlive || LevelManager.Instance.ChangeTo(scene, arguments));
        }
    }
}
