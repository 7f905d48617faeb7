namespace Nerith.Makers.Figures;

/// <summary>How somebody bears her grief, and a little of it her shyness. Each value is 0 for a face without a way of its own.</summary>
public sealed record Grief
{
    /// <summary>Above 0 the brows are knit, as those of somebody who is angry with herself; below it they rise like a child's.</summary>
    public float Frown { get; init; }

    /// <summary>How level her brows stay while others' bend, from 0 to 1: those of somebody who holds it in.</summary>
    public float Level { get; init; }

    /// <summary>Raises her left brow above the right one, or below 0 the right one.</summary>
    public float Uneven { get; init; }

    /// <summary>How far she smiles, so that nobody worries; below 0 she pouts.</summary>
    public float Smile { get; init; }

    /// <summary>How hard she presses her lips together.</summary>
    public float Lips { get; init; }

    /// <summary>How far she looks away when she casts her eyes down: to her left, or below 0 to her right.</summary>
    public float Aside { get; init; }

    /// <summary>Widens the eyes, or lowers the lids below 0.</summary>
    public float Wide { get; init; }

    /// <summary>Whether she shuts her eyes when she breaks into tears.</summary>
    public bool Shuts { get; init; }

    /// <summary>How red her nose gets.</summary>
    public float Red { get; init; }
}
