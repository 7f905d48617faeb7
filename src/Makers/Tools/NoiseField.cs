namespace Nerith.Makers.Tools;

/// <summary>
/// Random noise that depends only on the position and the seed.
/// </summary>
readonly struct NoiseField(int seed)
{
    /// <summary>
    /// A random number from 0 to 1 for a cell. Those of neighbouring cells have nothing to do with each other.
    /// </summary>
    public float Cell(int x, int y)
    {
        var bits = (uint)(x * 374761393 + y * 668265263 + seed);
        bits = (bits ^ bits >> 13) * 1274126177;
        return ((bits ^ bits >> 16) & 0xFFFF) / 65535f;
    }

    /// <summary>Soft hills from 0 to 1, about one unit wide. With a period they repeat along x.</summary>
    public float At(float x, float y, int period = 0)
    {
        var column = (int)MathF.Floor(x);
        var row = (int)MathF.Floor(y);
        var across = Easing.Step(0, 1, x - column);
        var up = Easing.Step(0, 1, y - row);
        var left = Wrap(column);
        var right = Wrap(column + 1);
        return float.Lerp(
            float.Lerp(Cell(left, row), Cell(right, row), across),
                float.Lerp(Cell(left, row + 1), Cell(right, row + 1), across), up);

        int Wrap(int index) => period == 0 ? index : (index % period + period) % period;
    }
}
