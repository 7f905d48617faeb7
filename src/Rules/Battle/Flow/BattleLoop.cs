using Nerith.Battle.Algo;
using Trigger = Nerith.Battle.SkillPassiveTriggerType;

namespace Nerith.Battle;

/// <summary>
/// A whole battle: its waves, their turns and every action. It stops at each <see cref="BattleStep"/> for as long as
/// its driver likes, so it is the same battle whether it is drawn or not.
/// </summary>
public sealed class BattleLoop(IBattleContext context)
{
    public const int MaxTurnNum = 999;

    readonly AlgoManager algoManager = new(context);
    readonly TurnOrder order = new();
    BattleResult result;
    ICharacterStatus? lastFriendCharacter, acting;
    List<ICharacterStatus> standingFoes = [];
    bool isWaveFirstMove, isTurnFirstMove, useTurn, hasActed;

    /// <summary>
    /// Chooses an enemy's command. If this is null or returns null, <see cref="AlgoManager"/> chooses.
    /// </summary>
    public Func<ICharacterStatus, UseSkillInput?>? EnemyInput { get; set; }

    /// <summary>
    /// Called with the error of a rule. The error ends the action, and what the action had done by then stays. Without
    /// a handler it ends the battle, so that tests and tools see it.
    /// </summary>
    public Action<UseSkillInput, Exception>? ActionFailed { get; set; }

    /// <summary>How the wave stood after the last action.</summary>
    public BattleResult Result => IsRetire || context.IsTurnOver ? BattleResult.Lose : result;

    public bool IsRetire { get; private set; }

    /// <summary>
    /// The units that act from now on, beginning with the present one: the rest of this turn, then all of the next. For the next turn they
    /// are sorted by the speeds that they will have by then, as some of what raises or lowers a speed ends after a number of actions.
    /// </summary>
    public IEnumerable<ICharacterStatus> Ahead
    {
        get
        {
            List<ICharacterStatus> rest = acting is null ? [.. order.Ahead] : [acting, .. order.Ahead];
            var next = context.Status.Characters.OrderByDescending(unit => unit.Params.SPD.After(
                hasActed ? rest.Skip(1).Count(other => other == unit) : rest.Count(other => other == unit)));
            return rest.Concat(next).Where(static unit => unit.IsAlive());
        }
    }

    BattleData Data => context.BattleData;
    bool IsOpen => Result == BattleResult.Default;

    /// <summary>Gives up. An action that is being shown is finished; no other begins.</summary>
    public void Retire() => IsRetire = true;

    /// <summary>When both sides fall together, the friends have lost.</summary>
    public BattleResult GetBattleResult()
    {
        if (IsWiped(context.Status.Friends))
            return BattleResult.Lose;
        return IsWiped(context.Status.Enemies) ? BattleResult.Win : BattleResult.Default;
    }

    /// <summary>
    /// Plays the battle step by step, from the wave after the current one. The last step is the only one that is an
    /// ending.
    /// </summary>
    public IEnumerable<BattleStep> Run()
    {
        while (!Data.IsWaveEnd && Result != BattleResult.Lose)
        {
            OpenWave();
            yield return new WaveOpens(Data.currentWaveNum, Data.FoughtWave);

            // Other players may have felled a raid's boss already.
            result = GetBattleResult();
            while (IsOpen)
                foreach (var step in Turn())
                    yield return step;
            if (Result == BattleResult.Win)
                yield return new WaveWon(Data.currentWaveNum);
        }
        yield return Result == BattleResult.Lose ? new BattleLost(ReasonOfDefeat()) : new BattleWon(Victor());
    }

    Defeat ReasonOfDefeat()
    {
        if (context.IsTurnOver)
            return Defeat.TurnLimit;
        return IsRetire ? Defeat.Retired : Defeat.Wiped;
    }

    static bool IsWiped(ITeamStatus team) => Array.TrueForAll(team.Statuses, static unit => unit.IsDead());

    /// <summary>
    /// Who celebrates the victory: the friend who acted last, or the first who stands. The fallen have their turns too,
    /// and poison may win the battle after one of them.
    /// </summary>
    ICharacterStatus? Victor() =>
        lastFriendCharacter is { HP: 0 } ? Data.friends.GetIsAliveCharacters().First() : lastFriendCharacter;

    void OpenWave()
    {
        Data.currentWaveNum++;
        context.Status = new BattleStatus(Data.friends, Data.FoughtWave.enemies, Data.assist);
        result = BattleResult.Default;
        standingFoes = StandingFoes();
        isWaveFirstMove = true;
        acting = null;
        order.Clear();
    }

    IEnumerable<BattleStep> Turn()
    {
        Data.currentTurnNum++;
        if (Data.currentTurnNum > MaxTurnNum)
        {
            context.AutoType = AutoType.Off;
            context.IsTurnOver = true;
        }
        yield return new TurnStarts(Data.currentTurnNum);

        order.Begin(context.Status.Characters);
        isTurnFirstMove = true;
        useTurn = true;
        while (IsOpen && !order.IsEmpty)
            foreach (var step in Action())
                yield return step;
        if (!IsOpen)
            yield break;

        yield return new TurnCompleted(Data.currentTurnNum);
        result = GetBattleResult();
    }

    IEnumerable<BattleStep> Action()
    {
        var standing = Array.FindAll(Data.friends, static friend => friend.IsAlive());
        var actor = order.Pick();
        (acting, hasActed) = (actor, false);
        yield return new UnitPicked(actor, IsRepeat: !useTurn);

        var hpBefore = EnemyHP();
        var damageBefore = Data.raidDamage;

        var ticks = new SerialViewCommand
        {
            actor.Events.CharacterInputBeginEffect.Execute(),
            actor.Events.CharacterInputBegin.Execute()
        };
        CountLosses(hpBefore, damageBefore);
        if (ticks.Count > 0)
            yield return new PlayCommands(ticks);

        var passives = new SerialViewCommand();
        if (isWaveFirstMove)
        {
            var isFirstWave = Data.currentWaveNum == 1;
            if (isFirstWave)
                RaisePassives(passives, Trigger.Always, Trigger.Within);
            yield return new WaveFirstMove(actor, isFirstWave);
        }
        if (isTurnFirstMove)
            RaisePassives(passives, Trigger.After);
        isWaveFirstMove = false;
        isTurnFirstMove = false;
        if (passives.Count > 0)
            yield return new PlayCommands(passives);

        UseSkillInput input;
        if (actor.Team == Team.Enemy)
        {
            input = EnemyInput?.Invoke(actor) ?? algoManager.GetEnemiesInput(actor);
            algoManager.ClearEnemiesInput(actor);
        }
        else
        {
            var question = Ask(actor);
            var automatic = algoManager.GetFriendAutoInput(actor);
            if (!IsRetire)
                yield return question;
            input = question.Chosen ?? automatic.Input;
            lastFriendCharacter = actor;
        }
        if (IsRetire)
            yield break;
        yield return new CommandChosen(actor, input);

        var (hpAtCommand, dealt) = (EnemyHP(), Data.totalDamage);
        var commands = ExecuteInputs(actor, input, out var isReflection);
        CountLosses(hpBefore, damageBefore);
        // Blows that hurt a broken enemy more are not among the figures, but the player sees them too.
        Data.totalDamage = Math.Max(Data.totalDamage, dealt + hpAtCommand - EnemyHP());
        yield return new ActionExecuted(actor, input, commands);

        Data.deadNum += standing.Count(static friend => friend.IsDead());
        if (Result == BattleResult.Win && Data.IsWaveEnd)
            Data.RecordFinishingBlow(actor, input, isReflection);
        yield return new ActionDone(actor, Result);
    }

    void RaisePassives(SerialViewCommand commands, params ReadOnlySpan<Trigger> triggers)
    {
        foreach (var friend in Data.friends)
            foreach (var trigger in triggers)
                commands.Add(friend.ApplyPassive(Data.currentTurnNum, trigger, Data.friends));
    }

    CommandWanted Ask(ICharacterStatus friend)
    {
        var canAct = friend.Actionability() && friend.IsAlive();
        if (canAct)
            AlgoManager.Foresee(context.Status);
        var canChoose = canAct && !context.IsAuto;
        if (canChoose)
            foreach (var skill in friend.Skills)
            {
                if (skill.Data.HasEffect(SkillEffectType.Resurrection))
                    skill.Data.TargetCondition = SkillTargetConditionType.Always;
                skill.Selectable = SkillTargetUtility.HasTarget(context.Status, friend, skill.Data);
            }
        return new(friend, canChoose, context.Status);
    }

    SerialViewCommand ExecuteInputs(ICharacterStatus actor, UseSkillInput input, out bool isReflection)
    {
        var mirror = input.selectedTarget?.States is { } states && states.HavingStateByType(StateType.Reflection)
            ? states
            : null;
        var broken = Array.FindAll(context.Status.Enemies.Statuses, CharacterStatusExtensions.IsBroken);
        var commands = new SerialViewCommand
        {
            actor.Events.TurnBegin.Execute(),
            Act(input),
            Scatter(context.Status.Enemies.Statuses),
            new CameraCrossFade(IsNormalAttack: input.skill.Data.Type == SkillType.Normal)
        };

        if (Array.Exists(context.Status.Enemies.Statuses, enemy => enemy.IsAlive() && enemy.IsBroken() && !broken.Contains(enemy)))
            AlgoManager.AnswerBreak(context.Status);
        if (standingFoes.Exists(CharacterStatusExtensions.IsDead))
            commands.Add(AlgoManager.AnswerFall(context.Status, actor));
        standingFoes = StandingFoes();

        // A stance that is gone has spent its last use on this hit.
        isReflection = mirror is not null
            && (mirror.GetStates().OfType<Retaliation>().LastOrDefault()?.IsReflect ?? true);
        result = GetBattleResult();
        if (IsOpen && context.AutoType != AutoType.On_SkillOn)
            commands.Add(SetCharacterVisibility.All);
        commands.Add(actor.Events.TurnEnd.Execute());

        hasActed = useTurn;
        if (!useTurn)
        {
            // An assist leaves her the action, but by now others may be faster.
            order.PutBack(actor);
            acting = null;
        }
        TrimHP(context.Status.Friends);
        TrimHP(context.Status.Enemies);
        return commands;
    }

    IViewCommand Act(UseSkillInput input)
    {
        try
        {
            return input.Execute(context, out useTurn);
        }
        catch (Exception error) when (ActionFailed is not null)
        {
            useTurn = true;
            ActionFailed(input, error);
            return ViewCommand.Null;
        }
    }

    /// <summary>When the last boss falls, so do all that it leaves behind: the battle is decided.</summary>
    static ParallelViewCommand Scatter(ICharacterStatus[] enemies)
    {
        var bosses = Array.FindAll(enemies, static enemy => enemy.IsBoss());
        return bosses.Length > 0 && Array.TrueForAll(bosses, static boss => boss.IsDead())
            ? new([.. enemies.Where(static enemy => enemy.IsAlive()).Select(static enemy => enemy.SubtractHP(enemy.HP, null).command)])
            : [];
    }

    List<ICharacterStatus> StandingFoes() => [.. context.Status.Enemies.Statuses.GetIsAliveCharacters()];

    int EnemyHP() => context.Status.Enemies.Statuses.Sum(static enemy => enemy.HP);

    /// <summary>
    /// Counts the HP that the enemies have lost since the action began. Hits are counted by their figures; what poison,
    /// retaliation and the like have taken is added here, or a raid's boss would fall in this battle and live on in the
    /// others.
    /// </summary>
    void CountLosses(int hpBefore, int damageBefore) =>
        Data.raidDamage = Math.Max(Data.raidDamage, damageBefore + hpBefore - EnemyHP());

    /// <summary>A maximum that sinks takes the HP above it along, but fells nobody.</summary>
    static void TrimHP(ITeamStatus team)
    {
        foreach (var unit in team.Statuses)
            unit.HP = Math.Min(unit.HP, Math.Max(1, unit.Params.MaxHP.Value));
    }
}
