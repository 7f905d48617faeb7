namespace Nerith.UI;

/// <summary>
/// The order of the heroines in the ring. The template can put some first; the others follow by their ids.
/// </summary>
[AuthoredRecord]
public sealed class HeroineChannelOrder
{
    [AuthoredRecord]
    public sealed class HeroineOrder
    {
        [Authored] public int HeroineID { get; set; }

        [Authored] public int Order { get; set; }
    }

    [Authored] public List<HeroineOrder> Orders { get; } = [];

    static int HeroineMax => MasterData.GetMHeroineAll().Count;

    /// <summary>The sort key of a heroine. The highest is first.</summary>
    public int Order(int heroineID) =>
        HeroineMax * (1 + (Orders.Find(entry => entry.HeroineID == heroineID)?.Order ?? 0)) - heroineID;
}
