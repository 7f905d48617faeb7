namespace Nerith.Date;

/// <summary>An item that can be given as a present on an outing, with the rewards for each one given.</summary>
public sealed class DatingItemData(MDatingItem? row) : DatingRewardRow<MDatingItem>(row, RewardSlots.Slots)
{
    public int Id => Row?.Id ?? 0;
    public int ItemId => Row?.ItemId ?? 0;

    /// <summary>
    /// A digit for each heroine that tells whether she loves the item; see <see cref="OutingRules.IsFavorite"/>.
    /// </summary>
    public string Favorite => Row?.Favorite ?? new string('0', MasterData.GetMHeroineAll().Count);
}
