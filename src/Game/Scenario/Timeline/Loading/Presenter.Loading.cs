using Nerith.OvraEx;

namespace Nerith.Scenario;

// Loading. The timeline waits for stages and costumes.
public sealed partial class Presenter
{
    [Authored] readonly AdditiveSceneManager additiveSceneManager = null!;
    [Authored] readonly AddressableSceneManager addressableSceneManager = null!;

    /// <summary>Number of loads that tracks have started.</summary>
    public int PcPrefabLoadingCounter
    {
        get;
        set
        {
            field = value;
            IsLoadingPause &= value > 0;
        }
    }

    /// <summary>Whether the timeline waits for these loads.</summary>
    public bool IsLoadingPause { get; private set; }

    public bool IsModelAgentLoading => ModelAgent.isLoading;

    public bool IsModelAgentBitReplaced => ModelAgent.isBitReplaced;

    /// <summary>Whether the scene has stages of its own. Otherwise it plays on the stage of the script.</summary>
    public bool HasOwnStage =>
        Director.Asset?.Outputs.Any(static track => track is Timeline.AdditiveSceneTrack { Clips.Count: > 0 }) == true;

    /// <summary>Whether the scene is ready to be seen, or has already ended.</summary>
    public bool HasBegun => CurrentState == State.End || (IsPause || Director.Time > 0) && !IsHeld;

    bool IsHeld => IsScenarioPaused || IsLoadingPause || IsModelAgentLoading || !IsModelAgentBitReplaced;

    public void PresenterPcPrefabLoadingCounterInc() => PcPrefabLoadingCounter++;

    public void PresenterPcPrefabLoadingCounterDec() => PcPrefabLoadingCounter--;

    /// <summary>Makes the timeline wait until all running loads have ended.</summary>
    public void SetWaitLoading() => IsLoadingPause = PcPrefabLoadingCounter > 0;

    public bool IsExistScene(string sceneName) => additiveSceneManager.IsExist(sceneName);

    /// <summary>
    /// Loads a stage: the downloaded one, or else the built-in one with the same name. If both fail, the scene continues
    /// without it.
    /// </summary>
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
            ApplyPostProcessing(stage);
            PcPrefabLoadingCounter--;
        }
    }

    public void UnloadAdditiveScene(string sceneName)
    {
        MainCamera.Clear = ClearMode.Color;
        MainCamera.Background = Color.Black;
        additiveSceneManager.Unload(sceneName);
    }

    /// <summary>
    /// Applies the player's quality settings to a stage's post-processing. Depth of field is switched off: it is set up
    /// for battles and would blur close-ups.
    /// </summary>
    void ApplyPostProcessing(Scene stage)
    {
        if (stage.FindComponent<PostProcessManage>() is not { } look
            || MainCamera.Node.Get<StageResolutionCamera>() is not { } camera)
            return;
        camera.Volume_stage = look.GetSetting(PostProcessVolumeType.Stage)?.Volume;
        camera.Volume_chara = look.GetSetting(PostProcessVolumeType.Chara)?.Volume;
        camera.ChangeQuality();
        look.SetActive(PostProcessVolumeType.Stage, PostProcessClass.DepthOfField, false);
    }
}
