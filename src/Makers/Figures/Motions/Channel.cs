namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// What a pose can say of one part of the body. Angles are degrees: bow (forwards), turn (to her left), lean (to her left).
/// Lengths are hundredths of her height.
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

    /// <summary>Fingers, thumb and forefinger from open (0) to a fist (1); the first number stands for those left out.</summary>
    GripL, GripR,

    /// <summary>Roll of what she holds around its length, and its tilt towards her fingers.</summary>
    WeaponL, WeaponR,

    /// <summary>Left, forwards, up, turn of the toes to the left, heel raised over the ball of the foot.</summary>
    FootL, FootR,
}
