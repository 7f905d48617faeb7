using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.Battle;

// The player's and the characters' experience before and after a quest. The gauge values are the progress within a level,
// from 0 to 1.
public sealed partial class ExperienceView
{
    public sealed record PlayerData
    {
        public int BeforeLevel { get; set; }
        public int AfterLevel { get; set; }
        public int GotExp { get; set; }
        public float BeforePlayerExpGaugeValue { get; set; }
        public float AfterPlayerExpGaugeValue { get; set; }

        /// <summary>
        /// Fills the data from the server's record. Call this before the record is merged into <see cref="LocalUser"/>,
        /// which has the old values.
        /// </summary>
        public PlayerData Set(UserData after)
        {
            var before = LocalUser.Instance.PlayerExp.CurrentValue;
            BeforeLevel = LocalUser.Instance.PlayerLv.CurrentValue;
            AfterLevel = after.Level;
            GotExp = after.Exp - before;
            BeforePlayerExpGaugeValue = MasterData.GetExpRate(before, eExpType.Player);
            AfterPlayerExpGaugeValue = MasterData.GetExpRate(after.Exp, eExpType.Player);
            return this;
        }
    }

    public sealed record CharaData
    {
        public int CharacterId { get; set; }
        public int BeforeCharacterLevel { get; set; }
        public int AfterCharacterLevel { get; set; }
        public int GotExp { get; set; }
        public float BeforeExpGaugeValue { get; set; }
        public float AfterExpGaugeValue { get; set; }

        /// <summary>
        /// Whether the character is one of those lent for the first battle. She is shown to gain experience although the
        /// player doesn't own her.
        /// </summary>
        public bool IsLent { get; set; }

        public CharaData Set(TUserCharacterInventory from, TUserCharacterInventory to)
        {
            CharacterId = from.CharacterId;
            BeforeCharacterLevel = from.Level;
            AfterCharacterLevel = to.Level;
            GotExp = to.Exp - from.Exp;
            BeforeExpGaugeValue = GaugeOf(from);
            AfterExpGaugeValue = GaugeOf(to);
            return this;
        }

        static float GaugeOf(TUserCharacterInventory record) =>
            record.Level >= GameDefine.GetCharacterMaxLevel(record.Rare) ? 1 : MasterData.GetExpRate(record.Exp, eExpType.Character);
    }
}
