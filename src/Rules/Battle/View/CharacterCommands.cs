using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>A motion, with a line if a heroine makes it.</summary>
/// <param name="User">Who caused it. Views go by the event that plays them, not by this.</param>
public sealed record PlayMotion(
    ICharacterStatus Target, CharacterAnimation Animation, eSoundTags VoiceTag = eSoundTags.INVALID,
    ICharacterStatus? User = null) : IViewCommand;

/// <summary>The motions that rules ask a body for.</summary>
public enum CharacterAnimation
{
    Flinch = 1, FlinchCritical, Down, WakeUp, Run, Idle, Fainting, Bad, Dead, WakeUpFainting, FaintingToIdle
}

/// <summary>Plays one of a heroine's lines for an occasion; none for <see cref="eSoundTags.INVALID"/>.</summary>
public sealed record PlayVoice(int HeroineId, eSoundTags Tag) : IViewCommand;

/// <summary>Shows all units, or those that the tracker does or does not know.</summary>
public sealed record SetCharacterVisibility(ICharacterTracker? Tracker, SetCharacterVisibility.Mode Show) : IViewCommand
{
    public enum Mode { ShowAll, ShowUsed, ShowUnused }

    public static SetCharacterVisibility All { get; } = new(null, Mode.ShowAll);
}

/// <summary>The units that take part in a show.</summary>
public interface ICharacterTracker
{
    void AddCharacter(ICharacterStatus character);

    bool IsUsed(ICharacterStatus character);
}

/// <summary>Points the camera at a unit for so many seconds.</summary>
public sealed record OperateCamera(ICharacterStatus Target, float Duration) : IViewCommand
{
    public static OperateCamera PointCharacter(float duration, ICharacterStatus target) => new(target, duration);
}

/// <summary>
/// Ends a command: while the fight goes on, all return to their positions and the waiting camera takes over.
/// </summary>
public sealed record CameraCrossFade(bool IsNormalAttack) : IViewCommand;

/// <summary>Brings all bodies back to their slots.</summary>
public sealed record ResetCharacterPositionAndRotation : IViewCommand
{
    public static ResetCharacterPositionAndRotation Instance { get; } = new();
}
