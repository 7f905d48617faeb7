using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.Battle;

// Before and after of the player and of a character. The gauge values tell how far a level has come, from 0 to 1.
public sealed partial class ExperienceView
{
    public sealed record PlayerData
    {
        public int BeforeLevel { get; set; }
        public int AfterLevel { get; set; }
        public int GotExp { get; set; }
        public float BeforePlayerExpGuageValue { get; set; }
        public float AfterPlayerExpGuageValue { get; set; }

        /// <summary>Compares the record with the mirror, which must not have merged it yet.</summary>
        public PlayerData Set(UserData after)
        {
            var before = LocalUser.Instance.PlayerExp.CurrentValue;
            BeforeLevel = LocalUser.Instance.PlayerLv.CurrentValue;
            AfterLevel = after.Level;
            GotExp = after.Exp - before;
            BeforePlayerExpGuageValue = MasterData.GetExpRate(before, eExpType.Player);
            AfterPlayerExpGuageValue = MasterData.GetExpRate(after.Exp, eExpType.Player);
            return this;
        }
    }

    public sealed record CharaData
    {
        public int CharacterId { get; set; }
        public int BeforeCharacterLevel { get; set; }
        public int AfterCharacterLevel { get; set; }
        public int GotExp { get; set; }
        public float BeforeExpGuageValue { get; set; }
        public float AfterExpGuageValue { get; set; }

        /// <summary>She fights in the first battle, and is shown to grow although the player does not own her.</summary>
        public bool IsLent { get; set; }

        public CharaData Set(TUserCharacterInventory from, TUserCharacterInventory to)
        {
            CharacterId = from.CharacterId;
            BeforeCharacterLevel = from.Level;
            AfterCharacterLevel = to.Level;
            GotExp = to.Exp - from.Exp;
            BeforeExpGuageValue = GaugeOf(from);
            AfterExpGuageValue = GaugeOf(to);
            return this;
        }

        static float GaugeOf(TUserCharacterInventory record) =>
            record.Level >= GameDefine.GetCharacterMaxLevel(record.Rare) ? 1 : MasterData.GetExpRate(record.Exp, eExpType.Character);
    }
}
