using Nerith.Api;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;

namespace Nerith.Battle;

/// <summary>Types and helpers that the result screens share.</summary>
public static partial class BattleResultUtility
{
    /// <summary>The kind of box in which a drop is shown.</summary>
    public enum DropRarity { Bronze = 1, Silver, Gold, Rainbow }

    public static DropRarity GetDropRarity(int reason) => reason switch
    {
        0 or 2 => DropRarity.Bronze,
        4 or 9 => DropRarity.Gold,
        1 or 5 => DropRarity.Rainbow,
        _ => DropRarity.Silver
    };

    /// <summary>
    /// The player's data before and after a won quest. Create it before the answer is merged, because the former come from
    /// <see cref="LocalUser"/>.
    /// </summary>
    public sealed class Context
    {
        public Context(BattleData battleData, IVictoryAnswer response)
        {
            BattleData = battleData;
            Response = response;
            Characters =
            [
                .. from friend in battleData.friends
                   where friend.AssistType == FriendAssistType.None
                   join record in response.TUserCharacterInventory on friend.Data.CharacterID equals record.CharacterId
                   select record
            ];
            OldCharacters = [.. Characters.Select(static record => LocalUser.Instance.GetTUserCharacterInventory(record.Id) ?? record)];
            PlayerData.Set(response.UserData);
            TierData.Set(response.UserData);
        }

        public BattleData BattleData { get; }
        public IVictoryAnswer Response { get; }

        /// <summary>The player's own members of the party, in its order, as they are after the quest.</summary>
        public IReadOnlyList<TUserCharacterInventory> Characters { get; }

        /// <summary>The same characters as they were before the quest.</summary>
        public IReadOnlyList<TUserCharacterInventory> OldCharacters { get; }

        public ExperienceView.PlayerData PlayerData { get; } = new();
        public DropView.TierData TierData { get; } = new();

        public Api.DataUserBattle.BattleResult? Result => Response.BattleResult;
        public IReadOnlyList<TierReward> TierReward => Response.TierRewardList;
    }
}
