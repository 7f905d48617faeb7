namespace Nerith.Makers.Figures;

/// <summary>
/// The individual traits of a face. Values with a default of 1 are factors; the others are added, with lengths as
/// fractions of the head's height.
/// </summary>
public sealed record FaceTraits
{
    /// <summary>Width of the tip, the lower and the middle of the face, as a share of the usual.</summary>
    public float Chin { get; init; }
    public float Jaw { get; init; }
    public float Cheeks { get; init; }

    /// <summary>How much longer everything below the eyes is.</summary>
    public float Length { get; init; }

    public float EyeWidth { get; init; } = 1;
    public float EyeHeight { get; init; } = 1;

    /// <summary>Raises the outer corner of the eye.</summary>
    public float EyeTilt { get; init; }

    /// <summary>From 0 for a round upper lid to 1 for one that lies straight across the iris.</summary>
    public float LidFlat { get; init; }

    /// <summary>Moves the highest point of the upper lid, from the nose (−1) to the temple (1).</summary>
    public float LidPeak { get; init; }

    /// <summary>How deep the lower lid hangs.</summary>
    public float LowerLid { get; init; } = 1;

    public float Iris { get; init; } = 1;

    /// <summary>The pupil's width; a cat has about a half.</summary>
    public float Pupil { get; init; } = 1;

    /// <summary>The thickness of the line of lashes, the length of its wing, and that of the two loose ones.</summary>
    public float Lash { get; init; } = 1;
    public float Wing { get; init; } = 1;
    public float LooseLashes { get; init; } = 1;

    /// <summary>The brow's thickness.</summary>
    public float Brow { get; init; } = 1;
    public float BrowLength { get; init; } = 1;
    public float BrowArch { get; init; } = 1;
    public float BrowHeight { get; init; }

    /// <summary>Raises its outer end.</summary>
    public float BrowTilt { get; init; }

    /// <summary>How far the nose stands out: 0 for the small one of a young woman, 1 for a man's.</summary>
    public float Nose { get; init; }

    /// <summary>How far ears stand out. Hair that hangs over them would leave only white chips of them to be seen.</summary>
    public float Ears { get; init; } = 1;

    public float MouthHeight { get; init; } = 0.136f;
    public float MouthWidth { get; init; } = 1;

    /// <summary>Raises both corners of the mouth, or only the figure's left one.</summary>
    public float Smile { get; init; }
    public float Smirk { get; init; }

    /// <summary>Raises the middle of the mouth, like a cat's.</summary>
    public float LipPeak { get; init; }

    /// <summary>How red cheeks and lips are.</summary>
    public float Blush { get; init; } = 1;
    public float Lips { get; init; } = 1;

    public bool HasFreckles { get; init; }

    /// <summary>Whether tears fall in single drops; otherwise they run down in a stream.</summary>
    public bool ShedsDrops { get; init; }

    /// <summary>From −1 for somebody who lets her tears run to 1 for somebody who fights them.</summary>
    public float Restraint { get; init; }

    public Grief Grief { get; init; } = new();
    public Joy Joy { get; init; } = new();

    /// <summary>How deep the lines are that years draw around eyes and mouth, from 0 to 1.</summary>
    public float Wrinkles { get; init; }

    /// <summary>
    /// How far a face has sunk with the years, from 0 to 1: below the cheekbones it is hollow, and beside the mouth and at the
    /// jaw it gathers.
    /// </summary>
    public float Sag { get; init; }

    /// <summary>How old a face is that has left the middle of life behind, from 0 to 1.</summary>
    public float Old { get; init; }

    /// <summary>The position of a beauty spot: distance to the figure's left of the nose, and above the chin.</summary>
    public float[]? Mole { get; init; }

    /// <summary>The same face when it has left youth behind.</summary>
    /// <param name="share">From 0 for a young face to 1 in the middle of life.</param>
    public FaceTraits GrownUp(float share, bool isMan)
    {
        var strength = isMan ? 0.65f + 0.35f * share : share;
        return strength == 0 ? this : this with
        {
            EyeHeight = EyeHeight * (1 - 0.14f * strength),
            EyeWidth = EyeWidth * (1 - 0.07f * strength),
            Nose = Nose + strength * (isMan ? 1 : 0.6f),
            Jaw = Jaw + strength * (isMan ? 0.10f : 0.04f),
            Chin = Chin + strength * (isMan ? 0.30f : 0.10f),
        };
    }

    /// <summary>The same face in later years.</summary>
    /// <param name="share">From 0 for a young face to 1 for an old one.</param>
    public FaceTraits Aged(float share, bool isMan) => share == 0 ? this : this with
    {
        Chin = Chin + 0.30f * share,
        Jaw = Jaw + 0.14f * share,
        Cheeks = Cheeks - 0.02f * share,
        // A man's eyes grow small early.
        EyeHeight = EyeHeight * (1 - 0.24f * (isMan ? MathF.Cbrt(share) : share)),
        EyeWidth = EyeWidth * (1 - 0.12f * (isMan ? MathF.Cbrt(share) : share)),
        EyeTilt = EyeTilt - 0.012f * share,
        LidFlat = float.Lerp(LidFlat, 0.35f, share),
        Iris = Iris * (1 + 0.04f * share),
        Lash = Lash * (1 - (isMan ? 0.25f : 0) * share),
        Wing = Wing * (1 - 0.7f * share),
        LooseLashes = LooseLashes * (1 - share),
        BrowTilt = BrowTilt - 0.012f * share,
        // A man's grow bushy, a woman's soft and full.
        Brow = Brow * (1 + (isMan ? 0.7f : 1.1f) * share),
        MouthWidth = MouthWidth * (1 + 0.10f * share),
        Blush = Blush * (1 + 0.1f * share),
        Lips = Lips * (1 - 0.3f * share),
        Sag = Sag + share,
        Wrinkles = Wrinkles + share,
    };

    /// <summary>The same face after the middle of life: small eyes below lids that hang at their outer ends, thin lips and brows.</summary>
    /// <param name="share">From 0 in the middle of life to 1 for a very old face.</param>
    public FaceTraits GrownOld(float share, bool isMan) => share == 0 ? this : this with
    {
        Old = share,
        Jaw = Jaw - 0.08f * share,
        Chin = Chin - 0.12f * share,
        EyeHeight = EyeHeight * (1 - 0.10f * share),
        EyeWidth = EyeWidth * (1 - 0.06f * share),
        LidPeak = LidPeak - 0.9f * share,
        Lash = Lash * (1 - (isMan ? 0.05f : 0.28f) * share),
        Brow = Brow * (1 - (isMan ? 0.1f : 0.25f) * share),
        MouthWidth = MouthWidth * (1 + 0.08f * share),
        Blush = Blush * (1 - 0.2f * share),
        Lips = Lips * (1 - 0.5f * share),
    };
}
