namespace Nerith.Battle;

/// <summary>
/// The commands of the friends in one battle, in their order. All luck of a battle comes from its seed, so they are enough
/// to bring a fresh battle to the same point: with its HP, SP, states, missions and the order of the turn.
/// </summary>
public sealed class BattleJournal
{
    /// <summary>The server gives each battle another.</summary>
    public int Seed { get; init; }

    public List<BattleMove> Moves { get; init; } = [];

    /// <summary>
    /// How many commands had been shown when the last one was asked for. One that had been given, but not shown, is given
    /// again.
    /// </summary>
    public int Shown { get; set; }

    public int Turn { get; set; }

    /// <summary>The automatic play under which the last command was asked for.</summary>
    public AutoType Auto { get; set; }

    /// <summary>The HP of all units when the last command was asked for. They tell whether the rules are still the same.</summary>
    public int[] HP { get; set; } = [];

    CommandWanted? asked;
    bool fillsSP;

    /// <summary>Writes down what a step has decided. Call it before the step is shown.</summary>
    /// <returns>Whether there is something new that the player would not like to lose.</returns>
    public bool Note(BattleStep step, IBattleContext context)
    {
        if (step is CommandWanted wanted)
        {
            (asked, Auto, fillsSP) = (wanted, context.AutoType, false);
            (Shown, Turn, HP) = (Moves.Count, context.BattleData.currentTurnNum, HPOf(context));
            return wanted.CanChoose;
        }
        if (step is not CommandChosen || asked is null)
            return false;
        Moves.Add(MoveOf(asked));
        asked = null;
        return true;
    }

    /// <summary>Gives all friends the SP for any skill, as a tutorial does before a command.</summary>
    public void FillSP(BattleData battle)
    {
        fillsSP = true;
        GiveSP(battle);
    }

    /// <summary>
    /// Plays a fresh battle, without showing it, up to the command that was asked for last. Null if it comes out otherwise,
    /// because the rules or the units have changed. The battle is of no use then.
    /// </summary>
    public BattlePosition? Replay(IEnumerator<BattleStep> steps, IBattleContext context)
    {
        var auto = context.AutoType;
        try
        {
            return Play(steps, context);
        }
        finally
        {
            context.AutoType = auto;
        }
    }

    BattlePosition? Play(IEnumerator<BattleStep> steps, IBattleContext context)
    {
        var (wave, pick) = (default(WaveOpens), default(UnitPicked));
        var (asking, choices) = (0, 0);
        while (true)
        {
            // Whether she is asked, and what luck is drawn for her, depends on it.
            context.AutoType = asking < Moves.Count ? Moves[asking].Auto : Auto;
            if (!steps.MoveNext() || steps.Current is BattleWon or BattleLost)
                return null;
            if (steps.Current is WaveOpens opening)
                (wave, choices) = (opening, 0);
            else if (steps.Current is UnitPicked picked)
                pick = picked;
            if (steps.Current is not CommandWanted wanted)
                continue;

            if (asking == Shown)
                return GoOnFrom(wanted, context) ? new(wave!, pick!, wanted, choices) : null;
            if (!Give(wanted, Moves[asking], context))
                return null;
            asking++;
            if (wanted.CanChoose)
                choices++;
        }
    }

    /// <summary>Makes the command the next one in the journal. One that was given already is answered.</summary>
    bool GoOnFrom(CommandWanted wanted, IBattleContext context)
    {
        if (!HP.SequenceEqual(HPOf(context)))
            return false;
        var given = Moves.ElementAtOrDefault(Shown);
        Moves.RemoveRange(Shown, Moves.Count - Shown);
        (asked, Auto, fillsSP) = (wanted, context.AutoType, given is { FillsSP: true });
        return given is null || Give(wanted, given, context);
    }

    static void GiveSP(BattleData battle)
    {
        foreach (var friend in battle.friends)
            friend.AddSP(friend.Skills.Max(static skill => skill.Data.SP));
    }

    static bool Give(CommandWanted wanted, BattleMove move, IBattleContext context)
    {
        if (move.FillsSP)
            GiveSP(context.BattleData);
        if (move.Skill < 0)
            return true;
        var user = move.IsAssist ? context.Status.Assist : wanted.Actor;
        if (user?.Skills.ElementAtOrDefault(move.Skill) is not { } skill || UnitsOf(context).Get(move.Target) is not { } target)
            return false;
        wanted.Answer(skill, target);
        return true;
    }

    BattleMove MoveOf(CommandWanted wanted)
    {
        if (wanted.Chosen is not { selectedTarget: { } target } command)
            return new(Auto) { FillsSP = fillsSP };
        return new(Auto)
        {
            Skill = Array.IndexOf(command.user.Skills, command.skill),
            Target = wanted.Status.Characters.ToList().IndexOf(target),
            IsAssist = command.user != wanted.Actor,
            FillsSP = fillsSP
        };
    }

    static IReadOnlyList<ICharacterStatus> UnitsOf(IBattleContext context) => context.Status.Characters;

    static int[] HPOf(IBattleContext context) => [.. UnitsOf(context).Select(static unit => unit.HP)];
}

/// <summary>A friend's command; without a skill, it was the automatic one.</summary>
/// <param name="Auto">The automatic play under which she was asked.</param>
public sealed record BattleMove(AutoType Auto)
{
    /// <summary>The slot of the skill, or −1.</summary>
    public int Skill { get; init; } = -1;

    /// <summary>The target's place among the friends, followed by the enemies.</summary>
    public int Target { get; init; } = -1;

    public bool IsAssist { get; init; }

    /// <summary>Whether a tutorial gave everybody full SP before it.</summary>
    public bool FillsSP { get; init; }
}

/// <summary>The point of a battle at which it goes on.</summary>
/// <param name="Choices">How many commands of this wave the player could choose before.</param>
public sealed record BattlePosition(WaveOpens Wave, UnitPicked Pick, CommandWanted Command, int Choices);
