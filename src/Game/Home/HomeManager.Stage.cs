using Nerith.UI;

namespace Nerith.Home;

// Loading the stage, the current character, and what she says.
public sealed partial class HomeManager
{
    Routine? lipSync;

    /// <summary>The character on whom the home last focused; at first the one at the first place.</summary>
    public CharacterData? CharacterData { get; private set; }

    public Camera? StageCamera { get => field.Alive(); set; }

    /// <summary>The heroine's screen, while it is open over the home.</summary>
    public UIView? CharacterTopView { get => field.Alive(); set; }

    public bool IsHomeTopViewSet => homeTopView is not null;

    /// <summary>Whether the home shows a card's picture instead of the 3D stage.</summary>
    public bool IsIllustMode => homeTopView is { IsIllustMode: true };

    HomeTopView? homeTopView { get => field.Alive(); set; }

    int CurrentId => CharacterData?.Character_ID ?? 0;

    /// <summary>Finds the stage's camera and the top screen, which then shows the stage or a card.</summary>
    public void SetCameraAsMain()
    {
        StageCamera = HomeStageManager.GetLumivarBrain?.Node.Get<Camera>() ?? StageCamera;
        if (MainCanvas.Instance.GetTopContentView() is not HomeTopView top || top == homeTopView)
            return;
        homeTopView = top;
        top.Init2DIllust();
    }

    /// <summary>Loads stage and heroines with another character as the current one.</summary>
    /// <param name="isChange">The home is in view: a wipe and the loading screen hide the work.</param>
    public IEnumerator<Wait> LoadStage(int id, bool isChange)
    {
        var endsLoading = isChange || IsReservedStageLoad;
        if (CharacterData?.Character_ID != id)
        {
            if (isChange)
                yield return Wait.For(Cover());
            HomePrefetch.Instance.LoadCast();
            yield return Wait.For(HomeStageManager.LoadStageAsync());
            SetCameraAsMain();
            if (IsIllustMode)
                SetIllustCamera(true);
            if (HomeStageManager.GetMapLocator is { } locator)
                yield return Wait.For(LoadCharacterAsync(locator, id));
            // Reading models leaves more behind than they take, some of it until they are drawn. The loading screen still
            // hides the pause.
            yield return Wait.Frame;
            UnusedMemory.Release();
        }
        IsReservedStageLoad = false;
        if (endsLoading)
            HideLoading();
    }

    /// <summary>Makes a character the current one and uncovers the picture.</summary>
    public void ChangeCharacterCamera(int id)
    {
        HomeCharacterManager.SetVisible();
        if (CharacterData?.Character_ID == id)
            return;
        CharacterData = DataOf(id);
        if (CharacterTopView is null)
            HomeCharacterCamera(isInit: true);
        else
        {
            ZoomCharacterCamera(id);
            MainCanvas.InvokeChangeData();
        }
        ruleTransitionController.EventClear();
        ruleTransitionController.SetOutTransition(null);
        MainCanvas.Instance.IsTouchGuard(false);
    }

    /// <summary>Ends any close-up.</summary>
    public void HomeCharacterCamera(bool isInit)
    {
        HomeCameraManager.SetHomeCamera(isInit);
        HomeCharacterManager.HomeCamera();
    }

    /// <summary>Shows a character in close-up; without an id, the current one.</summary>
    public void ZoomCharacterCamera(int? id = null)
    {
        if (DressRoomLocator is { IsShown: true })
            return;
        HomeCameraManager.SetHomeZoomCamera(id ?? CurrentId);
        HomeCharacterManager.ZoomCamera(id ?? CurrentId);
    }

    /// <summary>The close-up of a character, or of the current one, beside a menu.</summary>
    public void ZoomCharacterUICamera(int? id = null)
    {
        HomeCameraManager.SetHomeZoomUICamera(id ?? CurrentId);
        HomeCharacterManager.ZoomCamera(id ?? CurrentId);
    }

    /// <summary>
    /// What a tap on the current character does while she is close; the camera then holds still for her motion.
    /// </summary>
    public void SetOnClickZoomUI(Action<int> action) =>
        SetOnClickZoomUI(CurrentId, action + (_ => HomeCameraManager.SetMotionCamera()));

    public void SetOnClickZoomUI(int id, Action<int> action) => HomeCharacterManager.SetOnClickZoomUI(id, action);

    public void ChangeDress() => ChangeDress(CurrentId).Subscribe().AddTo(this);

    public Observable<Unit> ChangeDress(int id) => HomeCharacterManager.ChangeDress(id);

    /// <summary>Whether the current character can be tapped.</summary>
    public void CharaTap(bool isEnabled) => HomeStageManager.GetMapLocator?.Get(CurrentId)?.Collider?.Enabled = isEnabled;

    public void playAcceptMotion() => HomeCharacterManager.acceptMotion(CurrentId);

    /// <summary>
    /// Shows a line while it sounds. <paramref name="stop"/> runs when its seconds are over, and again when the voice is.
    /// </summary>
    public void SetHomeVoice(int heroineId, string text, float seconds, Action stop)
    {
        SetCharaMessage(heroineId, text, VoiceWait(null));
        Run(VoiceWait(stop));
        lipSync?.Stop();
        lipSync = Run(LipSyncWait(seconds, stop));
    }

    public void SetCharaMessage(int heroineId, string text, IEnumerator<Wait> voiceWait) =>
        homeTopView?.ShowMessageWindow(heroineId, text, voiceWait);

    public void HideCharaMessage() => homeTopView?.HideMessageWindow();

    public void ShowFocusTransitionEffect() => homeTopView?.ShowTransitionEffect();

    public void HideFocusTransitionEffect() => homeTopView?.HideTransitionEffect();

    static CharacterData DataOf(int id) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id) is { } owned
            ? new CharacterData(owned)
            : new CharacterData(id);

    static IEnumerator<Wait> VoiceWait(Action? action)
    {
        try
        {
            yield return Wait.For(SoundUtility.UntilVoiceEnds());
        }
        finally
        {
            // Also when a screen covers the home in the middle of a heroine's line.
            action?.Invoke();
        }
    }

    static IEnumerator<Wait> LipSyncWait(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    /// <summary>Brings stage and heroines, reopens what the player had open, and ends the loading screen.</summary>
    IEnumerator<Wait> LoadSceneAsync()
    {
        var id = HomeCharacterManager.UserPlacementList.Find(static id => MasterData.GetMCharacter(id) is not null);
        ResumeSettings.Instance.NowHomeCharacterId.Value = id;
        Header.Instance.SetSection(Section.Home, isCallOnValueChanged: false);
        yield return Wait.For(LoadStage(id, isChange: false));
        RestoreSubView();
    }

    IEnumerator<Wait> Cover()
    {
        MainCanvas.Instance.IsTouchGuard(true);
        ruleTransitionController.SetInTransition(static () => Loading.Instance.Show(LoadingType.Tips));
        yield return Wait.Until(() => !ruleTransitionController.IsWiping);
    }

    IEnumerator<Wait> LoadCharacterAsync(MapLocator locator, int firstId)
    {
        HomeCharacterManager.UnloadVoice();
        yield return Wait.For(HomeCharacterManager.LoadStart(locator, Focus));
        yield return Wait.For(HomeCharacterManager.LoadHomeAnimator());
        locator.OnAwake();
        HomeCameraManager.OnAwake(locator, DressRoomLocator);
        HomeCharacterManager.InitAnimatorController();
        // The last load may have been delivered between two frames. Culling would then begin before the next one is drawn, and leave out
        // most heroines.
        yield return Wait.Frame;
        // This uploads all pictures, so that their pixels can be released below.
        Warmup.Request();
        yield return Wait.Frame;
        HomeCharacterManager.BeginCulling();
        var id = firstId > 0 ? firstId : locator.ListCharacterData.Max(static entry => (int?)entry.CharacterId) ?? 0;
        if (id > 0)
            ChangeCharacterCamera(id);
    }

    void Focus(int id)
    {
        CharacterData = DataOf(id);
        ResumeSettings.Instance.NowHomeCharacterId.Value = id;
        HomeCameraManager.SetHomeFocusedCamera(id);
        HomeCharacterManager.Get(id)?.LoadVoice();
    }

    /// <summary>Focuses the lens on the heroine whom the camera looks at.</summary>
    void FocusLens()
    {
        if (StageCamera is { } camera && HomeStageManager.GetLumivarBrain?.Current?.LookAt is { } subject)
            camera.Node.Get<StageResolutionCamera>()?.Volume_stage?.Profile?.Get<DepthOfField>()?.FocusDistance.Value =
                Vector3.Distance(camera.Transform.Position, subject.Position);
    }
}
