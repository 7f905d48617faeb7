using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>
/// Which mementos a heroine has given. Her record holds them as a binary numeral, whose last digit is number 1.
/// </summary>
public static class Mementos
{
    /// <summary>The number that stands for no memento.</summary>
    public const int None = -1;

    public static bool Has(string numeral, int number) =>
        number >= 1 && number <= numeral.Length && numeral[^number] == '1';

    /// <summary>Notes a memento in the heroine's record. False if it is there already.</summary>
    public static bool Add(TUserHeroineInventory heroine, int number)
    {
        if (Has(heroine.MemorabiliaFlag, number))
            return false;
        var flags = heroine.MemorabiliaFlag.PadLeft(number, '0').ToCharArray();
        flags[^number] = '1';
        heroine.MemorabiliaFlag = new(flags);
        return true;
    }
}
