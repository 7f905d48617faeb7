using Nerith.Api;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;

namespace Nerith.Battle;

/// <summary>What the result screens make of the server's answers.</summary>
public static partial class BattleResultUtility
{
    /// <summary>The box out of which a drop comes.</summary>
    public enum DropRarity { Bronze = 1, Silver, Gold, Rainbow }

    public static DropRarity GetDropRarity(int reason) => reason switch
    {
        0 or 2 => DropRarity.Bronze,
        4 or 9 => DropRarity.Gold,
        1 or 5 => DropRarity.Rainbow,
        _ => DropRarity.Silver
    };

    /// <summary>Before and after of a won quest. It reads the mirror for the former, so it is made before the answer is merged.</summary>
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

        /// <summary>The player's own fighters in the order of the party, as they are now and as they were.</summary>
        public IReadOnlyList<TUserCharacterInventory> Characters { get; }
        public IReadOnlyList<TUserCharacterInventory> OldCharacters { get; }

        public ExperienceView.PlayerData PlayerData { get; } = new();
        public DropView.TierData TierData { get; } = new();

        public Api.DataUserBattle.BattleResult? Result => Response.BattleResult;
        public IReadOnlyList<TierReward> TierReward => Response.TierRewardList;
    }
}
