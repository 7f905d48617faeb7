using Nerith.Server;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Units;

/// <summary>A player who has been there for long.</summary>
static class Collector
{
    /// <summary>Every character, card and weapon, each grown to another degree; every third is at its cap.</summary>
    public static void OwnsEverything(Account account)
    {
        var master = account.Realm.Master;
        foreach (var row in master.Rows<MCharacter>()
            .Where(row => row.BookId > 0 && account.Character(row.Id) is not { GetAt.Length: > 0 }))
            account.Give(eRewardTypes.Character, row.Id, 1);
        foreach (var row in master.Rows<MCard>().Where(row => account.Cards.All(card => card.CardId != row.Id)))
            account.Give(eRewardTypes.Card, row.Id, 1);
        foreach (var row in master.Rows<MWeapon>().Where(row => row.BookId > 0))
            account.Give(eRewardTypes.Weeapon, row.Id, row.Id % 100 == 1 ? 3 : 1);

        foreach (var (n, character) in account.Characters.Index())
        {
            character.Rare += n % 3;
            character.SkillLevel = 1 + n % GameDefine.MAX_SKILL_LEVEL;
            (character.Level, character.Exp) = Grown(eExpType.Character, GameDefine.GetCharacterMaxLevel(character.Rare), n);
        }
        foreach (var (n, card) in account.Cards.Index())
        {
            card.LimitBreakTimes = n % 5;
            (card.Level, card.Exp) = Grown(eExpType.Card, GameDefine.GetCardMaxLevel(card.Rare, card.LimitBreakTimes), n);
        }
        foreach (var (n, weapon) in account.Weapons.Index())
        {
            (weapon.Level, weapon.Exp) =
                Grown(eExpType.Weapon, GameDefine.GetWeaponMaxLevel(master.Get<MWeapon>(weapon.WeaponId).Rare), n);
            (weapon.WeaponOptionLotId1, weapon.WeaponOptionLotId2, weapon.WeaponOptionLotId3) = (1 + n % 11, 11, 8);
            (weapon.WeaponOptionRank1, weapon.WeaponOptionRank2, weapon.WeaponOptionRank3) = (1 + n % 20, 3, 1);
            weapon.IsLock = n % 7 == 6 ? 1 : 0;
        }

        (int Level, int Exp) Grown(eExpType type, int cap, int n)
        {
            var level = n % 3 == 0 ? cap : 1 + n * 37 % (cap - 1);
            var floor = master.Curve(type).Stage(level)!.Exp;
            return (level, level == cap ? floor : (floor + master.Curve(type).Stage(level + 1)!.Exp) / 2);
        }
    }
}
