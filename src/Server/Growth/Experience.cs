/*
 * Adds experience to players, characters and heroines and announces the levels they reach. Each
 * GainExp lets the matching curve turn the old level, the old experience and the gain into new
 * values, and raises an announcement only if the level went up. Heroines also receive rewards for
 * the levels passed. HeroineRewards later collects these from the announcements, so it must be
 * called after the gain.
 */
using Nerith.Api.DataReward;
using Nerith.Api.DataUserInventory;

namespace Nerith.Server;

/// <summary>One gain may pass several levels; the last is announced.</summary>
public sealed record PlayerLevelReached(int Level) : Announcement;

public sealed record CharacterLevelReached(int CharacterId, int Level) : Announcement;

/// <param name="Rewards">The rewards of all levels that were passed. The player has them already.</param>
public sealed record HeroineLevelReached(int HeroineId, int Level, IReadOnlyList<Reward> Rewards) : Announcement;

/// <summary>Experience, and the levels that come of it.</summary>
static class Experience
{
    /// <summary>The rewards of heroines' levels that were reached in this call, for its answer.</summary>
    public static IEnumerable<Reward> HeroineRewards(this Player player) =>
        player.Announced<HeroineLevelReached>().SelectMany(static news => news.Rewards);

    public static void GainExp(this Player player, int gain)
    {
        var user = player.User;
        // The old level is kept because the next statement overwrites it. The player's curve gets
        // no cap, unlike the other two.
        var before = player.User.Level;
        (user.Level, user.Exp) = player.Realm.Master.Curve(eExpType.Player).Grow(user.Level, user.Exp, gain);
        if (user.Level > before)
            player.Raise(new PlayerLevelReached(user.Level));
    }

    public static void GainExp(this Player player, TUserCharacterInventory character, int gain)
    {
        var before = character.Level;
        // The cap depends on the character's rarity, so it is worked out anew for each gain.
        var cap = GameDefine.GetCharacterMaxLevel(character.Rare);
        (character.Level, character.Exp) = player.Realm.Master.Curve(eExpType.Character)
            .Grow(before, character.Exp, gain, cap);
        if (character.Level > before)
            player.Raise(new CharacterLevelReached(character.CharacterId, character.Level));
    }

    public static void GainExp(this Player player, TUserHeroineInventory heroine, int gain)
    {
        var master = player.Realm.Master;
        var before = heroine.Level;
        var cap = master.Get<MHeroine>(heroine.HeroineId).LevelLimit;
        (heroine.Level, heroine.Exp) = master.Curve(eExpType.Heroine).Grow(before, heroine.Exp, gain, cap);
        // Experience that reaches no new level is stored, but brings neither rewards nor an
        // announcement.
        if (heroine.Level == before)
            return;
        // The old level is left out and the new one included: going from 3 to 5 collects the rows
        // of 4 and 5. Rewards of level 3 are not given again.
        List<Reward> rewards =
        [
            .. from row in master.Rows<MHeroineAchievement>()
               where row.HeroineId == heroine.HeroineId && row.Level > before && row.Level <= heroine.Level
               select new Reward { RewardType = row.RewardType, RewardId = row.RewardId, Quantity = row.RewardQuantity }
        ];
        // The rewards are handed over before the announcement, so listeners find them with the
        // player already.
        foreach (var reward in rewards)
            player.Give(reward);
        player.Raise(new HeroineLevelReached(heroine.HeroineId, heroine.Level, rewards));
    }
}
