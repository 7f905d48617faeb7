namespace Nerith.Battle;

/// <summary>Who stands on the field during one wave, the fallen included.</summary>
public sealed record BattleStatus(ITeamStatus Friends, ITeamStatus Enemies, ICharacterStatus? Assist) : IBattleStatus
{
    public BattleStatus(ICharacterStatus[] friends, ICharacterStatus[] enemies, ICharacterStatus? assist = null)
        : this(new TeamStatus(Team.Friend, friends), new TeamStatus(Team.Enemy, enemies), assist) { }

    public IReadOnlyList<ICharacterStatus> Characters { get; } = [.. Friends.Statuses, .. Enemies.Statuses];
}

/// <summary>Both sides of a battle as they stand.</summary>
public interface IBattleStatus
{
    ITeamStatus Friends { get; }
    ITeamStatus Enemies { get; }

    /// <summary>Another player's heroine, who may step in once. She belongs to neither team.</summary>
    ICharacterStatus? Assist { get; }

    /// <summary>The friends, then the enemies.</summary>
    IReadOnlyList<ICharacterStatus> Characters { get; }
}

/// <summary>The units of one side.</summary>
public sealed record TeamStatus(Team Team, ICharacterStatus[] Statuses) : ITeamStatus
{
    public bool IsLastCharacter(int characterNo) => characterNo + 1 == Statuses.Length;
}

/// <summary>The units of one side.</summary>
public interface ITeamStatus
{
    Team Team { get; }

    /// <summary>All units of the team, in the order of their slots.</summary>
    ICharacterStatus[] Statuses { get; }

    bool IsLastCharacter(int characterNo);
}

/// <summary>The two sides of a battle.</summary>
public enum Team { Friend = 1, Enemy }

/// <summary>A side as a unit sees it: its own, or the other.</summary>
public enum TargetTeam { Proponent = 1, Opponent }

/// <summary>Finds units by the side on which they fight.</summary>
public static class BattleStatusExtensions
{
    public static ICharacterStatus[] Side(this IBattleStatus status, ICharacterStatus unit, TargetTeam team) =>
        unit.TakeByTeam(status.Friends, status.Enemies, team).Statuses;

    public static ICharacterStatus[] ProponentsOf(this IBattleStatus status, ICharacterStatus unit) =>
        status.Side(unit, TargetTeam.Proponent);

    /// <summary>The whole side that a skill of this unit is aimed at.</summary>
    public static ICharacterStatus[] SideAimedAt(this IBattleStatus status, ICharacterStatus user, ISkillData skill) =>
        status.Side(user, skill.Target.GetTeam());
}

/// <summary>Chooses among the units of a side: the living, or one by its slot.</summary>
public static class ICharacterStatusListExtensions
{
    public static ICharacterStatus? Get(this IReadOnlyList<ICharacterStatus> list, int index) =>
        list.ElementAtOrDefault(index);

    public static IEnumerable<ICharacterStatus> GetIsAliveCharacters(this IEnumerable<ICharacterStatus> source) =>
        source.Where(static unit => unit.IsAlive());
}
