namespace Nerith.Battle.UI;

/// <summary>
/// The line that tells what an enemy is about to do, or that a break has stopped it. Else it says what the enemy is known for, until it has
/// done it twice; of a wall or mirror, as long as one stands or is still to come.
/// </summary>
public sealed class TrickLine : Component
{
    const string BreakText = "今なら、スキルが大きく効く";

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Text trickName = null!, trickText = null!;

    /// <summary>Tells of a boss, which has the line to itself.</summary>
    public void Tell(ICharacterStatus boss) =>
        Show(boss.IsBroken() && boss.EnemyPassive.id > 0 ? Stopped(boss) ?? new("ブレイク！", BreakText) : NewsOf(boss) ?? Nature(boss));

    /// <summary>Tells of ordinary enemies, and first of those that are about to act. Their numerals say who is meant.</summary>
    public void Tell(IReadOnlyCollection<ICharacterStatus> wave)
    {
        var standing = wave.Where(static enemy => enemy.IsAlive()).ToList();
        var news = standing.ConvertAll(static enemy => enemy.IsBroken() ? Stopped(enemy) : NewsOf(enemy));
        if (news.TrueForAll(static words => words is null))
            news = standing.ConvertAll(Nature);
        var told = news.Find(static words => words is not null);
        if (told is not null && standing.Count > 1)
        {
            var numerals = standing.Where((_, index) => news[index] == told).Select(static enemy => HudLooks.Numeral(enemy.Order - 1));
            told = told with { Head = $"{string.Join(' ', numerals)}　{told.Head}" };
        }
        Show(told);
    }

    public void Hide() => reveal.Show(false);

    /// <summary>Whether the enemy does at its next action what it is known for.</summary>
    public static bool IsDue(ICharacterStatus enemy) => enemy.IsAlive() && !enemy.IsBroken() && NewsOf(enemy) is not null;

    static Words? Stopped(ICharacterStatus enemy) =>
        enemy.ChargedSkill() is { Name: var charged } && enemy.EnemyPassive.IsChargedAt(enemy.LifeInThousandths()) && enemy.Charge().Period > 1
            ? new($"{charged}を止めた！", BreakText)
            : null;

    /// <summary>What the enemy does at its next action, if that is no everyday matter.</summary>
    static Words? NewsOf(ICharacterStatus enemy)
    {
        if (!enemy.IsSpecialActionNext())
            return NextStage(enemy) is ({ } skill, var share) && enemy.LifeInThousandths() < share
                ? new($"次の行動で{skill.Name}！", AnswerIn(enemy.EnemyPassive.description))
                : null;
        return enemy.Charge().Period > 1 && enemy.ChargedSkill() is { Name: var charged } ? new($"次の行動で{charged}！", "ブレイクすれば止まる") : null;
    }

    static Words? Nature(ICharacterStatus enemy)
    {
        var passive = enemy.EnemyPassive;
        if (passive.id == 0)
            return null;
        if (enemy.States.GetStates().OfType<Retaliation>().FirstOrDefault() is { DurationType: DurationType.Times } wall)
            return new($"あと{wall.Duration.RemainingTurn}回はね返す",
                wall.Answers(SkillType.Normal) ? "軽い攻撃で崩すか、助っ人で越えよう" : "弱いスキルで割ろう。通常攻撃なら届く");
        var (skill, share) = NextStage(enemy);
        if (skill is not null && StatesFrom(skill).Any(static state => state.IsWall()))
            return new(passive.name, $"HPが{share / 10}%を切ると、{skill.Name}を張る");
        // After the last time, what it has brought is all that is left to tell of.
        if (skill is null && passive.type == SkillEnemyPassiveEffectType.SpecialAction_HP && passive.ChargedSlot < 0
            && enemy.Skills.ElementAtOrDefault(passive.values.ElementAtOrDefault(1)) is { Data: var last } && StatesFrom(last).Any())
            return StatesFrom(last).Any(enemy.States.HavingStateByType) ? new(passive.name, passive.description) : null;
        return skill is not null || passive.TimesDue < 2 ? new(passive.name, passive.description) : null;
    }

    static IEnumerable<StateType> StatesFrom(ISkillData skill) =>
        skill.Effects.Where(static effect => effect.Type == SkillEffectType.AddState).Select(static effect => (StateType)effect.Values[0]);

    /// <summary>Descriptions tell what an enemy does, and then what helps.</summary>
    static string? AnswerIn(string? description) =>
        description?.Split('。', 2, StringSplitOptions.RemoveEmptyEntries).LastOrDefault();

    /// <summary>The next skill that the enemy's HP call for, and below how many thousandths.</summary>
    static (ISkillData? Skill, int Share) NextStage(ICharacterStatus enemy) =>
        enemy.EnemyPassive is { values: var values, count: var passed } passive && passive.StagesAhead.Any()
            ? (enemy.Skills.ElementAtOrDefault(values[2 * passed + 1])?.Data, values[2 * passed])
            : default;

    void Show(Words? words)
    {
        if (words is not null)
            (trickName.Value, trickText.Value) = (words.Head ?? "", words.Text ?? "");
        reveal.Show(words is not null);
    }

    sealed record Words(string? Head, string? Text);
}
