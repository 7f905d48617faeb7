using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>A piece of clothing. Heights are fractions of the body height, angles degrees from the front.</summary>
abstract record Piece
{
    [MadeOf] public Cloth Cloth { get; init; } = new(Dye.Main);

    /// <summary>Distance from the skin.</summary>
    public float Lift { get; init; } = 0.004f;

    public float Thickness { get; init; } = 0.002f;

    public abstract void Wear(Tailor tailor);

    /// <summary>The light left at a place of a sheet with so many folds: their valleys deepen downwards.</summary>
    protected static float Folded(Vector2 position, int folds) =>
        folds == 0 ? 1 : 1 - MathF.Pow(0.5f - 0.5f * MathF.Cos(position.X * folds * MathF.Tau), 2) * (0.3f + 0.45f * position.Y);
}
