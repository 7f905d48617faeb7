using Nerith.Api.Gacha;
using Nerith.Auralis;
using Nerith.Download;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.Gacha;
using static Nerith.Gacha.GachaData;
using static Nerith.General.SoundDefine;

namespace Nerith.Gacha;

/// <summary>
/// The scene of the gacha. It leads from the top screen through a draw and its presentation to the result, and from
/// there back or into the next draw. The screens start draws through the <see cref="Functor"/>.
/// </summary>
public sealed class GachaSceneManager : SceneManagerBase
{
    /// <summary>The actions of the scene that its screens can call.</summary>
    public sealed class Functor
    {
        static readonly PerGame<Functor> instance = new(static () => new Functor());

        public static Functor Instance => instance.Value;

        /// <summary>Draws <see cref="GachaData.DrawApiGacha"/>.</summary>
        public Action? DrawGacha { get; set; }

        public Action<ApiGacha?>? ReDrawGacha { get; set; }

        /// <summary>Whether this is the first draw of a new player.</summary>
        public bool Tutorial { get; set; }

        public static void CleanUp()
        {
            if (Header.IsInstance)
                Header.Instance.GetPresenter.CloseStartCallbackAddCrystalView = null;
            instance.Reset();
        }
    }

    const string SoundBank = "GachaSE";
    const float DrawMusicVolume = 0.5f;

    [Authored] readonly Transform uiRoot = null!, headerRoot = null!, detailRoot = null!, uiBgRoot = null!;
    [Authored] readonly Transform root = null!, characterRoot = null!;
    [Authored] readonly Camera mainCamera = null!;

    /// <summary>
    /// The node to which the background of a moving card picture is attached during its presentation.
    /// </summary>
    [Authored] readonly Scenode resultBG = null!;

    /// <summary>The background of the result screen.</summary>
    [Authored] readonly Scenode background = null!;

    readonly AssetScope assets = new();
    TopPresenter? uiTopPresenter;
    ResultPresenter? uiResultPresenter;

    static GachaData Data => GachaData.Instance;

    public static void PlayMusic() => SoundUtility.PlayBGM(eSoundIDs.bgm_0042_fm_gatya_sp01, SoundUtility.FADE);

    public static void PlayDrawMusic() => SoundManager.Instance.AudioPlayer
        .Play(SoundUtility.GetSound((int)eSoundIDs.bgm_0036_sy_gatya_sp01), DrawMusicVolume, SoundUtility.NOFADE);

    /// <summary>Moves the stage's camera to where the top screens need it.</summary>
    public static void FrameStage()
    {
        if (Scenes.FindFirst<GachaSceneManager>()?.mainCamera is not { } camera)
            return;
        camera.Node.ResetTransform();
        camera.Transform.LocalPosition = new(0, 0.5f, -7);
        camera.FieldOfView = 20;
    }

    /// <summary>Switches the drawing of the stage off while a screen covers it completely, and on again.</summary>
    public static void ShowStage(bool isShown) => Scenes.FindFirst<GachaSceneManager>()?.mainCamera.Enabled = isShown;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        Gacha3DManager.Instance.Init(root, characterRoot, mainCamera);
        GachaUI.Instance.Init(uiRoot, headerRoot, detailRoot, uiBgRoot, UIManager.Instance.UICamera);
        var hub = Functor.Instance;
        hub.DrawGacha = DrawGacha;
        hub.ReDrawGacha = ReDrawGacha;
        hub.Tutorial = TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.GACHA_DRAW_3);
        Header.Instance.SetSection(Section.Gacha, isCallOnValueChanged: false);
        Header.Instance.SetIsPurchaseActive(true);
        Header.Instance.GetPresenter.CloseStartCallbackAddCrystalView = Refresh;
        PlayMusic();
        GachaApi.GachaGet(list =>
        {
            // Some banners are shown only to players with their ticket, so tickets must be up to date before the
            // banners are made.
            LocalUser.Instance.Merge(list);
            Data.CreateBannerData(list, data);
            Loading.Instance.Hide(LoadingType.None);
            NotifyOnSceneInitialized();
            if (UnseenDraw.Take() is { } unseen)
                OpenUnseen(unseen, list);
            else
                OpenMenu();
        }).AddTo(this);
    }

    public void OpenMenu()
    {
        Header.Instance.ChangeHeaderMode(HeaderMode.Gacha);
        uiTopPresenter = GachaUI.Instance.CreateTop();
        if (!TopPresenter.IsTutorial)
            BackButtonManager.RegisterBackAction(BackMain).AddTo(uiTopPresenter);
    }

    public void CloseMenu(Action closed) => uiTopPresenter.Alive()?.Close(closed);

    public void CloseResult(Action closed)
    {
        background.ActiveSelf = false;
        uiResultPresenter.Alive()?.Close(closed);
    }

    public void BackMenu() => CloseResult(OpenMenu);

    public void BackMain() => CloseMenu(GoHome);

    public void BackMainResult() => CloseResult(GoHome);

    public void DrawGacha() => Draw(Data.DrawApiGacha!, CloseMenu);

    public void ReDrawGacha(ApiGacha? entry) => Draw(entry ?? Data.DrawApiGacha!, CloseResult);

    protected override void OnDestroy()
    {
        Functor.CleanUp();
        assets.Dispose();
        base.OnDestroy();
        if (SoundManager.IsExist)
            Routine.Start(SoundManager.Instance.UnloadBank(SoundBank));
    }

    static void GoHome()
    {
        Gacha3DManager.Instance.ShowCharacter(false);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }

    static void ClearHeader() =>
        Header.Instance.ChangeHeaderMode(main: false, lineHelp: false, back: false, characterRing: false, grand: false,
            hamburger: false);

    /// <param name="close">Closes the present screen, and then runs the action that it gets.</param>
    void Draw(ApiGacha entry, Action<Action> close)
    {
        var backKey = BackButtonManager.RegisterBackAction(null);
        var banner = Data.BannerOf(entry.GachaId)!;
        ClearHeader();
        Gacha3DManager.Instance.DestroyCharacter();
        close(() =>
        {
            // Closing the last screen has brought back the header.
            ClearHeader();
            GachaApi.GachaDraw(entry, draw =>
            {
                UnseenDraw.Keep(draw, entry);
                Run(OpenResult(draw, banner, backKey));
            }, failed: () =>
            {
                backKey.Dispose();
                OpenMenu();
            }).AddTo(this);
        });
    }

    /// <summary>
    /// Shows a draw that the player has not seen because the game was closed, as if it had just been made.
    /// </summary>
    void OpenUnseen(ResponseDraw draw, ResponseGet list)
    {
        var entry = new ApiGacha(draw.GachaList[0], isDisable: false);
        draw.GachaList.Clear();
        draw.GachaList.Add(list.GachaList);
        Data.DrawApiGacha = entry;
        Functor.Instance.Tutorial = entry.GachaId == BeginnerGachaId;
        ClearHeader();
        Run(OpenResult(draw, new Banner([entry]), BackButtonManager.RegisterBackAction(null)));
    }

    /// <param name="banner">As it was before the draw.</param>
    IEnumerator<Wait> OpenResult(ResponseDraw draw, Banner banner, IDisposable backKey)
    {
        LocalUser.Instance.Merge(draw);
        Data.CreateBannerData(draw);
        var context = new ResultPresenter.Context(banner, Functor.Instance.Tutorial ? null : BackMenu, banner.SoulPoint);
        if (banner.Type == GachaItemType.Titem)
            yield return Wait.For(MaterialGachaPerformer().Do(performer => context.Performer = performer));
        else
            yield return Wait.For(Production(draw, banner));

        background.ActiveSelf = true;
        backKey.Dispose();
        uiResultPresenter = GachaUI.Instance.CreateResult(context);
        BackButtonManager.RegisterBackAction(() => context.OnClose?.Invoke()).AddTo(uiResultPresenter);
        uiResultPresenter.Open(draw);
        UnseenDraw.Forget();
    }

    IEnumerator<Wait> Production(ResponseDraw draw, Banner banner)
    {
        var downloads = Functor.Instance.Tutorial ? AssetBundleDownloadManager.Instance : null;
        downloads?.Pause();
        PlayDrawMusic();
        var production = GachaUI.Instance.CreateViewProduction()!.Get<GachaProduction>()!;
        production.Init(root, uiRoot.Parent!, resultBG);
        production.Loaded += () => downloads?.UnPause();
        yield return Wait.For(production.Execute(draw, banner.GachaId));
        production.Term();
        mainCamera.Node.ResetTransform();
        PlayMusic();
        downloads?.UnPause();
    }

    /// <summary>
    /// Loads the cover that hides the items of an item gacha. If that fails, there is no value, and the result opens
    /// without it.
    /// </summary>
    Observable<Scenode> MaterialGachaPerformer() => assets.Load<Scenode>(AssetPath.MATERIAL_GACHA_PERFORMER);

    /// <summary>
    /// Updates the header and the screen after the store has closed, where the player may have bought crystals.
    /// </summary>
    void Refresh()
    {
        Header.Instance.SetCrystal(LocalUser.Instance.TotalCrystal);
        uiTopPresenter.Alive()?.ReturnUpdate(isOverlay: false);
        uiResultPresenter.Alive()?.ReturnUpdate(isOverlay: false);
    }
}
