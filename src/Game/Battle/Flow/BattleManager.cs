using Nerith.Battle.UI;
using Nerith.Effect;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// Runs a battle from the opening of its scene to its end. The <see cref="BattleLoop"/> of the rules decides what happens,
/// step by step; for each step the manager has a routine that shows it or asks the player.
/// </summary>
public sealed partial class BattleManager : Component, ISceneInitializedHandler
{
    const string LoadError = "読み込みエラーが発生しました";

    static readonly string[] CommonEffects =
    [
        TeamLocator.CursorEffect, "UI_19_Get_Treasure_Line", "CMN_0202_StatusUp_Offense", "CMN_0210_Stun_Lv1",
        "CMN_0110_Disappear_E", "CMN_0410_Warp_Lv1", "CMN_0410_WarpEnd_Lv1",
        // Brings the textures that all skills share. Loading them during the first skill would take too long.
        "SKL_0000_Cleave"
    ];

    [Authored] readonly BattleCamera battleCamera = null!;
    [Authored] readonly TeamLocator friendTeamLocator = null!, enemyTeamLocator = null!;
    [Authored] readonly BattleHud hud = null!;
    [Authored] readonly BattleEffects battleEffects = null!;
    [Authored] readonly WaveDirector waveDirector = null!;
    [Authored] readonly Scenode ruleTransition = null!;

    readonly IViewCommandPlayer viewCommandPlayer = new ViewCommandPlayer();
    readonly TypedRegistry registry = new();
    BattleData? received;
    BattleLoop loop = null!;
    IEnumerator<BattleStep> steps = null!;
    Arena arena = null!;
    BodyLoader bodies = null!;
    WaitingPoses waiting = null!;
    BattleTutorials tutorials = null!;

    /// <summary>
    /// Whether the battle has ended without victory or defeat. Whoever sets this also leads the player out of the scene.
    /// </summary>
    bool isBrokenOff;

    /// <summary>1 if the battle is resumed that the server has kept from an earlier start.</summary>
    public int RetryFlag { get; set; }

    public IBattleDataProvider Provider { get; set; } = new BattleDataProvider();

    /// <summary>Set when the scene has been initialized.</summary>
    public BattleContext Context { get; private set; } = null!;

    /// <summary>The step that is being shown. Null before the first wave.</summary>
    public BattleStep? Step { get; private set; }

    BattleData Data => Context.BattleData;

    bool IsRankedMatch => Context.BattleType == BattleType.PvP;

    public void OnInitialized() => Run(Begin());

    protected override void OnDestroy()
    {
        AppContext.Dispose();
        if (Context is null)
            return;
        Time.Scale = 1;
        arena.Dispose();
        bodies.Dispose();
        tutorials.Dispose();
        registry.Dispose();
        Context.Dispose();
        LocalUser.Instance.UpdateTimezone(GameDefine.eTimezoneTypes.NONE);
        if (received is null)
            return;
        // The record stays as it is: the game may be ending in the midst of the battle, which is then resumed from it.
        Chance.Game.State = ResumeSettings.Instance.RandomState.Value;
        received.Dispose();
    }

    static bool IsTalvane(ICharacterStatus unit) => unit.Data.PrefabName.Contains(BattleCharacter.WingedCostume);

    IEnumerator<Wait> Begin()
    {
        var battle = Run(OnAwake());
        yield return Wait.For(battle);
        if (battle.HasFailed && !isBrokenOff)
            yield return Wait.For(BreakOff(Step is null ? LoadError : "問題が発生しました"));
    }

    IEnumerator<Wait> OnAwake()
    {
        SetUp();
        yield return Wait.For(Fetch());
        if (received is null)
            yield break;
        if (!TakeUpMoves())
        {
            // The attempt has changed the units.
            received.Dispose();
            received = null;
            yield return Wait.For(Fetch());
            if (received is null)
                yield break;
        }
        ResumeSettings.Instance.RandomState.Value = Chance.Game.State;
        Chance.Game.Seed(Data.seed);
        hud.HeaderMenuView.WaveNum = Data.waveDatas.Length;
        hud.MissionPanelView.Initialize(Data);
        yield return Wait.For(WaveLoop());
    }

    /// <summary>
    /// Gets the battle from the server. If the start is refused, the provider tells the player and changes the scene.
    /// </summary>
    IEnumerator<Wait> Fetch()
    {
        yield return Wait.For(Provider.Get(Context).Do(data => received = data)
            .Catch(static (ResStatusException _) => Observable.Empty<BattleData>()));
        if (received is null)
            yield break;
        Context.BattleData = received;
        Data.friends = [.. Data.friends.Where((_, slot) => !Context.IsCharaNone.ElementAtOrDefault(slot))];
        Context.Kind.Complete(Data, StoredBattle.Data);
        loop = new BattleLoop(Context)
        {
            EnemyInput = enemy => BattleDevopts.Instance.FollowsGraphs ? Context.GetCharacter(enemy)?.Input() : null,
            ActionFailed = TakeActionError
        };
        Context.Ahead = () => loop.Ahead;
        steps = loop.Run().GetEnumerator();
        journal = new() { Seed = Data.seed };
    }

    void SetUp()
    {
        Context = new BattleContext
        {
            BattleCamera = battleCamera,
            Hud = hud,
            Effects = battleEffects,
            RuleTransition = ruleTransition,
            FriendTeamLocator = friendTeamLocator,
            EnemyTeamLocator = enemyTeamLocator,
            Retire = Retire,
            BattleType = StoredBattle.Type,
            BattleId = StoredBattle.Id,
            DeckId = ChosenParty.DeckNo,
            IsCharaNone = ChosenParty.LeftOut,
            RetryFlag = RetryFlag,
            DiscovererFollowCode = QuestKind.Raid.Discoverer,
            RaidBattleLevel = StoredBattle.Type == BattleType.Raid ? QuestKind.Raid.Difficulty : 0
        };
        arena = new Arena(Context);
        bodies = new BodyLoader(Context, this);
        waiting = new WaitingPoses(Context, Node);
        tutorials = new BattleTutorials(this, hud);
        Context.CreateWaitObject = waiting.ShowParty;
        hud.Stage.OnClickAsObservable().Subscribe(_ => TouchStage(isHeld: false)).AddTo(this);
        hud.Stage.OnLongPressAsObservable().Subscribe(_ => TouchStage(isHeld: true)).AddTo(this);
        battleEffects.Init(Context);
        hud.HeaderMenuView.Init(Context, OnSwitchAutoMode, OnSwitchMenu);
        var effects = EffectManager.CreateInstance();
        friendTeamLocator.Init(effects);
        enemyTeamLocator.Init(effects);
        enemyTeamLocator.IsPvP = Context.IsAgainstParty;
    }

    IEnumerator<Wait> WaveLoop()
    {
        yield return Wait.For(LoadBattle());
        if (!isBrokenOff)
            yield return Wait.For(PlayEntrance());
        using var back = BackButtonManager.RegisterBackAction(SkillSelectBackButton);
        if (!isBrokenOff && position is not null)
            yield return Wait.For(ReturnTo(position));
        // A battle that is taken up stands at a command already.
        for (var isAtStep = position is not null; !isBrokenOff && (isAtStep || MoveOn()); isAtStep = false)
        {
            Step = steps.Current;
            if (!isAtStep)
                NoteMove(Step);
            var showing = Run(Show(Step));
            yield return Wait.For(showing);
            if (showing.HasFailed && Step is BattleWon or BattleLost)
                yield return Wait.For(BreakOff("バトルの結果を表示できませんでした"));
            // Whoever reads the menu misses nothing, and auto play goes on as it was.
            while (isMenuOpen)
                yield return Wait.Frame;
        }
        if (hasRuleFailed)
            yield return Wait.For(LeaveBroken());
    }

    IEnumerator<Wait> Show(BattleStep step) => step switch
    {
        WaveOpens wave => OpenWave(wave),
        TurnStarts turn => AtOnce(() => StartTurn(turn)),
        UnitPicked pick => Announce(pick),
        PlayCommands play => Play(play.Commands),
        WaveFirstMove first => PlayFirstMove(first),
        CommandWanted wanted => GetFriendsInput(wanted),
        CommandChosen chosen => AtOnce(() => Focus(chosen)),
        ActionExecuted action => Execute(action),
        ActionDone done => AtOnce(() => Settle(done)),
        TurnCompleted => UpdateRaid(),
        WaveWon won => hud.HeaderMenuView.SetBoxNum(Data.GetTotalBoxNums(won.Number), true),
        BattleWon won => Win(won.LastFriend),
        BattleLost => Lose(),
        _ => throw new NotSupportedException($"Nothing shows the step {step.GetType().Name}.")
    };

    static IEnumerator<Wait> AtOnce(Action action)
    {
        action();
        yield break;
    }

    IEnumerator<Wait> Play(IViewCommand commands) => viewCommandPlayer.Play(commands, new(Context));

    /// <summary>Loads everything for the first wave at the same time, behind the loading screen.</summary>
    IEnumerator<Wait> LoadBattle()
    {
        Loading.Instance.Show(LoadingType.Tips);
        PlayBGM(FirstWave.bgmName);
        Routine[] loads =
        [
            Run(LoadArena()),
            Run(bodies.PlayerLoad()),
            Run(bodies.LoadVoiceBank()),
            Run(bodies.Fetch(FirstWave.enemies)),
            Run(waiting.CreateWaitObjectList()),
            Run(Preload(Data.friends.Any(IsTalvane) ? [.. CommonEffects, BattleCharacter.WingEffect] : CommonEffects))
        ];
        for (var done = 0; done < loads.Length; done = loads.Count(static load => load.IsDone))
        {
            Loading.Instance.SetLoadProgress(done, loads.Length);
            yield return Wait.Frame;
        }
        Loading.Instance.SetLoadProgress(loads.Length, loads.Length);
        Warmup.Request(bodies.Models);
        yield return Wait.Frame;
        // Loading models leaves much unused memory. The loading screen still hides the pause that releasing it takes.
        UnusedMemory.Release();
        yield return Wait.For(ResourceLoadError());
    }

    IEnumerator<Wait> LoadArena()
    {
        yield return Wait.For(arena.Show(FirstWave));
        yield return Wait.For(StageWarmup.Picture(battleCamera.CameraSR));
    }

    IEnumerator<Wait> Preload(IEnumerable<string> effects)
    {
        var resources = EffectResourcesManager.Instance;
        yield return Wait.For(resources.PreloadBin(effects.Where(static name => EffectPathManager.Instance.GetAddress(name) != ""))
            .Do(name => resources.ReferenceWhileAlive(name, Node)));
    }

    IEnumerator<Wait> ResourceLoadError()
    {
        if (!bodies.IsResourceLoadError)
            yield break;
        yield return Wait.For(BreakOff(LoadError));
    }

    /// <summary>
    /// Tells the player of a failure and returns to the title. The server keeps the battle, and the home screen offers to
    /// resume it.
    /// </summary>
    IEnumerator<Wait> BreakOff(string reason)
    {
        isBrokenOff = true;
        yield return Dialog.WaitForNotice(Word.ERROR_TITLE, reason + "\n タイトルに戻ります ");
        LevelManager.Instance.ResetToFirstScene();
    }
}
