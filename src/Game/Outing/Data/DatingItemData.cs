namespace Nerith.Date;

/// <summary>An item that can be given on an outing; each one that is given brings its rewards.</summary>
public sealed class DatingItemData(MDatingItem? row) : DatingRewardRow<MDatingItem>(row, RewardSlots.Slots)
{
    public int Id => Row?.Id ?? 0;
    public int ItemId => Row?.ItemId ?? 0;

    /// <summary>Who loves it; see <see cref="OutingRules.IsFavorite"/>.</summary>
    public string Favorite => Row?.Favorite ?? new string('0', MasterData.GetMHeroineAll().Count);
}
