using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using Nerith.Gacha;

namespace Nerith.Films;

/// <summary>A battle in which a skill is filmed.</summary>
/// <param name="Card">The card that has the skill; null for a character's own skill.</param>
sealed record SkillScene(MSkill Skill, MCharacter User, MCard? Card) : IBattleDataProvider
{
    const int Level = 40, Seed = 1, PartySize = 4, Foes = 3;

    const int Wolf = 1021, Alpha = 1031, Guard = 1121, Raptor = 1221, Biter = 1321, Wraith = 1421;

    /// <summary>
    /// For each heroine a place at the hour that suits her, and enemies of fire; the next ids are of water, earth and
    /// wind.
    /// </summary>
    static readonly (string Stage, int Foe)[] settings =
    [
        ("Bmap_00_A", Wolf), ("Bmap_06_D", Wolf), ("Bmap_05_C", Raptor), ("Bmap_17_B", Guard),
        ("Bmap_08_D", Wraith), ("Bmap_05_A", Alpha), ("Bmap_18_B", Wraith), ("Bmap_06_B", Biter)
    ];

    /// <summary>The battle's background, as the master data name it.</summary>
    public string Stage => settings[User.HeroineId - 1].Stage;

    /// <summary>An enemy of the element that the skill is strong against.</summary>
    public int Foe => settings[User.HeroineId - 1].Foe + (Skill.Attribute + 2) % 4;

    /// <summary>The path of the skill's timeline for this heroine.</summary>
    public string Show => $"{Skill.SkillPrefabName}/PC_{User.HeroineId:D2}_{(eElementType)Skill.Attribute}";

    /// <summary>The skills of all whom a gacha features.</summary>
    public static IEnumerable<SkillScene> All(MasterTables master) => master.Rows<MGachaFeatured>()
        .Select(row => (GachaItemType)row.Type switch
        {
            GachaItemType.Character => Of(master, master.Get<MCharacter>(row.PickupTargetId), null),
            GachaItemType.Card => OfCard(master, master.Get<MCard>(row.PickupTargetId)),
            _ => null
        })
        .OfType<SkillScene>().DistinctBy(scene => scene.Skill.Id);

    public Observable<BattleData> Get(BattleContext battle)
    {
        var master = MasterData.Tables;
        var builder = new BattleBuilder(MasterData.Tables, Seed);
        int[] cards = Card is null ? [] : [Card.Id];
        var foes = Enumerable.Repeat(master.EnemyOf(Foe, level: 1), Foes);
        var data = new BattleData
        {
            seed = Seed,
            friends = builder.CreateCharacterStatuses(
                new() { BattleCharacterList = { Party(master).Select(member => Rehearsal.Member(member.Id, Level, cards)) } }),
            waveDatas = builder.CreateWaveDatas([new Wave { EnemyList = { foes } }])
        };
        data.waveDatas[0].backgroundName = Stage;
        return Observable.Return(data);
    }

    /// <summary>The party: a skill that helps allies needs some, any other is shown alone.</summary>
    IEnumerable<MCharacter> Party(MasterTables master) =>
        master.Get<MSkillEffect>(Skill.SkillEffectId1).TargetType == (int)SkillEffectTargetType.Proponent
            ? master.Rows<MCharacter>().Prepend(User).DistinctBy(character => character.HeroineId).Take(PartySize)
            : [User];

    static SkillScene OfCard(MasterTables master, MCard card) =>
        Of(master, master.Rows<MCharacter>().First(character => character.HeroineId == card.HeroineId), card);

    static SkillScene Of(MasterTables master, MCharacter user, MCard? card) =>
        new(master.Get<MSkill>(card?.AbilityId ?? user.SkillId), user, card);
}
