namespace Nerith.Rules;

/// <summary>What goods and pieces cost, and how much may be bought for money.</summary>
public static class ShopRules
{
    /// <summary>Stands for a stock without an end, and for an age bracket without a limit.</summary>
    public const int Unlimited = -1;

    const int HourOfNewMonth = 6;

    /// <summary>The price of one after the discount, rounded down.</summary>
    public static int Discounted(int price, int percent) => (int)((100L - percent) * price / 100);

    /// <summary>
    /// The price of a character's next piece after so many have been taken, and how many are left at that price.
    /// </summary>
    public static (int Rate, int Stock) PieceRate(int taken)
    {
        var steps = GameDefine.PIECE_EXCHANGE_RATES.Zip(GameDefine.PIECE_STOCK_EXCHANGE_RATES).ToList();
        foreach (var (rate, stock) in steps.SkipLast(1))
        {
            if (taken < stock)
                return (rate, stock - taken);
            taken -= stock;
        }
        return steps[^1];
    }

    /// <summary>
    /// The month in which money is counted, such as 202606. It begins at six in the morning of its first day.
    /// </summary>
    public static int MonthOf(DateTime date)
    {
        var counted = date.AddHours(-HourOfNewMonth);
        return counted.Year * 100 + counted.Month;
    }

    public static bool MaySpend(this MProductAge age, long inMonth) =>
        age.PurchaseLimit == Unlimited || inMonth <= age.PurchaseLimit;

    public static bool HasRoomForCrystals(long held, long more) => held + more <= GameDefine.CRYSTAL_LIMIT_CAPACITY;
}
