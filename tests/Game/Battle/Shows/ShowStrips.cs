/*
 * Plays battle shows one after another, films each as a sheet of pictures and checks that its
 * timeline lasts about as long as expected. A test starts a fight, takes the battle over, picks
 * user, skill and target from the live statuses, and gives the Routine from Rehearsal.Use to
 * FilmShow, whose seconds it asserts. FilmShow returns only when the action is done, so the shows
 * of one fight never overlap.
 */
using Nerith.Battle;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Battle;

/// <summary>Twelve moments of every show from the game's own camera, in build/pictures/shows.</summary>
public sealed class ShowStrips
{
    /// <summary>
    /// The order matters: a name's index plus one is the id that goes into the party, so riese is 1
    /// and coralie 8.
    /// </summary>
    static readonly string[] heroines = ["riese", "mireille", "karin", "adele", "sylvie", "fiona", "selene", "coralie"];

    public static TheoryData<string> Heroines => [.. heroines];

    [Theory, MemberData(nameof(Heroines))]
    public async Task A_heroines_skills_last_longer_with_their_rarity(string heroine)
    {
        // For fiona the id is 6 and the party [6, 46, 54, 7]. Only the first three are filmed; the
        // remainder in the last one turns 8 back into 1.
        var id = Array.IndexOf(heroines, heroine) + 1;
        // From three slots, and against three sizes of enemies.
        await using var player = await Against([id, id + 40, id + 48, id % 8 + 1], Foe.Wolf + 1, Foe.Guard + 2, Foe.Alpha + 3).Start();
        await player.TakeOver();
        var (party, foes) = (Fighting.Context.Status.Friends.Statuses, Fighting.Context.Status.Enemies.Statuses);

        for (var stars = 1; stars <= 3; stars++)
        {
            var (user, skill) = (party[stars - 1], party[stars - 1].Skills[1]);
            var target = skill.Data.Target.GetTeam() == TargetTeam.Opponent ? foes[stars - 1] : user;
            var seconds = await player.FilmShow($"{heroine}_{stars}", Rehearsal.Use(skill, user, target));
            Assert.InRange(seconds, stars < 3 ? 2.5 : 5, stars < 3 ? 3.5 : 6);
        }
    }

    [Theory, MemberData(nameof(Heroines))]
    public async Task A_heroines_normal_attacks_are_short(string heroine)
    {
        await using var player = await Against([Array.IndexOf(heroines, heroine) + 1], Foe.Wolf + 1, Foe.Warden + 2, Foe.Guard).Start();
        await player.TakeOver();
        var (user, foes) = (Fighting.Actor, Fighting.Context.Status.Enemies.Statuses);

        for (var variant = 1; variant <= 3; variant++)
        {
            // Seeds the game's generator with the first number from 0 to 98 whose first Range(1,
            // 4) gives this variant. It has to happen right before Use, because any other draw in
            // between would shift the result.
            Chance.Game.Seed(Enumerable.Range(0, 99).First(seed => new Chance(seed).Range(1, 4) == variant));
            var seconds = await player.FilmShow($"{heroine}_attack{variant}", Rehearsal.Use(user.Skills[0], user, foes[variant - 1]));
            Assert.InRange(seconds, 1.2, 1.6);
        }
    }

    /// <summary>One card for each shared show, and two if melee and ranged heroines play it differently.</summary>
    [Theory]
    [InlineData("Attack_One", 1, 7)]
    [InlineData("Attack_One", 2, 8)]
    [InlineData("Attack_All", 2, 4)]
    [InlineData("Attack_All", 3, 3)]
    [InlineData("Magic_One", 4, 5)]
    [InlineData("Magic_All", 2, 2)]
    [InlineData("Magic_All", 1, 6)]
    [InlineData("Assist_All", 1, 1)]
    [InlineData("Support_All", 2, 2)]
    [InlineData("Support_One", 2, 7)]
    [InlineData("Support_Self", 3, 6)]
    public async Task Anybody_can_play_a_card(string show, int element, int heroine)
    {
        var master = Makers.MasterData.MasterSet.Load(Path.Combine(ContentFolder.Public, "masterdata"));
        // Cards whose skill is not found are passed over, and First throws if none has this show
        // and element, so a change of the master data can break a case.
        var card = master.Rows<MCard>().First(card =>
            master.Find<MSkill>(card.AbilityId) is { } skill && skill.SkillPrefabName == show && skill.Attribute == element);
        // The filmed heroine stands second, after the next id: 7 gives [8, 7] and 8 gives [1, 8],
        // so she is never in the party twice.
        var fight = Against([heroine % 8 + 1, heroine], Foe.Wolf, Foe.Guard + 1, Foe.Wolf + 2) with { Cards = [card.Id] };
        await using var player = await fight.Start();
        await player.TakeOver();
        var user = Fighting.Context.Status.Friends.Statuses[1];

        var seconds = await player.FilmShow($"{show}_{heroines[heroine - 1]}", Rehearsal.Use(user.Skills[2], user));

        Assert.InRange(seconds, 2, 3.5);
    }

    [Theory]
    [InlineData(Foe.Alpha)]
    [InlineData(Foe.Guard + 1)]
    [InlineData(Foe.Warden + 2)]
    [InlineData(Foe.Dragon + 3)]
    [InlineData(Foe.Roc + 3)]
    [InlineData(Foe.Biter + 2)]
    [InlineData(Foe.Wraith)]
    [InlineData(Foe.Oracle + 1)]
    [InlineData(Foe.Primal + 1)]
    public async Task A_monster_shows_each_of_its_skills(int monster)
    {
        await using var player = await new Fight { Party = [1, 2, 3, 4], Level = 40, Waves = [[monster]] }.Start();
        await player.TakeOver();
        var user = Fighting.Context.Status.Enemies.Statuses[0];

        // There is no other monster that could be revived.
        foreach (var skill in user.Skills.Where(static skill => !skill.Data.HasEffect(SkillEffectType.Summons)))
            Assert.InRange(await player.FilmShow(skill.Data.Motion, Rehearsal.Use(skill, user)), 1, 4);
    }

    static Fight Against(int[] party, params int[] foes) => new() { Party = party, Waves = [foes] };
}
