using Nerith.UI;
using static Nerith.General.eRewardTypes;

namespace Nerith.HeartScope;

public static partial class Utility
{
    /// <summary>What nodes give and cost, in words.</summary>
    public static class Reward
    {
        const string Nothing = "なし";

        public static bool IsValidNodeReward(eRewardTypes kind) =>
            kind is Character or eRewardTypes.Scenario or eRewardTypes.Parameter or Voice or MainSkillLevel;

        public static bool IsValidRewardParameter(eStatusType status) => status is >= eStatusType.MaxHP and <= eStatusType.SPD;

        public static bool IsRequireFragment(RequireType cost) => cost == RequireType.Fragment;

        public static bool IsRequireKey(RequireType cost) => cost == RequireType.Key;

        public static bool IsRequireMateria(RequireType cost) =>
            cost is not (RequireType.None or RequireType.Key or RequireType.Fragment);

        public static string Name(eRewardTypes kind) => kind == None ? Nothing : MasterData.GetRewardTypeName(kind);

        public static string Name(MHeartScope? row) => row is null or { RewardType: 0 }
            ? Nothing
            : MasterData.GetRewardName((eRewardTypes)row.RewardType, row.RewardValue) ?? "";

        public static string RewardTitle(eRewardTypes kind) =>
            Name(kind) + (kind is eRewardTypes.Parameter or MainSkillLevel ? "アップ" : "獲得");

        public static string Explain(eRewardTypes kind, int value, int amount) => kind switch
        {
            Character => MasterData.GetMCharacter(value)?.Name
                + Word.CONVERT_FRAGMENT_NOTICE.Replace(Word.FRAGMENT_GENERAL_NAME, GameDefine.GetFragmentName(value)),
            eRewardTypes.Scenario => MasterData.GetRewardName(kind, value) ?? "",
            eRewardTypes.Parameter => $"{MasterData.GetStatusTypeName((eStatusType)value, japanese: true)}　+ {amount}",
            Voice => $"{MasterData.GetRewardName(kind, value)}\nヒロインEXP ＋{amount}",
            MainSkillLevel => Word.SKILL_LVUP_MESSAGE,
            _ => "---"
        };

        /// <summary>The cost and how much of it is held; it ends with a line break.</summary>
        public static string UnlockExplain(MHeartScope row, HeartScopeData board) =>
            $"{CostName(row)} ×{row.ConsumeQuantity}（所持数　{Held(row, board)}）\n";

        public static string CostName(MHeartScope row) => IsRequireFragment((RequireType)row.ConsumeType)
            ? GameDefine.GetFragmentName(row.CharacterId)
            : MasterData.GetMItem(row.ConsumeId)?.Name ?? "";

        public static int Held(MHeartScope row, HeartScopeData board) =>
            RequireTUserItemQuantity((RequireType)row.ConsumeType, board.CharacterData);

        /// <param name="isFragment">
        /// Whether the reward is pieces of an owned character. Ask before the release, after which every character is
        /// owned.
        /// </param>
        public static string RewardGetTitle(MHeartScope row, bool isFragment) => (eRewardTypes)row.RewardType switch
        {
            eRewardTypes.Parameter => RewardTitle(eRewardTypes.Parameter) + Name(row),
            Character when isFragment => GameDefine.GetFragmentName(row.RewardValue) + "獲得",
            var kind => IsValidNodeReward(kind) ? RewardTitle(kind) : "Get!!"
        };

        /// <param name="character">As she is after the release.</param>
        public static string RewardMessage(MHeartScope row, bool isFragment, CharacterData character) =>
            (eRewardTypes)row.RewardType switch
            {
                Character when isFragment => $"{GameDefine.GetFragmentName(row.RewardValue)} ×{row.RewardQuantity}",
                MainSkillLevel => $"Lv.{character.Skill_Level - 1}　⇒　Lv.{character.Skill_Level}",
                eRewardTypes.Parameter when character.ValueOf((InfoParameterTypes)row.RewardValue) is var now =>
                    $"{now - row.RewardQuantity}　⇒　{now}",
                _ => Name(row)
            };

        /// <summary>The label of the button that closes a reward. After a voice, the heroine's experience follows.</summary>
        public static string GetReleaseViewCloseText(HeartScopeNodeData node) => node.RewardType == Voice ? "Next" : "Close";
    }
}
