namespace Nerith.Battle;

/// <summary>The battle's camera, as commands, shows and directors use it.</summary>
public interface IBattleCamera
{
    Camera Camera { get; }
    CameraBrain Brain { get; }
    Animator Animator { get; }

    /// <summary>Shakes the picture.</summary>
    ImpulseSource CollisionImpulse { get; }

    /// <summary>Over a heroine's shoulder, with all foes in sight.</summary>
    void FocusCharacter(int index, bool isBoss);

    void BirdEye(Transform teamRoot);

    /// <summary>The party from the front, or both sides facing each other.</summary>
    void BirdEye(Team team, bool isBoss);

    void LookOutOver();

    /// <summary>Follows one figure.</summary>
    void PointCharacter(Transform character);

    /// <summary>Holds still, so that a timeline's cameras can take over.</summary>
    void TimelineMode();

    void CrossFade();

    /// <summary>A white flash that fades in real time.</summary>
    void WhiteOut();

    /// <summary>Takes the stage's depth of field for the normal one.</summary>
    void InitSR();

    void SetSelectSR(bool isSelect);
    void SetWaitingSR(bool isWaiting);
}

public interface ICameraContext
{
    BattleCamera BattleCamera { get; }
}
