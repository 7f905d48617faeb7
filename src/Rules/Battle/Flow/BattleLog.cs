namespace Nerith.Battle;

/// <summary>Describes a battle in words, one line for each action, from the same commands that a stage would show.</summary>
public static class BattleLog
{
    /// <summary>
    /// The line for a step, with its line break; empty for a step that has none. Ask before the battle goes on: the
    /// line has the units' present HP.
    /// </summary>
    public static string Describe(BattleStep step) => Line(step) is { Length: > 0 } line ? line + "\n" : "";

    static string Line(BattleStep step) => step switch
    {
        WaveOpens opening => $"Wave {opening.Number}: {string.Join(", ", opening.Wave.enemies.Select(Standing))}",
        TurnStarts turn => $"  Turn {turn.Number}",
        PlayCommands play when Changes(play.Commands) is { Length: > 0 } changes => $"    ({changes})",
        ActionExecuted action => Line(action),
        BattleWon => "Won",
        BattleLost lost => $"Lost: {lost.Reason}",
        _ => ""
    };

    static string Line(ActionExecuted action)
    {
        var user = action.Input.user;
        if (!action.Commands.Leaves().OfType<PlaySkill>().Any())
            return user.IsAlive() ? $"    {Name(user)} loses the turn" : "";
        var changes = Changes(action.Commands);
        return $"    {Name(user)} uses {action.Input.skill}{(changes == "" ? "" : ": ")}{changes}";
    }

    static string Changes(IViewCommand commands) => string.Join("; ",
        from change in commands.Leaves().Select(Change)
        where change.Unit is not null
        group change.Text by change.Unit into unit
        select $"{Name(unit.Key)} {string.Join(" ", unit)} = {Health(unit.Key)}");

    static (ICharacterStatus? Unit, string Text) Change(IViewCommand command) => command switch
    {
        ShowNumberText { Effect: NumberEffect.None } => default,
        ShowNumberText { Effect: NumberEffect.Break } number => (number.Target, "breaks"),
        ShowNumberText { Effect: NumberEffect.HP } number => (number.Target, $"+{number.Number}"),
        ShowNumberText number => (number.Target, $"-{number.Number}{Remarks(number)}"),
        PlayVFX { Subject.State: not StateType.None } effect => (effect.Target, $"{effect.Subject.State}"),
        PlayVFX { Subject.Status: not eStatusType.None } effect => (effect.Target, $"{effect.Subject.Status}{Arrow(effect)}"),
        PlayVFX { Subject.Element: not eElementType.Normal } effect =>
            (effect.Target, $"{effect.Subject.Element}{Arrow(effect)}"),
        _ => default
    };

    static string Remarks(ShowNumberText number) => (number.IsCritical ? " critical" : "") +
        number.Effect switch { NumberEffect.Week => " weak", NumberEffect.Resist => " resisted", _ => "" };

    static string Arrow(PlayVFX effect) => effect.VfxID == VFXID.Buff ? "↑" : "↓";

    static string Standing(ICharacterStatus unit) => $"{Name(unit)} {Health(unit)}";

    static string Health(ICharacterStatus unit) => unit.IsAlive() ? $"{unit.HP}/{unit.Params.MaxHP.Value}" : "down";

    /// <summary>The unit's name. Enemies often share one, so theirs comes with their number.</summary>
    static string Name(ICharacterStatus unit) => unit.Team == Team.Enemy ? $"{unit}#{unit.Order}" : $"{unit}";
}
