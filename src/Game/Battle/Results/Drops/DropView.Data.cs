using Nerith.Api.User;
using static Nerith.Battle.BattleResultUtility;

namespace Nerith.Battle;

// What the panel shows.
public sealed partial class DropView
{
    public sealed record DropItem(eRewardTypes Type, int Id, int Quantity)
    {
        const int HighestRareRate = 20;

        /// <summary>As the server tells it; 0 for what is not left to chance.</summary>
        public int DropRate { get; init; }

        /// <summary>A caption over the icon.</summary>
        public string Text { get; init; } = "";

        public DropRarity DropRarity { get; init; } = DropRarity.Bronze;

        public bool IsRare => DropRate is >= 1 and <= HighestRareRate;
    }

    /// <summary>Before and after of the season pass. The gauge values tell how far a tier has come, from 0 to 1.</summary>
    public sealed record TierData
    {
        public const int XpOfTier = 1000;

        public int BeforeTier { get; set; }
        public int AfterTier { get; set; }
        public int GotXp { get; set; }
        public int BeforeNextXp { get; set; } = XpOfTier;
        public int AfterNextXp { get; set; } = XpOfTier;

        public float BeforeXpGuageValue => (float)(XpOfTier - BeforeNextXp) / XpOfTier;
        public float AfterXpGuageValue => (float)(XpOfTier - AfterNextXp) / XpOfTier;

        /// <summary>Compares the record with the mirror, which must not have merged it yet.</summary>
        public TierData Set(UserData after)
        {
            var user = LocalUser.Instance;
            // Only a new season lowers it, and that begins with nothing.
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
