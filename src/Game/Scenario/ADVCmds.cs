using Nerith.Effect;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// Carries out a scenario's commands. It owns the interpreter, the variables and everything on the stage, and moves them in a fixed
/// order. Each family of commands adds a part of its own.
/// </summary>
public sealed partial class ADVCmds : Component, IUpdate
{
    Action<ADVCmds>? onFinish;
    MScenario? mScenario;

    public ADVCmds() => ScenarioExecutor = new ScenarioExecutor(this);

    /// <summary>None outside a scenario scene.</summary>
    public static ADVCmds? Reference => ADVShare.Reference?.AdvCmds;

    [Authored] public ADVShare Share { get; } = null!;

    /// <summary>Everything on the stage hangs below it.</summary>
    [Authored] public Scenode StageRoot { get; } = null!;

    public ADVScenarioCommonUI CommonUI => Share.AdvScenarioCommonUI;

    /// <summary>Every script gets a new one, so that nothing left over from the last can end its waits.</summary>
    public ScenarioExecutor ScenarioExecutor { get; private set; }

    public FlashVariable FlashVariable { get; } = new();

    public TextMode TextMode { get; set; } = new();

    public EffectManager EffectManager { get; private set; } = null!;

    /// <summary>Assets that are given back when the scene ends.</summary>
    public AssetScope LoadObjects { get; } = new();

    public bool IsPause { get; private set; }

    public int ScenarioID => Share.ScenarioData?.id ?? 0;

    public string Title => mScenario?.Name ?? "";

    public string Summary => mScenario?.Summary is { Length: > 0 } summary ? summary : EventMacroSettings.Instance.SUMMARY_NOTHING;

    public string ReplaceVariable(string text) => text.Contains('$') ? FlashVariable.Replace(text) : text;

    /// <summary>Holds the script until the action that this returns is called; for a row that does not wait, that does nothing.</summary>
    public Action Hold(WaitKind kind, bool waits = true)
    {
        if (!waits)
            return static () => { };
        var executor = ScenarioExecutor;
        executor.StartWait(kind);
        return () => executor.EndWait(kind);
    }

    /// <summary>False for a script without rows, and while another one runs.</summary>
    public bool ExecuteScenario(string? json, Action<ADVCmds>? finished)
    {
        if (ScenarioExecutor.CurrentStatus is ScenarioExecutor.Status.Launching or ScenarioExecutor.Status.Running)
            return false;
        onFinish = finished;
        var script = new JsonCommandList();
        script.Parse(json);
        ScenarioExecutor = new ScenarioExecutor(this);
        if (!ScenarioExecutor.Launch(script))
            return false;
        ActCameraDefault();
        SetScenarioData(Share.ScenarioData);
        SetAutoButtonUI();
        return true;
    }

    public void SetScenarioData(ScenarioData? data)
    {
        if (data is not null)
            mScenario = MasterData.GetMScenario(data.id);
    }

    public void EndScenario()
    {
        ScenarioExecutor.SkipExit();
        CommonUI.EndScenario();
        Pause(false);
        TimeScale.Reset();
        CharacterModel.StopAutoMouth();
        EndWaitTap();
        ScenarioExecutor.ResetWait();
        ScenarioExecutor.EndSelectWait();
        ShowSystemUI(true);
        // The next story is one that the player has not read yet.
        ScenarioDeviceSettings.IsFastMode = false;
        var finished = onFinish;
        onFinish = null;
        finished?.Invoke(this);
    }

    public void Update()
    {
        if (!Locator.IsReady || IsPause)
            return;
        waitCommand.Update();
        QuakeCommand.Update();
        UpdateCamera();
        CharacterModel.Update();
        MapModel.Update();
        PrefabManager.MoveUpdate();
        TimeScale.UpdateDelta(Time.Delta);
        CommonUI.OnUpdate();
        ScenarioExecutor.OnUpdate();
        if (ScenarioExecutor.IsScenarioDestroy)
            EndScenario();
    }

    /// <summary>Takes over the cast and the stages of an outing, behind a black screen.</summary>
    public void ReturnFromDateScene(CharacterModel characters, MapModel maps)
    {
        CharacterModel = characters;
        MapModel = maps;
        CommonUI.FadeAll.Cover(Color.Black);
    }

    protected override void OnCreate()
    {
        EffectManager = EffectManager.CreateInstance(Node.Scene!, null);
        Dialog.Instance.OnOpenDialog.Subscribe(_ => ShowSystemUI(true)).AddTo(this);
        Dialog.Instance.OnCloseDialog
            .Where(_ => IsActive && !IsInTimeline && ScenarioExecutor.CurrentStatus == ScenarioExecutor.Status.Running)
            .Subscribe(_ => ShowSystemUI(false)).AddTo(this);
    }

    protected override void OnStart()
    {
        InitializeStage();
        CommonUI.Presenter.MenuOnClick.Subscribe(MenuClick).AddTo(this);
    }

    protected override void OnDestroy()
    {
        TimeScale.Reset();
        DeleteAllCharacter();
        DestroyStage();
        DeleteSounds();
        ShowSystemUI(true);
        LoadObjects.Dispose();
        if (Auralis.SoundManager.IsExist)
            Auralis.SoundManager.Instance.AudioPlayer.SetStandbyMode(false);
    }
}
