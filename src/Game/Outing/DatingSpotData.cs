namespace Nerith.Date;

/// <summary>A place for outings; without a row it is nowhere.</summary>
public sealed class DatingSpotData(MDatingSpot? row)
{
    public int Id => row?.Id ?? 0;
    public string Name => row?.Name ?? "";
}

/// <summary>An item that can be given on an outing.</summary>
public sealed class DatingItemData(MDatingItem? row)
{
    public int Id => row?.Id ?? 0;
    public int ItemId => row?.ItemId ?? 0;
}
