namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// A part of the body that poses control, with its numbers. Angles are degrees: bow (forwards), turn and lean (to the
/// figure's left). Lengths are hundredths of the body height.
/// </summary>
enum Channel
{
    /// <summary>Left, up, forwards.</summary>
    Move,

    /// <summary>Bow, turn, lean.</summary>
    Hips, Waist, Chest, Neck, Head,

    /// <summary>Up, forwards.</summary>
    ShoulderL, ShoulderR,

    /// <summary>Raised forwards and sideways from hanging down, twist inwards, bend of the elbow.</summary>
    ArmL, ArmR,

    /// <summary>Bend towards the palm, towards the thumb, roll of the palm to the front.</summary>
    HandL, HandR,

    /// <summary>
    /// Fingers, thumb and forefinger from open (0) to a fist (1); the first number stands for those left out.
    /// </summary>
    GripL, GripR,

    /// <summary>
    /// Of a held weapon: roll around its length, tilt towards the fingers (360 twirls it), how far it has slid towards
    /// its tip, and how high it is tossed.
    /// </summary>
    WeaponL, WeaponR,

    /// <summary>
    /// Left, forwards, up, turn of the toes to the left, heel raised over the ball of the foot. Written as "legL", the
    /// foot is in the air and moves with the body: its position is relative to where it would stand below the hips.
    /// </summary>
    FootL, FootR,

    // The rest is for fighting. Directions are relative to the foe, not to the trunk, and turn along with Spin.

    /// <summary>Turns the whole figure to its left. Planted feet stay in place and pivot.</summary>
    Spin,

    /// <summary>
    /// In place of Hips, Waist and Chest: tilt towards the foe, turn of the hips, turn of the chest, lean, curl of the
    /// back.
    /// </summary>
    Body,

    /// <summary>In place of Neck and Head: bow, turn and lean of the face.</summary>
    Look,

    /// <summary>
    /// In place of Arm: the direction from shoulder to wrist, outwards (90 is the arm's own side, 180 behind) and up
    /// (beyond 90 over the head); per cent of the arm's length; lift of the elbow; 1 if the direction is relative to
    /// the chest. Written as "touchL", it takes the numbers of "reachL" and keeps the hand at that place of the body.
    /// </summary>
    SwingL, SwingR,

    /// <summary>
    /// Where a blade or shaft points, outwards and up, and its roll. The hand finds its own way to hold it.
    /// </summary>
    BladeL, BladeR,

    /// <summary>
    /// In place of Blade, for weapons that point along the fingers: a gun's barrel, a bow's arrow. A roll of 90 turns
    /// the palm up.
    /// </summary>
    PointL, PointR,

    /// <summary>
    /// How firmly (0 to 1) the left hand holds the right one's weapon too, and how far towards its tip.
    /// </summary>
    Haft,

    /// <summary>
    /// How firmly the right hand holds the string of the left one's bow, and how far it has drawn it.
    /// </summary>
    Nock,

    /// <summary>
    /// How firmly (0 to 1) each hand lies on what is worn on the chest, however far that stands out. Written as "layL", it takes the
    /// numbers of "reachL".
    /// </summary>
    LieL, LieR,

    /// <summary>Where the weapon's butt and tip are from its grip. Neither goes into the floor.</summary>
    Span,

    /// <summary>
    /// The first of the channels that a body of another build names itself, one for each of its joints.
    /// </summary>
    Joint,
}
