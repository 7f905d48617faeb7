namespace Nerith.UI;

/// <summary>The order of the ring: heroines with a higher order first, the others by their id.</summary>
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

    /// <summary>The highest stands first.</summary>
    public int Order(int heroineID) => HeroineMax * (1 + (Orders.Find(entry => entry.HeroineID == heroineID)?.Order ?? 0)) - heroineID;
}
