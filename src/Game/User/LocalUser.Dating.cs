using Nerith.Api.DataUserDating;

namespace Nerith.General;

public sealed partial class LocalUser
{
    readonly Inventory<DateSpot> dateSpots = new(static spot => spot.Id, static spot => spot.Id);
    IReadOnlyList<int> charmLevels = [];

    /// <summary>The places for outings, by id.</summary>
    public IReadOnlyList<DateSpot> GetDatingListData() => [.. dateSpots.OrderBy(static spot => spot.Id)];
    public DateSpot? GetDatingData(int id) => dateSpots.Find(id);
    public void UpdateDatingData(params IEnumerable<DateSpot?> spots) => dateSpots.Put(spots.OfType<DateSpot>());

    /// <summary>The first is the highest level that a place can have.</summary>
    public IReadOnlyList<int> GetCharmLVList() => charmLevels;

    /// <summary>The highest level of a place. Until the server has sent it, a built-in value holds.</summary>
    public int MaxSpotLevel => charmLevels.Count > 0 ? charmLevels[0] : OutingRules.TopSpotLevel;

    public void UpdateCharmLVListData(IReadOnlyList<int>? levels) => charmLevels = levels ?? charmLevels;

    public bool IsGetCharm(int level) => level >= MaxSpotLevel;
}
