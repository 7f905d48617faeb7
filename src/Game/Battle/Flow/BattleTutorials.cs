using Nerith.Battle.UI;
using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;
using Lines = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialGuideCharaDialogPresenter.Context>;

namespace Nerith.Battle;

/// <summary>The tutorials that the guide gives in a new player's first battle, and in the first battle with an assist.</summary>
sealed class BattleTutorials(BattleManager battle, BattleHud hud) : IDisposable
{
    const int AssistBattleId = GameDefine.BATTLE_ID_MAIN_QUEST_0_2;

    /// <summary>Seconds for which something is pointed at before a tap continues the tutorial.</summary>
    const float LookSeconds = 1;

    int choices;

    /// <summary>Whether the player can only touch the control at which the tutorial points.</summary>
    public bool IsGuarding { get; private set; }

    int Wave => battle.Context.BattleData.currentWaveNum;

    static bool IsFirstBattle => TutorialFlag.Instance.IsFlag(CustomFlag.Forced_FirstBattle);

    bool IsAssistBattle =>
        TutorialFlag.Instance.IsFlag(CustomFlag.NonForced_SelectAssist) && battle.Context.BattleId == AssistBattleId;

    /// <summary>Resets the tutorials for a new wave. A battle with tutorials begins in manual play at normal speed.</summary>
    public void StartWave()
    {
        choices = 0;
        if (Wave == 1 && (IsFirstBattle || IsAssistBattle))
            hud.HeaderMenuView.SetDefault();
    }

    /// <summary>
    /// Leaves out the tutorials of a wave that were given before the battle was cut short. The one on assists has also opened the menu.
    /// </summary>
    public void SkipTo(int choice)
    {
        choices = choice;
        if (IsAssistBattle && (Wave > 1 || choice > 0))
            hud.HeaderMenuView.SetButtonInteractable(true);
    }

    /// <summary>
    /// Gives the tutorial that is due, if any. Call it before each of the player's choices. Some tutorials go on during the
    /// choice.
    /// </summary>
    public IEnumerator<Wait> BattleTutorial(ICharacterStatus heroine)
    {
        IsGuarding = false;
        var choice = choices;
        choices++;
        var tutorial = (Wave, choice) switch
        {
            (1, 0) when IsFirstBattle => ShowFirstWaveTutorial(heroine),
            (2, 0) when IsFirstBattle => ShowBreakGaugeTutorial(),
            (2, 1) when IsFirstBattle => ShowSecondWaveTutorial(),
            (1, 0) when IsAssistBattle => ShowFriendTutorial(),
            _ => null
        };
        if (tutorial is not null)
            yield return Wait.For(tutorial);
    }

    /// <summary>
    /// Removes the tutorial's touch guard if it is still there. The guard lies on the header, which outlives the battle's
    /// scene.
    /// </summary>
    public void Dispose()
    {
        if (IsGuarding && Header.IsInstance)
            Header.Instance.EmphasisButton(null);
    }

    static Wait Say(Lines lines) =>
        Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(lines).Take(1));

    static Wait SayAndGoOn(Lines lines) =>
        Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(lines).Take(1));

    static IEnumerator<Wait> OnClick(Action? then)
    {
        yield return Wait.UnscaledSeconds(LookSeconds);
        yield return Wait.Until(static () => HudLooks.IsAnythingPressed);
        then?.Invoke();
    }

    IEnumerator<Wait> ShowFirstWaveTutorial(ICharacterStatus heroine)
    {
        battle.FillSP();
        hud.StatusView.RenderCharacters(heroine, isChangeActiveChara: true);
        hud.SkillMenuView.Init(battle.Context, heroine, heroine.Skills);
        yield return Say(TUTORIAL_GCSET_002_0);
        yield return Wait.For(OnClick(hud.SkillMenuView.EmphasisTimeLine()));
        yield return Say(TUTORIAL_GCSET_002_1);
        Guard(isDimmed: true);
        hud.SkillMenuView.EmphasisAttack(() => Lower(isDimmed: true));
        battle.Selector.CreateTutorialEmphasisPlate(true);
    }

    IEnumerator<Wait> ShowBreakGaugeTutorial()
    {
        DebugLog.Log(LogMode.Battle, "through tutorial : 2 - 0");
        yield return Say(TUTORIAL_GCSET_002_2);
        Guard(isDimmed: true);
        hud.SkillMenuView.EmphasisSkill(() =>
        {
            Lower(isDimmed: false);
            battle.Run(EmphasisBreakGauge());
        });
    }

    IEnumerator<Wait> EmphasisBreakGauge()
    {
        yield return Wait.UnscaledSeconds(LookSeconds);
        yield return Say(TUTORIAL_GCSET_002_3);
        battle.EnemyBars.SetBreakGaugeTutorialFlag(_ => battle.Selector.CreateTutorialEmphasisPlate(true));
        battle.EnemyBars.Show(null);
    }

    IEnumerator<Wait> ShowSecondWaveTutorial()
    {
        DebugLog.Log(LogMode.Battle, "through tutorial : 2 - 2");
        yield return SayAndGoOn(TUTORIAL_GCSET_002_6);
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogsWithWait(TUTORIAL_IPU_BATTLE_001).Take(1));
        Guard(isDimmed: true);
        hud.SkillMenuView.EmphasisSkill(() =>
        {
            Lower(isDimmed: true);
            battle.Run(DelayEmphasisSelectorPlate());
        });
    }

    IEnumerator<Wait> DelayEmphasisSelectorPlate()
    {
        yield return Wait.Until(() => battle.Selector.IsTutorialPlateActive);
        battle.Selector.CreateTutorialEmphasisPlate(true);
    }

    IEnumerator<Wait> ShowFriendTutorial()
    {
        yield return Say(TUTORIAL_GCSET_008_2);
        yield return Wait.For(OnClick(hud.SkillMenuView.EmphasisFriendAssist()));
        yield return SayAndGoOn(TUTORIAL_GCSET_008_3);
        hud.SkillMenuView.SelectAttack();
        hud.HeaderMenuView.SetButtonInteractable(true);
    }

    void Guard(bool isDimmed)
    {
        IsGuarding = true;
        Header.Instance.EmphasisTouchGuard(true);
        Header.Instance.EmphasisGuardActive(true, isDimmed);
    }

    /// <summary>
    /// Removes the copy of the button that has just been pressed. All touches are blocked until the next control is pointed
    /// at.
    /// </summary>
    void Lower(bool isDimmed)
    {
        Header.Instance.EmphasisButton(null);
        Guard(isDimmed);
    }
}
