using Nerith.Effect;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// Executes the commands of a scenario. It owns the interpreter, the variables and everything on the stage, and updates
/// them in a fixed order. The other files of this class each serve one family of commands.
/// </summary>
public sealed partial class ADVCmds : Component, IUpdate
{
    /// <summary>The most steps of unseen rows in a frame, so that the title card goes on moving.</summary>
    const int MostUnseenSteps = 30;

    Action<ADVCmds>? onFinish;
    MScenario? mScenario;

    public ADVCmds() => ScenarioExecutor = new ScenarioExecutor(this);

    /// <summary>The host of the running scenario; null outside a scenario scene.</summary>
    public static ADVCmds? Reference => ADVShare.Reference?.AdvCmds;

    [Authored] public ADVShare Share { get; } = null!;

    /// <summary>The parent of everything on the stage.</summary>
    [Authored] public Scenode StageRoot { get; } = null!;

    public ADVScenarioCommonUI CommonUI => Share.AdvScenarioCommonUI;

    /// <summary>
    /// The interpreter of the running script. Every script gets a new one, so that callbacks from the last script cannot
    /// end its waits.
    /// </summary>
    public ScenarioExecutor ScenarioExecutor { get; private set; }

    public FlashVariable FlashVariable { get; } = new();

    public TextMode TextMode { get; set; } = new();

    public EffectManager EffectManager { get; private set; } = null!;

    /// <summary>How far the player has read.</summary>
    public StoryBookmark Bookmark { get; set; } = StoryBookmark.None;

    /// <summary>Whether rows run unseen and take no time, until the line at which the player has left the story.</summary>
    public bool IsCatchingUp => Bookmark.IsCatchingUp;

    /// <summary>Assets that are released when the scene ends.</summary>
    public AssetScope LoadObjects { get; } = new();

    public bool IsPause { get; private set; }

    /// <summary>Whether the last story has ended before its last row: the player has skipped the rest.</summary>
    public bool WasCutShort { get; private set; }

    public int ScenarioID => Share.ScenarioData?.id ?? 0;

    public string Title => mScenario?.Name ?? "";

    public string Summary =>
        mScenario?.Summary is { Length: > 0 } summary ? summary : EventMacroSettings.Instance.SUMMARY_NOTHING;

    public string ReplaceVariable(string text) => text.Contains('$') ? FlashVariable.Replace(text) : text;

    /// <summary>
    /// Holds the script until the returned action is called. For a row that does not wait, the returned action does
    /// nothing. Unseen rows always wait, because the pauses that keep their effects in order take no time.
    /// </summary>
    public Action Hold(WaitKind kind, bool waits = true)
    {
        if (!waits && !IsCatchingUp)
            return static () => { };
        var executor = ScenarioExecutor;
        executor.StartWait(kind);
        return () => executor.EndWait(kind);
    }

    /// <summary>Starts a script; false if it has no rows or if another one is running.</summary>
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
        WasCutShort = !ScenarioExecutor.IsScenarioDestroy;
        Bookmark = StoryBookmark.None;
        ScenarioExecutor.SkipExit();
        CommonUI.EndScenario();
        Pause(false);
        TimeScale.Reset();
        CharacterModel.StopAutoMouth();
        EndWaitTap();
        ScenarioExecutor.ResetWait();
        ScenarioExecutor.EndSelectWait();
        ShowSystemUI(true);
        // The next story may be new to the player, so it does not start fast.
        ScenarioDeviceSettings.IsFastMode = false;
        var finished = onFinish;
        onFinish = null;
        finished?.Invoke(this);
    }

    public void Update()
    {
        // Unseen rows that wait for nothing but the next frame need none.
        int row;
        var steps = 0;
        do
        {
            if (!Locator.IsReady || IsPause)
                return;
            row = ScenarioExecutor.CurrentRow;
            Step();
        }
        while (IsCatchingUp && ScenarioExecutor.CurrentRow != row && ++steps < MostUnseenSteps);
        CharacterModel.FaceCamera(currentCamera.Transform);
    }

    void Step()
    {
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

    /// <summary>Takes back the characters and stages that an outing has borrowed, behind a black screen.</summary>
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
