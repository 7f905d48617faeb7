/*
 * Takes SP from some of its holder's skills at each CharacterTurnBegin while it lasts. The hooked
 * handler draws the critical hit and the skills anew each time, and State's GetDamageSP works out
 * each loss. It isn't an ISingleState, so several can drain one unit side by side.
 */
namespace Nerith.Battle;

/// <summary>Drains skills, picked by chance, whenever a command of its holder starts.</summary>
public sealed class SPPoison(
    ICharacterStatus parent, ICharacterStatus user, int turn, DamageType type, int damage, int numType)
    : State(parent, new EndOfTurn(turn))
{
    public override StateType Type => StateType.SPPoison;
    public ICharacterStatus User => user;
    public DamageType DamageType => type;
    public int Damage => damage;

    /// <summary>How many skills are drained; 0 for a random number short of all.</summary>
    public int NumType => numType;

    protected override IViewCommand OnStateBeginCore()
    {
        Hook(Parent.Events.CharacterTurnBegin, OnCharacterTurnBegin);
        return ShowEffect(VFXID.PoisonSP);
    }

    IViewCommand OnCharacterTurnBegin()
    {
        var skills = Parent.Skills;
        // Drawn once per tick, so a critical hit raises each loss alike: 5 points with a bonus of
        // 500 thousandths make 7.5, cut to 7.
        var bonus = DrawCritical(user, out var isCritical);
        var count = numType != 0 ? numType : Parent.Random.Range(0, skills.Length);
        var commands = new ParallelViewCommand();
        // Taking from a shuffled list picks no entry twice, and a count above the number of skills
        // drains them all.
        foreach (var skill in Parent.Random.Shuffled(skills).Take(count))
            commands.Add(DamageSP(type, new(damage), skill, bonus));
        var most = skills.Max(skill => GetDamageSP(type, new(damage), skill, bonus));
        commands.Add(new ShowNumberText(Parent, -most, NumberEffect.SP, IsSP: true) { IsCritical = isCritical });
        commands.Add(new ShowSpText(Parent, -most));
        commands.Add(ShowEffect(VFXID.PoisonSP));
        return commands;
    }
}
