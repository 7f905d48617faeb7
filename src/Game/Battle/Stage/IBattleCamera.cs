namespace Nerith.Battle;

/// <summary>The shots and effects of the battle's camera.</summary>
public interface IBattleCamera
{
    Camera Camera { get; }
    CameraBrain Brain { get; }
    Animator Animator { get; }

    /// <summary>Shakes the picture.</summary>
    ImpulseSource CollisionImpulse { get; }

    /// <summary>Films over a heroine's shoulder, with all enemies in the picture.</summary>
    void FocusCharacter(int index, bool isBoss);

    void BirdEye(Transform teamRoot);

    /// <summary>Films the party from the front for friends, and both sides for enemies.</summary>
    void BirdEye(Team team, bool isBoss);

    void LookOutOver();

    /// <summary>Follows one figure.</summary>
    void PointCharacter(Transform character);

    /// <summary>Stops the rig, so that a timeline's cameras can take over.</summary>
    void TimelineMode();

    void CrossFade();

    /// <summary>Shows a white flash that fades in real time.</summary>
    void WhiteOut();

    /// <summary>Remembers the stage's depth of field as the normal one.</summary>
    void InitSR();

    void SetSelectSR(bool isSelect);
    void SetWaitingSR(bool isWaiting);
}

/// <summary>Where a camera can be had without the rest of the battle.</summary>
public interface ICameraContext
{
    BattleCamera BattleCamera { get; }
}
