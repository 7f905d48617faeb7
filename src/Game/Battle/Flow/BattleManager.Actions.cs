using Nerith.Battle.UI;

namespace Nerith.Battle;

// What is seen before, during and after each action.
public sealed partial class BattleManager
{
    /// <summary>In automatic play, one of this many normal attacks has its own camera shots.</summary>
    const int AttacksToCloseUp = 3;

    /// <summary>
    /// The highest speed at which normal attacks have their own shots. Above it, they would be too short to be seen.
    /// </summary>
    const float FastestCloseUp = 2;

    bool isMenuOpen;
    int automaticAttacks;

    SkillMenuView SkillMenu => hud.SkillMenuView;

    internal SelectorView Selector => registry.Get(() => new SelectorView(Context, hud.Binding));

    internal EnemyStatusBarView EnemyBars => registry.Get(() => new EnemyStatusBarView(Context, hud.Binding));

    RaidStatusBarView BossBar => registry.Get(() => new RaidStatusBarView(Context, hud.Binding));

    void ListEnemyBars() => hud.Binding.EnemyLocator =
        [.. from foe in Context.Enemies where foe.Status.IsAlive() && !foe.Status.Data.IsAccentHpBar select foe.Locator];

    void ShowEnemyBars()
    {
        ListEnemyBars();
        EnemyBars.Show(null);
        EnemyBars.RenderAttibuteIcon(true, null);
    }

    /// <summary>Shows the boss's plate, or without a boss the line that tells of ordinary enemies.</summary>
    void ShowBossBar()
    {
        if (hud.Binding.RaidLocator is not null)
            BossBar.Show(Context.RaidBattleLevel);
        else if (!Context.IsAgainstParty)
            hud.WaveTrick.Tell(Context.Status);
    }

    void StartTurn(TurnStarts turn)
    {
        hud.MissionPanelView.UpdateValue(Data);
        hud.HeaderMenuView.Turn(turn.Number);
    }

    /// <summary>Announces who acts next, once the player has closed the popup about a unit.</summary>
    IEnumerator<Wait> Announce(UnitPicked pick)
    {
        while (hud.Binding.StatusChangeView.IsOpen && !loop.IsRetire)
            yield return Wait.Frame;
        foreach (var character in Context.Characters)
            character.FindMiddle();
        if (!pick.IsRepeat)
            SkillMenu.Forecast.UpdateForecast(animate: true);
        hud.StatusView.RenderCharacters(pick.Actor, isChangeActiveChara: true);
        hud.HeaderMenuView.UpdateMenuView(pick.Actor);
    }

    /// <summary>
    /// Prepares the stage for a command. Everyday actions are filmed with both sides; for all others, only the characters
    /// involved stay visible.
    /// </summary>
    internal void Focus(CommandChosen chosen)
    {
        friendTeamLocator.SetActiveCursorAll(false);
        var (actor, input) = chosen;
        if (actor.IsDead())
            return;
        DebugLog.Log(LogMode.Battle, $"{actor.Data.Name}: {input.skill.Data.Name}");
        if (Context.IsAuto && actor.Team == Team.Friend && input.skill.Data.Type == SkillType.Normal)
            automaticAttacks++;
        Context.FilmsAttacks = automaticAttacks % AttacksToCloseUp == 0 && Time.Scale <= FastestCloseUp;
        var isEveryday = Context.IsEveryday(actor, input.skill);
        battleEffects.AreMarksShown = isEveryday;
        if (isEveryday)
        {
            waiting.ShowParty();
            Context.Characters.Show();
            ShowEnemyBars();
            return;
        }
        waiting.Stop();
        EnemyBars.Hide();
        friendTeamLocator.Assist!.Node.ActiveSelf = input.skill.Assist;
        Context.Assist?.Show(input.skill.Assist);
        foreach (var character in Context.Characters)
        {
            var hasPart = character.Status == input.user || Reaches(input, character.Status);
            character.Show(hasPart);
            if (hasPart && character.Status.Team == Team.Enemy)
                EnemyBars.Show(character.Locator);
        }
    }

    static bool Reaches(UseSkillInput input, ICharacterStatus unit) => unit == input.selectedTarget
        || input.skill.Data.Effects.Any(effect => effect.Range == SkillEffectRangeType.All && (unit.Team == input.user.Team
            ? effect is { Target: SkillEffectTargetType.Proponent, Type: not SkillEffectType.SPRecover }
            : effect.Target == SkillEffectTargetType.Opponent));

    IEnumerator<Wait> Execute(ActionExecuted action)
    {
        if (loop.IsRetire || loop.Result == BattleResult.Lose || loop.Result == BattleResult.Win && Data.IsWaveEnd)
            hud.HeaderMenuView.ForceHide();
        yield return Wait.For(Play(action.Commands));
        yield return Wait.For(TellFailedAction());
    }

    void Settle(ActionDone done)
    {
        hud.MissionPanelView.UpdateValue(Data);
        ListEnemyBars();
        EnemyBars.RenderTarget();
        ShowBossBar();
        SkillMenu.Forecast.UpdateForecast(animate: true);
        foreach (var foe in Context.Enemies.Where(static foe => foe.Status.IsDead()))
            enemyTeamLocator.SetActiveEffect(foe.Locator.Index, false);
        Context.GetCharacter(done.Actor)!.ResetPositionAndRotation(false);
        friendTeamLocator.Assist!.Node.ActiveSelf = false;
        if (done.Result != BattleResult.Default)
            EnemyBars.Hide();
    }

    void OnSwitchAutoMode(bool isOnSkillOff)
    {
        if (isOnSkillOff && Step is CommandWanted)
            waiting.ShowParty();
    }

    void OnSwitchMenu(bool isOpen)
    {
        isMenuOpen = isOpen;
        if (isOpen)
            battleCamera.Stop();
        else
            battleCamera.Restart();
        waiting.Pause(isOpen);
    }

    /// <summary>Gives the battle up. It ends as lost when the present action has been shown.</summary>
    void Retire()
    {
        loop.Retire();
        SkillMenu.Hide(true);
        EnemyBars.Hide();
        hud.HeaderMenuView.ForceHide();
    }
}
