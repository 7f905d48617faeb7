using Nerith.Api.User;
using static Nerith.Battle.BattleResultUtility;

namespace Nerith.Battle;

// The data that the panel shows.
public sealed partial class DropView
{
    public sealed record DropItem(eRewardTypes Type, int Id, int Quantity)
    {
        const int HighestRareRate = 20;

        /// <summary>The chance of the drop in percent, as the server sends it. 0 if the drop did not depend on chance.</summary>
        public int DropRate { get; init; }

        /// <summary>A caption over the icon.</summary>
        public string Text { get; init; } = "";

        public DropRarity DropRarity { get; init; } = DropRarity.Bronze;

        public bool IsRare => DropRate is >= 1 and <= HighestRareRate;
    }

    /// <summary>The season pass before and after a quest. The gauge values are the progress within a tier, from 0 to 1.</summary>
    public sealed record TierData
    {
        public const int XpOfTier = 1000;

        public int BeforeTier { get; set; }
        public int AfterTier { get; set; }
        public int GotXp { get; set; }
        public int BeforeNextXp { get; set; } = XpOfTier;
        public int AfterNextXp { get; set; } = XpOfTier;

        public float BeforeXpGaugeValue => (float)(XpOfTier - BeforeNextXp) / XpOfTier;
        public float AfterXpGuageValue => (float)(XpOfTier - AfterNextXp) / XpOfTier;

        /// <summary>
        /// Fills the data from the server's record. Call this before the record is merged into <see cref="LocalUser"/>,
        /// which has the old values.
        /// </summary>
        public TierData Set(UserData after)
        {
            var user = LocalUser.Instance;
            // The experience only becomes less when a new season has begun, which starts at 0.
            var isNewSeason = after.Xp < user.TierXp.CurrentValue;
            var before = isNewSeason ? 0 : user.TierXp.CurrentValue;
            BeforeTier = isNewSeason ? 0 : user.TierRank.CurrentValue;
            AfterTier = after.Tier;
            GotXp = after.Xp - before;
            BeforeNextXp = XpOfTier - before % XpOfTier;
            AfterNextXp = XpOfTier - after.Xp % XpOfTier;
            return this;
        }
    }
}
