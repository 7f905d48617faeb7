using System.Text.RegularExpressions;

namespace Nerith.Game.Tests;

/// <summary>The authored world, as the game downloads it, has what the game's code asks for.</summary>
public sealed class AuthoredWorldTests
{
    [Fact]
    public async Task Every_message_that_code_names_and_every_battle_music_is_there()
    {
        await using var player = await Session.LoggedIn();

        Assert.All(Enum.GetValues<MessageDefine.eMessageIds>(), id => Assert.NotNull(MasterData.GetMMessage((int)id)));
        Assert.All(MasterData.GetMBattleBgmViewAll(), music => Assert.NotNull(MasterData.GetMSound(int.Parse(music.Name))));
    }

    [Fact]
    public async Task Every_skill_tells_the_amounts_of_its_own_effects()
    {
        await using var player = await Session.LoggedIn();

        Assert.Equal("【火】敵単体に220%の物理ダメージ<CR>自身の物理攻撃力を15%アップ（3ターン）", Told(101));
        Assert.All(MasterData.GetMSkillAll(), skill => Assert.DoesNotMatch(@"<%|\D0%", Told(skill.Id)));

        static string Told(int id)
        {
            var skill = MasterData.GetMSkill(id)!;
            var (a, b) = (MasterData.GetMSkillEffect(skill.SkillEffectId1)!, MasterData.GetMSkillEffect(skill.SkillEffectId2) ?? new());
            int[,] values = { { a.Value1, a.Value2, a.Value3, a.Value4, a.Value5 }, { b.Value1, b.Value2, b.Value3, b.Value4, b.Value5 } };
            return Regex.Replace(SkillDescriptionGenerator.Evaluate(skill.Description, values)!, "</?color[^>]*>", "");
        }
    }
}
