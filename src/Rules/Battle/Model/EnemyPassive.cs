using System.Globalization;

namespace Nerith.Battle;

/// <summary>An enemy's special behaviour. Its type says what the values mean.</summary>
public sealed class EnemyPassive(SkillEnemyPassiveEffectType type = default, params int[] values)
{
    internal const int HPStages = 3;

    /// <summary>The last value of those whom a break, or a fall, on their side spurs on.</summary>
    const int SpurredByBreaks = 1, SpurredByFalls = 2;

    public int id { get; private init; }
    public SkillEnemyPassiveEffectType type { get; } = type;
    public string? name { get; private init; }
    public string? description { get; private init; }
    public int[] values { get; } = values;

    /// <summary>Actions taken, or stages used up, depending on the type.</summary>
    public int count { get; set; }

    /// <summary>The action at which a special one was last due.</summary>
    public int LastDue { get; set; }

    /// <summary>Actions since the last charged one, of an enemy whose other special actions depend on its HP.</summary>
    public int Charged { get; set; }

    /// <summary>Whether the enemy has acted with so few HP that special actions come more often. It stays so when it heals.</summary>
    public bool IsProvoked { get; set; }

    /// <summary>
    /// The target of the next special action, if it has a single one and is charged. A heroine who provokes the enemy
    /// draws it to herself all the same.
    /// </summary>
    public ICharacterStatus? Aim { get; set; }

    /// <summary>Whether one of its side has fallen. Whoever has an answer to that charges for it from then on.</summary>
    public bool Mourns { get; set; }

    /// <summary>Whether a friend has been to move since the enemy's next special action was certain.</summary>
    public bool IsForeseen { get; set; }

    /// <summary>The slot of the skill that answers the fall of one of its side; −1 without one.</summary>
    public int AnswerToFall =>
        type == SkillEnemyPassiveEffectType.SpecialAction_HP && values is [_, _, _, _, _, _, _, _, _, > 0 and var slot, ..] ? slot : -1;

    /// <summary>The slot of the skill for which the enemy charges, action by action; −1 if it charges for none.</summary>
    public int ChargedSlot => type switch
    {
        _ when Mourns && AnswerToFall > 0 => AnswerToFall,
        SkillEnemyPassiveEffectType.SpecialAction_Turn when values is [> 0, var slot, ..] => slot,
        SkillEnemyPassiveEffectType.SpecialAction_HP when values is [_, _, _, _, _, _, > 0, var slot, ..] => slot,
        _ => -1
    };

    /// <summary>
    /// Whether breaks spur the enemy on. It keeps its charge, uses its special action next when any enemy is broken,
    /// and gets up with it if it was broken itself. While it is unhurt, no single hit fells it.
    /// </summary>
    public bool IsUnbowed => type switch
    {
        SkillEnemyPassiveEffectType.SpecialAction_Turn => values is [_, _, _, _, SpurredByBreaks, ..],
        SkillEnemyPassiveEffectType.SpecialAction_HP => values is [_, _, _, _, _, _, _, _, SpurredByBreaks, ..],
        _ => false
    };

    /// <summary>
    /// Whether the enemy's special action waits until a friend has been to move since it became certain. So the party
    /// can always answer, also to one that it has set off at the end of a turn.
    /// </summary>
    public bool IsFair => type == SkillEnemyPassiveEffectType.SpecialAction_HP && values is [_, _, _, _, _, _, _, _, > 1, ..];

    /// <summary>
    /// Whether the enemy uses its special action next when another of its side has fallen. If it was broken, it gets up with it.
    /// </summary>
    public bool IsHeir => type == SkillEnemyPassiveEffectType.SpecialAction_Turn && values is [_, _, _, _, SpurredByFalls, ..];

    /// <summary>Whether a break leaves the enemy what it has charged.</summary>
    public bool KeepsCharge => IsUnbowed || IsHeir;

    /// <summary>The thousandths of HP below which the next special actions come. Empty if they don't depend on HP.</summary>
    public IEnumerable<int> StagesAhead => type == SkillEnemyPassiveEffectType.SpecialAction_HP
        ? Enumerable.Range(0, Math.Min(HPStages, values.Length / 2)).Skip(count).Select(stage => values[2 * stage])
            .Where(static share => share > 0)
        : [];

    /// <summary>An id without a row gives a passive that does nothing.</summary>
    public static EnemyPassive Of(MasterTables master, int passiveID) =>
        master.Find<MBattleEnemyPassive>(passiveID) is { } row
        ? new((SkillEnemyPassiveEffectType)row.Type, Parse(row.Param))
        {
            id = row.Id, name = row.Name, description = row.Description
        }
        : new();

    /// <summary>
    /// How many actions it takes until the special one, and how many of them have been taken. A wounded enemy may be quicker, but never
    /// does the same twice in a row. The period is 0 if nothing is charged.
    /// </summary>
    /// <param name="life">The enemy's HP in thousandths.</param>
    public (int Period, int Charged) ChargeAt(long life) => (type, values) switch
    {
        (SkillEnemyPassiveEffectType.SpecialAction_HP, [_, _, _, _, _, _, > 0 and var period, ..]) =>
            (period, Math.Min(Charged, period - 1)),
        (not SkillEnemyPassiveEffectType.SpecialAction_Turn, _) => default,
        (_, [> 0, _, var wounded, > 0 and var quicker, ..]) when IsProvoked || life < wounded =>
            (quicker, Math.Min(count - LastDue, quicker - 1)),
        (_, [> 0 and var period, ..]) => (period, count % period),
        _ => default
    };

    /// <summary>
    /// Whether the special action for which the enemy charges is next. Once announced it comes, and one that the enemy's HP call for waits.
    /// </summary>
    /// <param name="life">The enemy's HP in thousandths.</param>
    public bool IsDueAt(long life) =>
        ChargeAt(life) is { Period: > 0 and var period, Charged: var charged } && charged == period - 1;

    /// <summary>Completes the charge, so that the special action is the next one.</summary>
    public void Hurry()
    {
        if (ChargedSlot < 0)
            return;
        if (type == SkillEnemyPassiveEffectType.SpecialAction_HP)
        {
            Charged = values[2 * HPStages] - 1;
            return;
        }
        count += values[0] - 1 - count % values[0];
        LastDue = count - values[0] + 1;
    }

    /// <summary>Makes the enemy charge from the beginning again. What it had charged brings no special action.</summary>
    public void LoseCharge()
    {
        if (ChargedSlot < 0)
            return;
        Charged = 0;
        if (type == SkillEnemyPassiveEffectType.SpecialAction_HP)
            return;
        count -= count % values[0];
        LastDue = count;
    }

    /// <summary>
    /// Whether a skill's slot is kept for special actions. The values of those are pairs of a condition and a slot.
    /// </summary>
    public bool Reserves(int slot)
    {
        var pairs = type switch
        {
            SkillEnemyPassiveEffectType.SpecialAction_Turn => 1,
            SkillEnemyPassiveEffectType.SpecialAction_HP => HPStages,
            _ => 0
        };
        for (var pair = 0; pair < Math.Min(pairs, values.Length / 2); pair++)
            if (values[2 * pair + 1] == slot)
                return true;
        return slot == ChargedSlot || slot == AnswerToFall;
    }

    internal static int[] Parse(string param) => Array.ConvertAll(
        param.Replace("[", "").Replace("]", "").Split(','),
        static piece => int.TryParse(piece, CultureInfo.InvariantCulture, out var value) ? value : 0);
}

/// <summary>What only monsters can do by nature.</summary>
public enum SkillEnemyPassiveEffectType
{
    Invalid,

    /// <summary>
    /// Every so many actions, the skill of this slot. Two more values may say below how many thousandths of HP it comes more often, and
    /// how often then, and a last one whether breaks (1) or falls (2) spur the enemy on.
    /// </summary>
    SpecialAction_Turn,

    /// <summary>The enemy acts several times in a row, with a chance in percent.</summary>
    MultiAction,

    /// <summary>
    /// The enemy uses the skill of a slot, once, when its HP falls below some thousandths. There can be three such
    /// stages. Two more values may name how often another skill comes besides, and its slot.
    /// One more says that breaks spur the enemy on (1), or that it waits until a friend could see its special action coming (2).
    /// A last one names the slot of the skill that answers the fall of one of its side.
    /// </summary>
    SpecialAction_HP,

    AtkIncrease
}
