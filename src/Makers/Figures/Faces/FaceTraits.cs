namespace Nerith.Makers.Figures;

/// <summary>What tells one face from another; every number is a small change around 0 unless said otherwise.</summary>
public sealed record FaceTraits
{
    /// <summary>Width of the lower and of the middle face.</summary>
    public float Jaw { get; init; }
    public float Cheeks { get; init; }

    /// <summary>Factors of the eye's size.</summary>
    public float EyeWidth { get; init; } = 1;
    public float EyeHeight { get; init; } = 1;

    /// <summary>Raises the outer corner of the eye, in shares of the head's height.</summary>
    public float EyeTilt { get; init; }

    public float BrowTilt { get; init; }

    /// <summary>Factor of the brow's thickness.</summary>
    public float Brow { get; init; } = 1;
}
