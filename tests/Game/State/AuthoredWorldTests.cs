/*
 * Checks the downloaded master data against what code relies on: rows asked for by fixed id, and
 * skill descriptions whose placeholders must resolve to numbers. Both tests log in first, because
 * the tables are read through MasterData afterwards. The collection attribute keeps xUnit from
 * running this class beside others of the same collection.
 */
using System.Text.RegularExpressions;

namespace Nerith.Game.Tests;

/// <summary>The authored world, as the game downloads it, has what the game's code asks for.</summary>
[Collection("Game")]
public sealed class AuthoredWorldTests
{
    [Fact]
    public async Task Every_row_that_code_names_is_there()
    {
        await using var player = await Session.LoggedIn();

        Assert.All(Enum.GetValues<MessageDefine.eMessageIds>(), id => Assert.NotNull(MasterData.GetMMessage((int)id)));
        Assert.All([13, 326, 350, 500, 501, 502, 503, 600, 607, 700, 900, 1102], id => Assert.NotNull(MasterData.GetMItem(id)));
        Assert.All([2, 3, 4, 5, 6, 54, 55, 56, 76], id => Assert.NotNull(MasterData.GetMScenarioFacialStatus(id)));
        // The weapon's type is the thousands digit of its id: type 2 is looked up as 3102001.
        Assert.All([1, 2, 3, 4, 5], type => Assert.Equal(type, MasterData.GetMWeapon(3100001 + 1000 * type)?.WeaponType));
        Assert.All([1001, 1003, 1004], id => Assert.NotNull(MasterData.GetMBattleBgmView(id)));
        // A music row's name is the id of its sound, so a name that is no number fails at the
        // parse.
        Assert.All(MasterData.GetMBattleBgmViewAll(), music => Assert.NotNull(MasterData.GetMSound(int.Parse(music.Name))));
        Assert.All(new object?[]
        {
            MasterData.GetMBattleMission(1), MasterData.GetMBattleBackgroundView(1), MasterData.GetMBattleEnemySkill(17),
            MasterData.GetMBattleEnemySkill(58), MasterData.GetMGacha(1), MasterData.GetMGacha(5), MasterData.GetMGachaSell(8),
            MasterData.GetMPhotoStage(1), MasterData.GetMTitle(1), MasterData.GetMEvent(6), MasterData.GetMRanking(12),
            MasterData.GetMScenario(10000), MasterData.GetMScenario(10001)
        }, Assert.NotNull);
    }

    [Fact]
    public async Task Every_skill_tells_the_amounts_of_its_own_effects()
    {
        await using var player = await Session.LoggedIn();

        Assert.Equal("【火】敵単体に220%のATKダメージ<CR>自身のATKを15%アップ（3ターン）", Told(101));
        // Finds a placeholder left unresolved or an amount of zero. "10%" passes, since the
        // character before its 0 is a digit.
        Assert.All(MasterData.GetMSkillAll(), skill => Assert.DoesNotMatch(@"<%|\D0%", Told(skill.Id)));

        static string Told(int id)
        {
            var skill = MasterData.GetMSkill(id)!;
            // The first effect must exist; a skill without a second one gets a blank effect, so
            // the table keeps its two rows.
            var (a, b) = (MasterData.GetMSkillEffect(skill.SkillEffectId1)!, MasterData.GetMSkillEffect(skill.SkillEffectId2) ?? new());
            int[,] values = { { a.Value1, a.Value2, a.Value3, a.Value4, a.Value5 }, { b.Value1, b.Value2, b.Value3, b.Value4, b.Value5 } };
            // Colour tags are stripped so that the comparison sees the words and numbers alone.
            return Regex.Replace(SkillDescriptionGenerator.Evaluate(skill.Description, values)!, "</?color[^>]*>", "");
        }
    }
}
