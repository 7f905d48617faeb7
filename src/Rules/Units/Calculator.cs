namespace Nerith.Rules;

/// <summary>The arithmetic of growing that characters, cards, weapons, skills and heroines share.</summary>
public static class Calculator
{
    /// <summary>The threshold of a level that the curve does not have.</summary>
    public const int NoLevel = -1;

    /// <summary>
    /// The level at an experience, with the experience at which it begins and ends; at the cap it ends at 0.
    /// </summary>
    /// <param name="threshold">The experience at which a level begins, from the rarity and the level.</param>
    public static (int Level, int Floor, int Next) CalcExp(int rarity, int total, int maxLevel, Func<int, int, int> threshold)
    {
        var level = 1;
        var floor = 0;
        var next = maxLevel < 2 ? NoLevel : threshold(rarity, 2);
        if (next == NoLevel)
            return (1, 0, 0);
        while (total >= next)
        {
            level++;
            if (level >= maxLevel)
                return (level, floor, 0);
            var after = threshold(rarity, level + 1);
            if (after == NoLevel)
                break;
            floor = next;
            next = after;
        }
        return (level, floor, next);
    }

    /// <summary>
    /// A stage as a gauge shows it: the level, the experience inside it, and how much the level takes.
    /// </summary>
    public static (int Level, int Exp, int Width) Split(this (int Level, int Floor, int Next) stage, int total) =>
        (stage.Level, total - stage.Floor, stage.Next - stage.Floor);

    /// <summary>A value on the straight line from level 1 to the cap; it stays at both ends.</summary>
    public static int Along(int first, int last, int level, int maxLevel) =>
        maxLevel <= 1 ? first : (int)(first + (last - first) * Math.Clamp((float)(level - 1) / (maxLevel - 1), 0, 1));
}
