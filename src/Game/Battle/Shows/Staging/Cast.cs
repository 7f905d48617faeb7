namespace Nerith.Battle;

/// <summary>Who takes part in a show.</summary>
/// <param name="Party">Those of her side who are on the stage, with her.</param>
/// <param name="Targets">At least one; the user may be among them.</param>
/// <param name="Everybody">All on the stage, with the user and the targets.</param>
/// <param name="FacesRight">Whether the user is seen facing right, as the player's side always is.</param>
public sealed record Cast(
    Performer User, IReadOnlyList<Performer> Party, IReadOnlyList<Performer> Targets,
    IReadOnlyList<Performer> Everybody, bool FacesRight)
{
    /// <param name="effect">The skill's first, which the show is about.</param>
    public static Cast Of(BattleContext context, BattleCharacter user, BattleCharacter? chosen, ISkillEffect effect)
    {
        var everybody = context.Characters.Where(IsOnStage).Union([user]).ToDictionary(one => one, one => new Performer(one));
        var isHelp = effect.Target != SkillEffectTargetType.Opponent;
        // The blow is dealt before it is shown, so a foe without HP may be one whom it is about to fell.
        var side = everybody.Keys.Where(one => isHelp
            ? one.Status.Team == user.Status.Team && (one.Status.HP > 0 || one == chosen)
            : one.Status.Team != user.Status.Team);
        var targets = effect switch
        {
            { Target: SkillEffectTargetType.Self } or { Range: SkillEffectRangeType.Self } => [user],
            { Range: SkillEffectRangeType.All } => side,
            _ => side.OrderByDescending(one => one == chosen).Take(1)
        };
        return new Cast(
            everybody[user],
            Party: [.. from one in everybody where one.Key.Status.Team == user.Status.Team select one.Value],
            Targets: [.. targets.DefaultIfEmpty(user).Select(one => everybody[one])],
            Everybody: [.. everybody.Values],
            FacesRight: user.Status.Team == Team.Friend);
    }

    static bool IsOnStage(BattleCharacter character) =>
        character is { IsActive: true, IsVisible: true } && character.Node.AllBelow<MeshRenderer>().Any(static surface => surface.IsActive);
}
