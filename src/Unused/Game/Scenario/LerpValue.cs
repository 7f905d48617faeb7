/*
 * Blends between a start and an end value: Lerp limits the rate, then the subclass's Between does
 * the arithmetic for floats or colors.
 */
namespace Nerith.ADV;

/// <summary>Interpolates between two values. The rate is limited to 0 to 1.</summary>
public abstract record LerpValue<T>(T From, T To)
{
    public T Lerp(float rate) => Between(Math.Clamp(rate, 0, 1));

    /// <summary>
    /// Gets a share already within 0 to 1, so a rate of 1.5 arrives as 1 and yields To.
    /// </summary>
    protected abstract T Between(float share);
}

public sealed record LerpFloatValue(float From = 0, float To = 0) : LerpValue<float>(From, To)
{
    protected override float Between(float share) => float.Lerp(From, To, share);
}

public sealed record LerpColorValue(Color From = default, Color To = default) : LerpValue<Color>(From, To)
{
    protected override Color Between(float share) => Color.Lerp(From, To, share);
}
