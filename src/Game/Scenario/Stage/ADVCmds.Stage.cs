using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.OvraEx;
using static Nerith.ADV.MapModel;

namespace Nerith.ADV;

// Stages, their time of day, and the speed of time.
public sealed partial class ADVCmds
{
    const string Light2D = "Light2D", Light2DPath = "Assets/AssetBundle/Scenario/EventMacro/Prefab/Light2D.prefab";

    /// <summary>
    /// How strongly the tint for a time of day is applied. The stage's own light already does most; the full tint would
    /// spoil the faces.
    /// </summary>
    const float TintShare = 0.12f;

    bool isTintedForTime;

    public MapModel MapModel { get; set; } = new();

    public ScenarioLocator Locator { get => field = field.Alive() ?? ScenarioLocator.Instance; }

    public RootPosition RootPosition => field ??= StageRoot.Get<RootPosition>()!;

    [Authored] public ScenarioTimeScale TimeScale { get; } = null!;

    /// <summary>
    /// Loads a stage, or shows and places it if it is already loaded. Only a newly loaded stage changes its time of day.
    /// </summary>
    public void ActStage(string key, int stageId, Vector3 position, Quaternion rotation, StageTime time)
    {
        if (!MapModel.IsAttached(key))
        {
            var done = Hold(WaitKind.ByLoad);
            // Remove the tint that belongs to the last stage's time of day.
            if (isTintedForTime)
                ActStageTimePostProcess(StageTime.None);
            Run(MapModel.Load(key, stageId, position, rotation, time, CameraSettings, RootPosition, Tone + done, this));
            return;
        }
        if (!MapModel.IsVisible(key))
            MapModel.Show(key, isShow: true, CameraSettings);
        MapModel.SetPositionAndRotation(key, position, rotation, RootPosition);
        Tone();

        void Tone()
        {
            if (time is not (StageTime.None or StageTime.Noon))
                ActStageTimePostProcess(time);
        }
    }

    public void ActStageTime(string key, StageTime time)
    {
        Run(MapModel.SetTimeSkydome(key, time, Hold(WaitKind.ByAnimation)));
        ActStageTimePostProcess(time);
    }

    /// <summary>Changes the sky over a stage. In the rain, nothing floats in its air.</summary>
    public void ActWeather(string key, bool isGrey, bool rains)
    {
        MapModel.Cloud(key, isGrey);
        if (rains || EffectManager.GetScenode(Rain.Name) is not null)
            MapModel.ShowAir(key, !rains);
        if (rains)
            ActSetEffect(Rain.Name, Rain.Effect, LayerType.EventChara, "", "", scale: 1);
        else
            EffectManager.StopEvent(Rain.Name);
    }

    /// <summary>Tints stage and characters for a time of day, without a transition.</summary>
    public void ActStageTimePostProcess(StageTime time)
    {
        var (stage, cast) = time switch
        {
            StageTime.Evening => ("#FFE8E8", "#F5DFE1"),
            StageTime.Morning => ("#E8E8FF", "#D2D2F0"),
            StageTime.Night => ("#E6E6FF", "#9191C8"),
            _ => ("#FFFFFF", "#EAE1EE")
        };
        Tone(PostProcessVolumeType.Stage, stage, saturation: 0, contrast: 50);
        Tone(PostProcessVolumeType.Chara, cast, saturation: 10, contrast: 0);
        isTintedForTime = true;

        void Tone(PostProcessVolumeType volume, string filter, float saturation, float contrast) =>
            ActColorGradingTone(volume, Color.Lerp(Color.White, Color.Parse(filter), TintShare),
                hueShift: 0, saturation * TintShare, contrast * TintShare, frames: 0);
    }

    public void ActColorGradingTone(PostProcessVolumeType volume, Color filter,
        float hueShift, float saturation, float contrast, int frames)
    {
        var seconds = Utility.ConvertFrameToSec(frames);
        PostProcess.ChangeColorGrading(volume, filter, hueShift, saturation, contrast, EasingPattern.SineInOut, seconds);
        isTintedForTime = false;
    }

    public void ActHDRActive(bool isOn) => Share.EventCameraManager.HDRActive(isOn);

    /// <summary>Switches the light for characters in front of a flat background, where there is no sun.</summary>
    public void ActLight2D(bool isOn)
    {
        if (!isOn)
        {
            PrefabManager.Del(Light2D);
            return;
        }
        ActLoadPrefab(Light2D, Light2DPath, PrefabAddSpace.Default);
        RootPosition.SetBaseTransform(Vector3.Zero, Quaternion.Identity);
    }

    public void DeleteAllMap() => MapModel.DeleteAll();

    /// <summary>Sets camera and light for a scenario in front of a flat background, or on a stage.</summary>
    public void ActOpenScenario(bool is2D)
    {
        ActSetBuc(is2D ? "BG2D" : "BG3D");
        ActLight2D(is2D);
        FigureFocus.IsOn = false;
        foreach (var volume in Enum.GetValues<PostProcessVolumeType>())
            PostProcess.SetActive(volume, PostProcessClass.DepthOfField, false);
    }

    void InitializeStage()
    {
        Locator.LoadCurrent();
        CameraSettings.InitCamera(currentCamera, PostProcess);
        TimeScale.Init(this);
    }

    void DestroyStage()
    {
        TimeScale.Fin();
        DeleteAllMap();
    }
}
