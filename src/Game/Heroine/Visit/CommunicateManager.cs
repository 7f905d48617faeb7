using Nerith.Home;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>Brings the stage and the heroine, and exchanges her when the header's ring calls in another one.</summary>
public sealed class CommunicateManager : Component, ISceneInitializedHandler
{
    [Authored] readonly CommunicateStageManager stageManager = null!;
    [Authored] readonly CommunicateUIManager uiManager = null!;
    [Authored] readonly CommunicateCharacterManager characterManager = null!;
    [Authored] readonly CommunicateCameraManager cameraManager = null!;

    Routine? change;

    /// <summary>The heroine who is or was last visited; the favourite before the first visit.</summary>
    public static int HeroineId
    {
        get => LocalUser.Instance.FavoriteHeroineId;
        set => LocalUser.Instance.UpdateFavoriteHeroine(value);
    }

    /// <summary>The scene's arguments.</summary>
    public IReadOnlyDictionary<string, object?>? Datas { get; set; }

    /// <summary>What the heroine says when she is touched or left alone.</summary>
    public Observable<string> Words => characterManager.Words;

    MapLocator? Locator => stageManager.GetMapLocator;

    public void OnInitialized()
    {
        Run(Enter());
        Header.Instance.SetCharacterRingChange(ChangeHeroine);
    }

    /// <summary>Ends when the heroine stands before the camera. The action comes just before that.</summary>
    public IEnumerator<Wait> Load(int heroineID, Action? action = null)
    {
        yield return Wait.For(stageManager.LoadStageAsync(heroineID));
        if (Locator is { } locator)
        {
            yield return Wait.For(characterManager.LoadStart(heroineID, locator));
            yield return Wait.For(characterManager.LoadAnimator(heroineID));
            cameraManager.OnAwake(locator, stageManager.GetCameraBrain?.Node.Get<Camera>());
            HeroineCamera();
        }
        action?.Invoke();
        yield return Wait.Frame;
    }

    /// <summary>
    /// Shows another heroine behind a white veil. If several are called while one is loading, only the last one is shown.
    /// </summary>
    public void ChangeHeroine(int heroineId)
    {
        HeroineId = heroineId;
        if (change is not { IsDone: false })
            change = Run(Change());
    }

    /// <summary>Frames the heroine with room for the buttons of her screen.</summary>
    public void HeroineCamera() => cameraManager.SetHomeZoomCamera(HeroineId);

    /// <summary>Frames the visited heroine beside a menu.</summary>
    public void ChangeStoryCamera() => cameraManager.SetHomeZoomUICamera(HeroineId);

    /// <summary>Frames the heroine beside a menu, whether she is visited or stands at home.</summary>
    public static void ShowBeside(CommunicateManager? visit)
    {
        if (visit is not null)
            visit.ChangeStoryCamera();
        else if (HomeManager.IsInstance)
            HomeManager.Instance.ZoomCharacterUICamera();
    }

    /// <summary>Switches the stage's camera. While it is off, only the interface is drawn.</summary>
    public void SetActive3DCamera(bool isShow) => cameraManager.ChangeCamera(isShow);

    /// <summary>Leaves the stage undrawn while a screen covers all of it.</summary>
    public void RestBehind(UIView? cover)
    {
        cover.WhenOpen(() => SetActive3DCamera(false));
        cover?.BeforeClose += () => SetActive3DCamera(true);
    }

    internal static void PlayMusic() => SoundUtility.PlayBGM(eSoundIDs.bgm_0014_ev_13, SoundUtility.FADE);

    protected override void OnDestroy()
    {
        if (Header.IsInstance)
            Header.Instance.RemoveCharacterRingChange(ChangeHeroine);
    }

    IEnumerator<Wait> Enter()
    {
        yield return Wait.For(Load(HeroineId));
        if (!Datas.IsSkipPortalBGM())
            PlayMusic();
        if (Datas.GetHeroineCommunicateState(HeroineCommunicateState.None) == HeroineCommunicateState.None)
            Loading.Instance.Hide();
        uiManager.OnAwake(this, HeroineId, Datas);
    }

    IEnumerator<Wait> Change()
    {
        MainCanvas.Instance.WhiteOut(true);
        try
        {
            int shown;
            do
            {
                shown = HeroineId;
                yield return Wait.For(Load(shown));
            }
            while (shown != HeroineId);
        }
        finally
        {
            MainCanvas.Instance.WhiteOut(false);
        }
        MainCanvas.InvokeChangeData();
    }
}
