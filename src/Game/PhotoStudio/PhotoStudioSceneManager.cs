using Nerith.Home;
using Nerith.UI;

namespace Nerith.Photo;

/// <summary>
/// The photo studio: heroines are dressed, posed and placed on a stage, and photographed. Nothing of it goes to the server.
/// </summary>
public sealed class PhotoStudioSceneManager : SceneManagerBase
{
    const int FirstCharacter = 1, FirstStage = 1;

    [Authored] readonly PhotoData photoData = null!;
    [Authored] readonly PhotoEvent photoEvent = null!;

    /// <summary>The heroine from whose screen the player has come; 0 if they have come from elsewhere.</summary>
    int heroineId;

    static bool IsAtTitle => LevelManager.Instance.CurrentSceneType == LevelManager.SceneType.Title;

    /// <summary>
    /// Changes to the photo studio, where the heroine waits, unless another change of scenes is running.
    /// </summary>
    public static void Enter(int heroineId)
    {
        Dictionary<string, object?> arguments = [];
        arguments.AddCommunicateHeroineID(heroineId);
        if (!LevelManager.Instance.ChangeTo(LevelManager.SceneType.PhotoStudio, arguments))
            return;
        Loading.Instance.Show(LoadingType.Tips);
        MainCanvas.Instance.DeleteAllView();
    }

    /// <summary>Shows the header's back button and nothing else of the header.</summary>
    public static void ShowBackButton() => Header.Instance.ChangeHeaderMode(
        main: false, lineHelp: false, back: true, characterRing: false, grand: false, hamburger: false);

    /// <summary>The music of the heroine's own scene goes on.</summary>
    public override void OnInitialize()
    {
        base.OnInitialize();
        CommunicateManager.PlayMusic();
    }

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        ShowBackButton();
        BackButtonManager.RegisterOnClick(AskToLeave);
        photoData.PhotoPoint = LocalUser.Instance.PhotoPoint;
        photoData.ResizeSlots();
        heroineId = data.GetCommunicateHeroineID(0);
        var character = HeroineUtility.GetDefaultHeroineCharacter(heroineId)?.Id ?? FirstCharacter;
        photoEvent.ChangeCharacterID(character, order: 0);
        photoEvent.SetDefaultCostume(character, order: 0);
        photoEvent.SetWornCostume(order: 0);
        if (MasterData.GetMPhotoStage(FirstStage) is { } stage)
            photoEvent.SetStageData(stage.StageId);
        Run(OpenWhenReady());
        NotifyOnSceneInitialized();
    }

    /// <summary>Returns to the heroine from whose screen the player has come, or else to the one at home.</summary>
    public void ReturnHeroineScene()
    {
        if (heroineId > 0)
            HeroineTopPresenter.VisitHeroine(heroineId);
        else if (LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main))
            CoroutineHandler.StartStaticCoroutine(OpenHeroineTop());
    }

    protected override void OnCreate() => PhotoBase.Connect(Node, photoData, photoEvent);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        FacialManager.Instance.Dispose();
    }

    /// <summary>Returns at once if nothing would be lost.</summary>
    void AskToLeave()
    {
        if (photoData.IsUnsaved)
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
                    "設定データが保存されていません。\n変更を破棄して撮影を終了しますか？", costs: true)
                .Where(static isYes => isYes).Subscribe(_ => ReturnHeroineScene()).AddTo(this);
        else
            ReturnHeroineScene();
    }

    /// <summary>The first thing that is seen is a heroine on a stage, not the making of it.</summary>
    IEnumerator<Wait> OpenWhenReady()
    {
        var cache = photoData.CacheData;
        yield return Wait.Until(
            () => cache.StageModelData.LoadModelStatus == LoadStatus.Loaded || photoData.StageData.StageID < 0);
        yield return Wait.Until(() => cache.CharaModelDatas[0].LoadModelStatus == LoadStatus.Loaded || !photoData.IsSetChara(0));
        // The stage has brought its own place for the heroines.
        photoData.MarkKept();
        Loading.Instance.Hide();
    }

    /// <summary>
    /// Opens the screen of the heroine at home as soon as the home is there. Does nothing if the way ends at the title.
    /// </summary>
    static IEnumerator<Wait> OpenHeroineTop()
    {
        yield return Wait.Until(
            static () => IsAtTitle || HomeManager.IsInstance && HomeManager.Instance.CharacterData is not null);
        if (!IsAtTitle)
            HomeManager.Instance.OpenHomeCharacterTop();
    }
}
