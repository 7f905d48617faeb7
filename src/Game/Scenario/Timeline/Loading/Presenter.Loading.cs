using Nerith.OvraEx;

namespace Nerith.Scenario;

// The timeline waits for stages and costumes, so that it never plays on without them.
public sealed partial class Presenter
{
    [Authored] readonly AdditiveSceneManager additiveSceneManager = null!;
    [Authored] readonly AddressableSceneManager addressableSceneManager = null!;

    /// <summary>The loads that tracks have begun.</summary>
    public int PcPrefabLoadingCounter
    {
        get;
        set
        {
            field = value;
            IsLoadingPause &= value > 0;
        }
    }

    /// <summary>Whether the timeline waits for them.</summary>
    public bool IsLoadingPause { get; private set; }

    public bool IsModelAgentLoading => ModelAgent.isLoading;

    public bool IsModelAgentBitReplaced => ModelAgent.isBitReplaced;

    /// <summary>Whether it brings stages of its own, and does not play on that of the story around it.</summary>
    public bool HasOwnStage =>
        Director.Asset?.Outputs.Any(static track => track is Timeline.AdditiveSceneTrack { Clips.Count: > 0 }) == true;

    /// <summary>Whether its first picture is complete, or there will be none.</summary>
    public bool HasBegun => CurrentState == State.End || (IsPause || Director.Time > 0) && !IsHeld;

    bool IsHeld => IsScenarioPaused || IsLoadingPause || IsModelAgentLoading || !IsModelAgentBitReplaced;

    public void PresenterPcPrefabLoadingCounterInc() => PcPrefabLoadingCounter++;

    public void PresenterPcPrefabLoadingCounterDec() => PcPrefabLoadingCounter--;

    /// <summary>Holds the timeline until the loads that are under way have ended.</summary>
    public void SetWaitLoading() => IsLoadingPause = PcPrefabLoadingCounter > 0;

    public bool IsExistScene(string sceneName) => additiveSceneManager.IsExist(sceneName);

    /// <summary>Downloads a stage, or else takes the built-in one of that name, or else goes on without.</summary>
    public void StartLoadAdditiveSceneManager(string sceneName)
    {
        if (IsExistScene(sceneName))
            return;
        PcPrefabLoadingCounter++;
        SetWaitLoading();
        addressableSceneManager.StartLoad(sceneName, Show, () =>
        {
            Log.Warn($"シーン「{sceneName}」をAssetbundleから読み込めなかったので、Project Settingから読みます。");
            additiveSceneManager.StartLoad(sceneName, Show, PresenterPcPrefabLoadingCounterDec);
        });

        void Show(Scene stage)
        {
            additiveSceneManager.Hold(sceneName, stage);
            MainCamera.Clear = ClearMode.Sky;
            TakeLook(stage);
            PcPrefabLoadingCounter--;
        }
    }

    public void UnloadAdditiveScene(string sceneName)
    {
        MainCamera.Clear = ClearMode.Color;
        MainCamera.Background = Color.Black;
        additiveSceneManager.Unload(sceneName);
    }

    /// <summary>Keeps a stage's volumes to the player's quality. Its lens is focused for battles, and would blur a close-up.</summary>
    void TakeLook(Scene stage)
    {
        if (stage.FindComponent<PostProcessManage>() is not { } look || MainCamera.Node.Get<StageResolutionCamera>() is not { } camera)
            return;
        camera.Volume_stage = look.GetSetting(PostProcessVolumeType.Stage)?.Volume;
        camera.Volume_chara = look.GetSetting(PostProcessVolumeType.Chara)?.Volume;
        camera.ChangeQuality();
        look.SetActive(PostProcessVolumeType.Stage, PostProcessClass.DepthOfField, false);
    }
}
