using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The root of all units, for callers that only pass them on.</summary>
public abstract class CharacterStatusBase;

/// <summary>A unit in a battle: its HP and break gauge, its parameters, and the states, buffs and passives on it.</summary>
public sealed partial class CharacterStatus : CharacterStatusBase, ICharacterStatus
{
    const int StateCapacity = 12;

    /// <summary>The share of its maximum HP from which a hit staggers a unit.</summary>
    const float HeavyHit = 0.4f;

    /// <summary>The most that a helper takes of a break gauge. She costs no turn, so breaking stays the party's own work.</summary>
    static readonly Permillage helpersShare = new(400);

    readonly IDisposable disposables;
    IDisposable breakCount = Subscription.Empty;
    int wornByHelper;

    /// <param name="damage">HP that the unit has lost before this battle, as a raid's boss may have.</param>
    public CharacterStatus(Team team, int order, CharacterData data, IRandom random, int damage = 0)
        : this(team, order, data, new Params(data), random)
    {
        HP = Math.Clamp(Params.MaxHP.Value - damage, 0, Params.MaxHP.Value);
        if (team == Team.Enemy)
        {
            BreakPoint = data.InitialMaxBreakPoint;
            CurrentMaxBreakPoint = data.InitialMaxBreakPoint;
        }
        foreach (var skill in Skills)
            skill.SP = Params.ISP.Value;
    }

    /// <summary>
    /// Takes the place of a fresh unit, as a snapshot describes it. An enemy keeps the HP that the server gave it.
    /// </summary>
    public CharacterStatus(ICharacterStatus status, CharaSerialize chara, bool isFriend)
        : this(status.Team, status.Order, status.Data, status.Params, status.Random)
    {
        HP = isFriend ? chara.HP : status.HP;
        BreakPoint = status.BreakPoint;
        CurrentMaxBreakPoint = status.CurrentMaxBreakPoint;
        EnemyPassive = status.EnemyPassive;
        foreach (var (skill, sp) in Skills.Zip(chara.SP))
            skill.SP = sp;
        foreach (var buff in chara.Buffs.Where(static buff => buff.Rate != 0))
            AddBuff.AddBuffImmediately(buff.IsBuff, this, buff.Id, buff.Type, new(buff.Rate), buff.Turn);
    }

    CharacterStatus(Team team, int order, ICharacterData data, IParams parameters, IRandom random)
    {
        (Team, Order, Data, Params, Random) = (team, order, data, parameters, random);
        Skills = Array.ConvertAll(data.Skills, static ICharacterSkill (skill) => new CharacterSkill(skill));
        disposables = Array.ConvertAll(Skills, static skill => skill.CoolTime).ObserveAll(this)
            .And(this.Subscribe(Params))
            .And(this.Subscribe(Resists));
    }

    public Team Team { get; private set; }
    public int Order { get; }
    public ICharacterData Data { get; }
    public ICharacterSkill[] Skills { get; }
    public IParams Params { get; }
    public StateController States { get; } = new(StateCapacity);
    public IResists Resists { get; } = new Resists();
    public int HP { get; set; }
    public bool OverMode { get; set; }
    public eElementType ELM => Data.Element;
    public ICharacterEvent Events { get; } = new CharacterEvent();
    public ICharacterDelegate Delegates { get; } = new CharacterDelegate();
    public IRandom Random { get; }
    public bool BadStateDead { get; set; }
    public StateType DeadState { get; set; }
    public FriendAssistType AssistType { get; set; } = FriendAssistType.None;
    public int BreakPoint { get; set; }
    public int CurrentMaxBreakPoint { get; set; }
    public IReadOnlyTurnBasedDuration? BreakDuration { get; set; }
    public EnemyPassive EnemyPassive { get; set; } = new();

    public void SetTeam(Team team) => Team = team;

    public OperationResult AddHP(int hp)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(hp);
        var before = HP;
        HP = (int)Math.Min((long)before + hp, Params.MaxHP.Value);
        return new(before, HP, reflesh: false, before == 0 && HP > 0 ? Revive() : Recovery(before));
    }

    public OperationResult SubtractHP(int hp, ICharacterStatus? user, IBattleContext? context = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(hp);
        var before = HP;
        HP = Math.Clamp(before - hp, 0, Params.MaxHP.Value);
        return new(before, HP, reflesh: false, HitCommand(before, context is null ? null : user));
    }

    public OperationResult SubtractBreakPoint(int breakPoint, ICharacterStatus? user)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(breakPoint);
        if (this.IsBroken())
            return new(0, 0, reflesh: false, ViewCommand.Null);

        if (user is { AssistType: not FriendAssistType.None })
        {
            breakPoint = Math.Min(breakPoint, Math.Max(0, helpersShare.Of(CurrentMaxBreakPoint) - wornByHelper));
            wornByHelper += breakPoint;
        }
        var before = BreakPoint;
        BreakPoint = Math.Clamp(before - breakPoint, 0, CurrentMaxBreakPoint);
        if (BreakPoint > 0 || this.IsDead())
            return new(before, BreakPoint, reflesh: false, ViewCommand.Null);

        var shown = Break();
        shown.Add(new ShowNumberText(this, breakPoint, NumberEffect.Break, User: user));
        return new(before, CurrentMaxBreakPoint, reflesh: true, shown);
    }

    public IViewCommand AddSP(int sp)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(sp);
        foreach (var skill in Skills)
            Charge(skill, sp);
        return ViewCommand.Null;
    }

    public IViewCommand SubtractSP(int sp, ICharacterSkill skill)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(sp);
        Charge(skill, -sp);
        return ViewCommand.Null;
    }

    public IViewCommand Rise()
    {
        if (!this.IsBroken())
            return ViewCommand.Null;
        BreakDuration = null;
        return EndBreak();
    }

    public void Dispose()
    {
        Subscription.DisposeAll(Events, Delegates, States, disposables, breakCount, Params);
        EnablePassiveList.Clear();
        BreakDuration = null;
    }

    public override string ToString() => Data.Name;

    static void Charge(ICharacterSkill skill, int sp) => skill.SP = Math.Clamp(skill.SP + sp, 0, skill.Data.SP);

    PlayMotion Revive()
    {
        BadStateDead = false;
        DeadState = StateType.None;
        // Who fell with an empty gauge would seem to be broken, and yet act.
        if (!this.IsBroken())
            BreakPoint = CurrentMaxBreakPoint;
        return new(this, this.IsFainting() ? CharacterAnimation.WakeUpFainting : CharacterAnimation.WakeUp);
    }

    /// <param name="striker">Null if nobody is to be shown as the one who felled the unit.</param>
    IViewCommand HitCommand(int before, ICharacterStatus? striker)
    {
        if (before == 0)
            return ViewCommand.Null;
        return HP > 0 ? Flinch(before - HP) : KnockOut(striker);
    }

    IViewCommand Recovery(int before) =>
        this.IsFainting(before) && !this.IsFainting()
            ? new PlayMotion(this, CharacterAnimation.FaintingToIdle)
            : ViewCommand.Null;

    ParallelViewCommand Flinch(int lost)
    {
        var voice = Team == Team.Friend ? eSoundTags.BATTLE_DAMAGE : eSoundTags.INVALID;
        var isHeavy = (float)lost / Params.MaxHP.Value >= HeavyHit;
        return new(
            new PlayMotion(this, this.IsFainting() ? CharacterAnimation.Fainting : CharacterAnimation.Idle, voice),
            new PlayMotion(this, isHeavy ? CharacterAnimation.FlinchCritical : CharacterAnimation.Flinch, voice));
    }

    ParallelViewCommand KnockOut(ICharacterStatus? striker)
    {
        Params.ResetAllBuffDebuff();
        var commands = new ParallelViewCommand(States.RemoveAllStates());
        Resists.ResetAll();

        if (Team == Team.Friend)
            commands.Add(new PlayMotion(this, CharacterAnimation.Down, eSoundTags.BATTLE_DOWN));
        else
        {
            commands.Add(new PlayMotion(this, CharacterAnimation.Dead, User: striker));
            commands.Add(new PlayVFX(this, VFXID.Disappear, User: striker));
        }
        if (striker is { AssistType: not FriendAssistType.None })
            commands.Add(new UpdateForecast(this));
        return commands;
    }

    /// <summary>
    /// Breaks the unit: it loses its next turn, and lies open until the one after that. Each break makes the next gauge
    /// longer, by the length of the first. What the unit had charged for a special action is lost with it, unless
    /// breaks spur it on, and no shell closes it in any more.
    /// </summary>
    ParallelViewCommand Break()
    {
        var step = Data.InitialMaxBreakPoint;
        CurrentMaxBreakPoint = step == 0 ? 0 : step * (CurrentMaxBreakPoint / step + 1);

        var duration = new Opening();
        BreakDuration = duration;
        breakCount = duration.OnExpired.Add(EndBreak).And(duration.Observe(this));
        duration.Begin();

        var opened = new ParallelViewCommand();
        foreach (var shell in States.GetStates().OfType<Barrier>().ToList())
            opened.Add(States.RemoveState(shell));
        return opened;
    }

    IViewCommand EndBreak()
    {
        breakCount.Dispose();
        BreakPoint = CurrentMaxBreakPoint;
        if (EnemyPassive.IsUnbowed)
            EnemyPassive.Hurry();
        else if (!EnemyPassive.KeepsCharge)
            EnemyPassive.LoseCharge();
        return new HideBreakIcon(this);
    }
}
