namespace Nerith.Battle;

/// <summary>The characters that take part in a show.</summary>
/// <param name="Party">The members of the user's side who are on the stage, including the user.</param>
/// <param name="Targets">The targets of the skill: at least one. The user may be among them.</param>
/// <param name="Everybody">All who are on the stage, including the user and the targets.</param>
/// <param name="FacesRight">Whether the user is filmed facing right, as the player's side always is.</param>
public sealed record Cast(
    Performer User, IReadOnlyList<Performer> Party, IReadOnlyList<Performer> Targets,
    IReadOnlyList<Performer> Everybody, bool FacesRight)
{
    /// <param name="effect">The skill's first effect. It decides on the targets of the show.</param>
    public static Cast Of(BattleContext context, BattleCharacter user, BattleCharacter? chosen, ISkillEffect effect)
    {
        var everybody = context.Characters.Where(IsOnStage).Union([user]).ToDictionary(one => one, one => new Performer(one));
        var isHelp = effect.Target != SkillEffectTargetType.Opponent;
        // Enemies without HP count too, because damage is dealt before it is shown.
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
