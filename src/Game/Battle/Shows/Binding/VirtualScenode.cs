namespace Nerith.Battle;

/// <summary>
/// The parts of a timeline, to which real objects are assigned before it plays. The proponent acts, and the opponent is the
/// target.
/// </summary>
public enum VirtualScenode
{
    None = 0,
    Root = 1,
    MainCamera = 2,
    TargetRoot = 3,
    PostEffectCamera = 4,
    CameraEpicenter = 5,
    MapObjectRoot = 6,
    CrossFader = 7,

    ProponentTeamRoot = 100,
    ProponentAllFix = 101,
    ProponentAllCenter = 102,

    /// <summary>The character's own object.</summary>
    ProponentCharacterParent = 200,
    /// <summary>The node of the character's slot.</summary>
    ProponentCharacterRoot = 201,
    ProponentCharacterWeaponR = 202,
    ProponentCharacterWeaponL = 203,
    ProponentCharacterMainAnimator = 204,
    ProponentCharacterWepAnimator = 205,
    ProponentCharacterWeaponR1 = 206,
    ProponentCharacterWeaponR2 = 207,
    ProponentCharacterWeaponR3 = 208,
    ProponentCharacterWeaponR4 = 209,
    ProponentCharacterWeaponL1 = 210,
    ProponentCharacterWeaponL2 = 211,
    ProponentCharacterWeaponL3 = 212,
    ProponentCharacterWeaponL4 = 213,
    ProponentCharacterHead = 214,
    ProponentCharacterRHand = 215,
    ProponentCharacterLHand = 216,
    ProponentCharacterParts = 217,
    ProponentCharacterOldRoot = 218,

    OpponentTeamRoot = 300,
    OpponentAllFix = 301,
    OpponentAllCenter = 302,

    OpponentCharacterParent = 400,
    OpponentCharacterRoot = 401,
    OpponentCharacterWeaponR = 402,
    OpponentCharacterWeaponL = 403,
    OpponentCharacterMainAnimator = 404,
    OpponentCharacterWepAnimator = 405,

    /// <summary>The authored object itself. It is never in a container.</summary>
    Prefab = 500,
    Universal = 600
}
