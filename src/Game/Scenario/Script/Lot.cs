namespace Nerith.Util;

/// <summary>Draws an index at random, with probabilities in proportion to the weights.</summary>
public static class Lot
{
    public static int Draw(IEnumerable<int> weights) =>
        Draw(weights, weight => weight, (low, high) => Chance.Game.Range(low, high + 1));

    /// <param name="randomRange">Returns a random number between the two arguments, both included.</param>
    public static int Draw<T>(IEnumerable<T> elements, Func<T, int> keySelector, Func<int, int, int> randomRange)
    {
        var weights = elements.Select(keySelector).ToArray();
        if (weights.Length == 0)
            throw new Exception("要素数が0");
        var total = weights.Sum();
        if (total == 0)
            throw new Exception("重みの合計が0");
        var index = RandomDraws.IndexOf(randomRange(0, total - 1), weights);
        return index >= 0 ? index : throw new Exception("ここに来たらバグ");
    }
}
