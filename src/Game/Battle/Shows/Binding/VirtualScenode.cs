namespace Nerith.Battle;

/// <summary>
/// The parts in a timeline that whoever plays it fills with real objects. The proponent acts, the opponent is acted on.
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
    /// <summary>The slot in which that stands.</summary>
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

    /// <summary>Something in the authored object itself, found by its path; no container holds it.</summary>
    Prefab = 500,
    Universal = 600
}
