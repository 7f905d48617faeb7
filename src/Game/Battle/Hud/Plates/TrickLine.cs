namespace Nerith.Battle.UI;

/// <summary>
/// The line that tells what an enemy is about to do, that a break has stopped it, or what it has just begun. Else it says what the enemy is
/// known for, as long as that can still come.
/// </summary>
public sealed class TrickLine : Component
{
    const string LastChance = "今が攻めどき";

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Text trickName = null!, trickText = null!;

    /// <summary>Of whom the line has said that a charged skill comes next. Only that can be stopped.</summary>
    readonly HashSet<ICharacterStatus> announced = [];

    Words? shown;

    /// <summary>Tells of a boss, which has the line to itself.</summary>
    public void Tell(ICharacterStatus boss, IBattleStatus status)
    {
        var hasHelper = HasHelper(status);
        Remember(boss);
        Show(boss.IsBroken() && boss.EnemyPassive.id > 0
            ? AfterBreak(boss) ?? new("ブレイク！", ChanceAt(boss))
            : NewsOf(boss, hasHelper) ?? Theft(boss, status) ?? Wrapped(boss) ?? Nature(boss, hasHelper));
    }

    /// <summary>Tells what helps against a boss's wall, as long as the line above tells of something more urgent.</summary>
    public void TellWall(ICharacterStatus boss, IBattleStatus status, TrickLine above)
    {
        var wall = boss.IsAlive() ? Wall(boss, HasHelper(status)) : null;
        Show(wall == above.shown ? null : wall);
    }

    /// <summary>Tells of ordinary enemies, and first of those that are about to act. Their numerals say who is meant.</summary>
    public void Tell(IBattleStatus status)
    {
        var hasHelper = HasHelper(status);
        var standing = status.Enemies.Statuses.Where(static enemy => enemy.IsAlive()).ToList();
        standing.ForEach(Remember);
        var news = standing.ConvertAll(enemy => enemy.IsBroken() ? AfterBreak(enemy) : NewsOf(enemy, hasHelper));
        if (news.TrueForAll(static words => words is null))
            // An enemy that reacts to the fall of others has no others left when it stands alone.
            news = standing.ConvertAll(enemy => standing.Count == 1 && enemy.EnemyPassive.IsHeir ? null : Nature(enemy, hasHelper));
        // What comes next is more urgent than what a break has put off.
        var told = standing.Zip(news).OrderBy(static each => each.First.IsBroken()).Select(static each => each.Second)
            .FirstOrDefault(static words => words is not null);
        if (told is not null && standing.Count > 1)
        {
            // Two that do the same may be after different heroines, and one may have to choose whom to protect.
            var alike = standing.Zip(news).Where(each => IsAlike(each.Second, told)).ToList();
            var numerals = alike.Select(static each => HudLooks.Numeral(each.First.Order - 1));
            told = told with
            {
                Head = $"{string.Join(' ', numerals)}　{told.Head}",
                Text = told.Aim is null ? told.Text : AnswerTo(alike.Select(static each => each.Second!.Aim!), told.Question)
            };
        }
        Show(told);
    }

    public void Hide() => reveal.Show(false);

    static bool IsAlike(Words? words, Words told) =>
        words == told || told.Aim is not null && words?.Aim is not null && words.Head == told.Head;

    /// <summary>Whether the enemy's next action is a special one.</summary>
    public static bool IsDue(ICharacterStatus enemy) =>
        enemy.IsAlive() && !enemy.LosesTurn() && NewsOf(enemy, hasHelper: false) is not null;

    /// <summary>Whether somebody can still step in who strikes. Others only help the party.</summary>
    static bool HasHelper(IBattleStatus status) => status.Assist is { AssistType: FriendAssistType.Available } helper
        && Array.Exists(helper.Skills, static skill => skill.Assist && skill.Data.Target.GetTeam() == TargetTeam.Opponent);

    /// <summary>What a break has delayed or stopped; null if it has only brought the enemy down.</summary>
    Words? AfterBreak(ICharacterStatus broken) => Delayed(broken) ?? Postponed(broken) ?? Stopped(broken);

    static string OnceUp(ICharacterStatus broken) => broken.LosesTurn() ? "起き上がると" : "次の行動で";

    /// <summary>What a break is good for. Others of its side may have closed in who is broken.</summary>
    static string ChanceAt(ICharacterStatus broken) => broken.States.GetStates().OfType<Barrier>().FirstOrDefault() switch
    {
        null => "次に動くまで、スキルが大きく効く",
        { IsSoft: true } => "つつまれた。いまは通常攻撃が効く",
        _ => "守りにつつまれた。いまは効きにくい"
    };

    /// <summary>Whom a break spurs on rises with its great attack. Until then there is time to strike, or to make ready.</summary>
    static Words? Delayed(ICharacterStatus enemy)
    {
        var isComing = enemy.EnemyPassive.IsUnbowed || enemy.EnemyPassive.IsHeir && enemy.EnemyPassive.IsDueAt(enemy.LifeInThousandths());
        if (!isComing || enemy.ChargedSkill() is not { Name: var charged } great)
            return null;
        var question = enemy.LosesTurn() ? LastChance : LossFrom(great) ?? LastChance;
        var head = $"{OnceUp(enemy)}{charged}！";
        return NameOf(enemy.EnemyPassive.Aim) is { } aim ? new(head, AnswerTo([aim], question), aim, question) : new(head, ChanceAt(enemy));
    }

    /// <summary>
    /// What an enemy does by the state of its life waits for it to rise. Until then it loses an action, in which
    /// nothing comes.
    /// </summary>
    static Words? Postponed(ICharacterStatus enemy) => NextStage(enemy) is ({ } skill, var share) && enemy.LifeInThousandths() < share
        ? new($"{OnceUp(enemy)}{skill.Name}！", ChanceAt(enemy))
        : null;

    /// <summary>What the enemy does at its next action, if that is no everyday matter.</summary>
    static Words? NewsOf(ICharacterStatus enemy, bool hasHelper)
    {
        if (!enemy.IsSpecialActionNext())
            return NextStage(enemy) is ({ } skill, var share) && enemy.LifeInThousandths() < share
                ? new($"次の行動で{skill.Name}！", AnswerToWallOf(skill, hasHelper) ?? AnswerIn(enemy.EnemyPassive.description))
                : null;
        if (enemy.Charge().Period < 2 || enemy.ChargedSkill() is not { Name: var charged } great)
            return null;
        // What may help the party as well as its foes asks for more than a break.
        var (question, answer) = enemy.EnemyPassive is { KeepsCharge: true } or { IsFair: true }
            ? (LossFrom(great) ?? "受けるか、遅らせるか", AnswerIn(enemy.EnemyPassive.description)) : ("受けるか、止めるか", "ブレイクすれば止まる");
        return NameOf(enemy.EnemyPassive.Aim) is { } aim
            ? new($"次の行動で{charged}！", AnswerTo([aim], question), aim, question)
            : new($"次の行動で{charged}！", answer);
    }

    /// <summary>An eater of SP takes it only when the heroines act next, so that they may still use what they have.</summary>
    static Words? Theft(ICharacterStatus enemy, IBattleStatus status) =>
        status.Friends.Statuses.Any(friend => friend.States.GetStates().OfType<SPPoison>().Any(hunger => hunger.User == enemy))
            ? new("SPが食べられる", "行動すると半分に減る。満ちたスキルは今使おう")
            : null;

    /// <summary>Skills sink into who is wrapped up in fluff. Half of what helps is said; a break tears it off.</summary>
    static Words? Wrapped(ICharacterStatus enemy) => enemy.States.GetStates().OfType<Barrier>().Any(static shell => shell.IsSoft)
        ? new("綿毛のなか", "スキルは沈む。体勢をくずせば、綿毛もはがれる")
        : null;

    static Words? Nature(ICharacterStatus enemy, bool hasHelper)
    {
        var passive = enemy.EnemyPassive;
        if (passive.id == 0)
            return null;
        if (Wall(enemy, hasHelper) is { } wall)
            return wall;
        var (next, share) = NextStage(enemy);
        if (next is not null && StatesFrom(next).Any(static state => state.IsWall()))
            return new(passive.name, $"HPが{share / 10}%を切ると、{next.Name}を張る");
        return next is not null || passive.type != SkillEnemyPassiveEffectType.SpecialAction_HP ? new(passive.name, passive.description)
            : AfterStages(enemy, passive);
    }

    /// <summary>How many blows the enemy still throws back, and what helps; null without a wall.</summary>
    static Words? Wall(ICharacterStatus enemy, bool hasHelper) =>
        enemy.States.GetStates().OfType<Retaliation>().FirstOrDefault() is { DurationType: DurationType.Times } wall
            ? new($"あと{wall.Duration.RemainingTurn}回はね返す", AnswerTo(wall.Answers(SkillType.Normal), hasHelper))
            : null;

    /// <summary>After the last time that its HP have called for it: what still comes, or what it has brought.</summary>
    static Words? AfterStages(ICharacterStatus enemy, EnemyPassive passive)
    {
        var slot = passive.values.ElementAtOrDefault(1);
        if (enemy.ChargedSkill() is { Name: var charged } && passive.ChargedSlot != slot)
            return passive.IsUnbowed ? new(passive.name, passive.description) : new(charged, $"{enemy.Charge().Period}回に1回放つ。ブレイクすれば止まる");
        return passive.ChargedSlot == slot
            || enemy.Skills.ElementAtOrDefault(slot) is { Data: var last } && StatesFrom(last).Any(enemy.States.HavingStateByType)
            ? new(passive.name, passive.description)
            : null;
    }

    /// <summary>Whoever a great attack is aimed at, as her friends call her; null if it is aimed at nobody who stands.</summary>
    static string? NameOf(ICharacterStatus? aim) =>
        aim is { HP: > 0, Data.HeroineID: var heroine } ? MasterData.Tables.Find<MHeroine>(heroine)?.Name.Split('・')[0] : null;

    /// <summary>How much of her HP a skill takes of whom it strikes, if it takes a share of them.</summary>
    static string? LossFrom(ISkillData skill)
    {
        var blows = skill.Effects
            .Where(static effect => effect is { Type: SkillEffectType.ApplyDamage, Target: SkillEffectTargetType.Opponent }).ToList();
        return blows.Find(static blow => blow.Values[0] == (int)DamageType.ByMaxHP) is { } share
            ? $"HPの{share.Values[1] / 100}割{(blows.Count > 1 ? "以上" : "")}を失う" : null;
    }

    /// <summary>At whom great attacks are aimed, and what there is to decide. For two names and that the line has no room.</summary>
    static string AnswerTo(IEnumerable<string> aims, string? question)
    {
        var names = aims.Distinct().ToList();
        return $"狙いは{string.Join('と', names)}{(names.Count == 1 ? $"。{question}" : "")}";
    }

    /// <summary>What helps against who throws blows back.</summary>
    static string AnswerTo(bool throwsAllBack, bool hasHelper) => (throwsAllBack, hasHelper) switch
    {
        (false, _) => "通常攻撃なら届く。割るなら、SPの軽いスキルで",
        (true, true) => "通常攻撃で崩すか、助っ人で越えよう",
        (true, false) => "通常攻撃で崩そう。スキルはそのあとで"
    };

    /// <summary>What helps against the wall that a skill puts up; null if it puts up none.</summary>
    static string? AnswerToWallOf(ISkillData skill, bool hasHelper) =>
        StatesFrom(skill).Where(static state => state.IsWall())
            .Select(state => AnswerTo(state == StateType.ReflectAll, hasHelper)).FirstOrDefault();

    static IEnumerable<StateType> StatesFrom(ISkillData skill) =>
        skill.Effects.Where(static effect => effect.Type == SkillEffectType.AddState).Select(static effect => (StateType)effect.Values[0]);

    /// <summary>Descriptions tell what an enemy does, and then what helps.</summary>
    static string? AnswerIn(string? description) =>
        description?.Split('。', 2, StringSplitOptions.RemoveEmptyEntries).LastOrDefault();

    /// <summary>
    /// The next skill that the enemy's HP call for, and the thousandths of HP below which it comes. If several are due at
    /// once, only the last is used.
    /// </summary>
    static (ISkillData? Skill, int Share) NextStage(ICharacterStatus enemy)
    {
        var passive = enemy.EnemyPassive;
        var ahead = passive.StagesAhead.ToList();
        if (ahead.Count == 0)
            return default;
        var next = Math.Max(0, ahead.FindLastIndex(share => enemy.LifeInThousandths() < share));
        return (enemy.Skills.ElementAtOrDefault(passive.values[2 * (passive.count + next) + 1])?.Data, ahead[next]);
    }

    void Remember(ICharacterStatus enemy)
    {
        if (enemy.IsBroken())
            return;
        if (enemy.IsSpecialActionNext() && enemy.Charge().Period > 1)
            announced.Add(enemy);
        else
            announced.Remove(enemy);
    }

    Words? Stopped(ICharacterStatus enemy) =>
        announced.Contains(enemy) && enemy.ChargedSkill() is { Name: var charged } ? new($"「{charged}」を止めた！", ChanceAt(enemy)) : null;

    void Show(Words? words)
    {
        shown = words;
        if (words is not null)
            (trickName.Value, trickText.Value) = (words.Head ?? "", words.Text ?? "");
        reveal.Show(words is not null);
    }

    /// <param name="Aim">The heroine at whom it is aimed, if it is aimed at one alone.</param>
    /// <param name="Question">What there is to decide for her.</param>
    sealed record Words(string? Head, string? Text, string? Aim = null, string? Question = null);
}
