namespace Nerith.Battle;

/// <summary>
/// A moment at which <see cref="BattleLoop"/> stops until its driver steps it on. They are listed in their order.
/// </summary>
public abstract record BattleStep;

/// <summary>The wave is counted, and its enemies are in the context's status.</summary>
public sealed record WaveOpens(int Number, WaveData Wave) : BattleStep;

/// <summary>A turn begins; all units will be picked once.</summary>
public sealed record TurnStarts(int Number) : BattleStep;

/// <summary>The fallen are picked too. After an assist the same unit is picked again, as a repeat.</summary>
public sealed record UnitPicked(ICharacterStatus Actor, bool IsRepeat) : BattleStep;

/// <summary>What states and passives did before a command is chosen.</summary>
public sealed record PlayCommands(IViewCommand Commands) : BattleStep;

/// <summary>Before a wave's first command. In the first wave, the friends' passives have just taken effect.</summary>
public sealed record WaveFirstMove(ICharacterStatus Actor, bool IsFirstWave) : BattleStep;

/// <summary>A friend's turn. Left unanswered, she takes the automatic command.</summary>
/// <param name="CanChoose">Whether the player commands her: play is manual, and she is alive and able to act.</param>
public sealed record CommandWanted(ICharacterStatus Actor, bool CanChoose, IBattleStatus Status) : BattleStep
{
    internal UseSkillInput? Chosen { get; private set; }

    public bool IsAnswered => Chosen is not null;

    /// <summary>The units that the player may aim a skill at.</summary>
    public List<ICharacterStatus> Candidates(ICharacterSkill skill) =>
        SkillTargetUtility.Candidates(Status, Actor, skill.Data);

    /// <summary>The assist's skill is used by the assist, and leaves the actor her action.</summary>
    public void Answer(ICharacterSkill skill, ICharacterStatus target)
    {
        var user = skill.Data.Type == SkillType.Assist ? Status.Assist : Actor;
        if (user is null || user.AssistType == FriendAssistType.Expired || !user.Skills.Contains(skill))
            throw new ArgumentException($"{skill.Data.Name} is neither {Actor}'s nor an available assist's.",
                nameof(skill));
        Chosen = new(skill, user, target);
    }
}

/// <summary>Nothing of the command has happened yet.</summary>
public sealed record CommandChosen(ICharacterStatus Actor, UseSkillInput Input) : BattleStep;

/// <summary>The units have changed; the commands show how.</summary>
public sealed record ActionExecuted(ICharacterStatus Actor, UseSkillInput Input, IViewCommand Commands) : BattleStep;

/// <summary>An action and all that it caused are over.</summary>
public sealed record ActionDone(ICharacterStatus Actor, BattleResult Result) : BattleStep;

/// <summary>
/// All have acted and nothing is decided. A raid reports now; what others did to the boss is judged afterwards.
/// </summary>
public sealed record TurnCompleted(int Number) : BattleStep;

/// <summary>The last enemy of a wave has fallen, and another wave follows.</summary>
public sealed record WaveWon(int Number) : BattleStep;

/// <summary>The last enemy of the last wave has fallen.</summary>
/// <param name="LastFriend">The friend whose turn came last, or if she has fallen, the first who stands.</param>
public sealed record BattleWon(ICharacterStatus? LastFriend) : BattleStep;

/// <summary>The battle has ended without a victory.</summary>
public sealed record BattleLost(Defeat Reason) : BattleStep;

/// <summary>Why a battle was lost.</summary>
public enum Defeat { Wiped, Retired, TurnLimit }
