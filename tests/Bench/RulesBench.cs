/*
 * Times 1000 battles that are fought by the rules alone, one after another on the calling thread.
 * Run reads the master tables, keeps the battles with exactly two waves and makes a party for each
 * of them, all before the clock starts. Play then goes through these fights in turn, building
 * fresh battle data each time and using the loop's number as the seed.
 */
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Battle;
using Nerith.Formats;
using Nerith.Master;
using Nerith.Rules;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Bench;

/// <summary>Whole battles without pictures, from the server's answer to the last blow.</summary>
static class RulesBench
{
    const int Battles = 1000, Waves = 2;

    public static void Run(Report report)
    {
        var master = new MasterTables(new MasterFiles(Deployment.Current.LocalMasterKey, Deployment.Current.LocalMasterIv)
            .Read(Path.Combine(ContentFolder.Public, "masterdata")));
        // The party takes its level from the first enemy of the last wave, so that wave must have
        // at least one.
        var fights = master.Rows<MBattle>().Select(battle => master.WavesOf(battle)).Where(waves => waves.Count == Waves)
            .Select(waves => (Waves: waves, Deck: Party(master, level: waves[^1].EnemyList[0].DisplayLevel))).ToArray();
        var (wins, turns) = (0, 0);

        void Play()
        {
            wins = turns = 0;
            for (var seed = 0; seed < Battles; seed++)
            {
                // With 300 fights, seed 301 would take fight 1 again, but with another seed than
                // before. Without any fight the remainder would divide by zero.
                var (waves, deck) = fights[seed % fights.Length];
                var builder = new BattleBuilder(master, seed);
                var data = new BattleData
                {
                    friends = builder.CreateCharacterStatuses(deck), waveDatas = builder.CreateWaveDatas(waves)
                };
                wins += new HeadlessBattle(master, data).Play() == Battle.BattleResult.Win ? 1 : 0;
                turns += data.currentTurnNum;
            }
        }

        // This run fills in the counts for the text below, which is put together before Time
        // starts measuring. Later runs begin again at zero with the same seeds. The turns are
        // divided as whole numbers, so 7900 turns would show as 7.
        Play();
        report.Time($"{Battles} battles of two waves on one core ({wins} won, {turns / Battles} turns each)",
            Play, aimMilliseconds: 1000);
    }

    /// <summary>Four heroines with two cards each, as strong as their enemies.</summary>
    static BattleDeck Party(MasterTables master, int level)
    {
        var characters = master.Rows<MCharacter>().Take(4)
            .Select(row => new TUserCharacterInventory { CharacterId = row.Id, Rare = 3, Level = level, SkillLevel = 1 })
            .ToList();
        var cards = master.Rows<MCard>().Take(8)
            .Select(row => new TUserCardInventory { CardId = row.Id, Level = 20, SkillLevel = 1 }).ToList();
        // Heroine 0 gets cards 0 and 1, heroine 3 cards 6 and 7. Four heroines therefore need all
        // eight cards, and with fewer in the table the index would run past the end.
        return new OwnedUnits(master, characters, cards, []).ToBattleDeck(characters.Select((character, index) => new Deck
        {
            Idx = index, CharacterId = character.CharacterId,
            CardId1 = cards[2 * index].CardId, CardId2 = cards[2 * index + 1].CardId
        }));
    }
}
