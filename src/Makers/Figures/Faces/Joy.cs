namespace Nerith.Makers.Figures;

/// <summary>How somebody shows her joy. Each value is 0 for a face without a way of its own, which laughs with closed eyes.</summary>
public sealed record Joy
{
    /// <summary>How far her eyes stay open: about 0.6 for a soft look, 1 and more for eyes that beam.</summary>
    public float Eyes { get; init; }

    /// <summary>How much wider her mouth opens than others' do; at −1 she smiles with closed lips.</summary>
    public float Laugh { get; init; }

    /// <summary>How far she grins with one side, on which her eye narrows: her left, or below 0 her right.</summary>
    public float Grin { get; init; }

    /// <summary>How far her brows rise in the middle, as those of somebody who is moved; below 0 they are bold.</summary>
    public float Brows { get; init; }
}
