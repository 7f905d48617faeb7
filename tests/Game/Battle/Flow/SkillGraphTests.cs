using System.Text;
using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

public sealed class SkillGraphTests
{
    const int Roar = 82, Breath = 83;

    [Fact]
    public async Task A_dragon_follows_its_graph_if_the_developer_option_is_on()
    {
        await using var player = await new Fight { Party = [49], Waves = [[Foe.Dragon]], Auto = AutoType.On_SkillOn }.Start();
        var options = BattleDevopts.Instance;
        options.FollowsGraphs = options.PlayerInvincible = options.EnemyInvincible = true;
        await player.WaitFor(static () => Fighting.Context.Enemies is [{ SkillRootActorbase.NodeFile: not null }], "the dragon with its graph");
        var dragon = Fighting.Context.Enemies[0];
        var graph = dragon.SkillRootActorbase!;
        var used = new List<UseSkillInput>();
        await player.Until(() =>
        {
            if (Fighting.Manager!.Step is ActionExecuted { Actor.Team: Team.Enemy, Input: var input } && input != used.LastOrDefault())
            {
                Assert.Same(graph.Current, input);
                used.Add(input);
            }
            // Above 6000 hit points it uses only claws and tail.
            dragon.Status.HP = used.Count < 4 ? 6001 : 6000;
            return used.Count > 0 && used[^1].skill.Data.SkillID == Breath;
        }, "the dragon's breath");
        var skills = used.Select(static input => input.skill.Data.SkillID).ToList();
        Assert.DoesNotContain(Roar, skills[..4]);
        Assert.Equal(Roar, skills[^3]);
    }

    [Theory]
    [InlineData("<State name='calm'>\n<Next to='angry'/></State>", "wolf.xml:2: no State is called \"angry\"; there are calm")]
    [InlineData("<State name='calm'>\n<Nxt to='calm'/></State>", "wolf.xml:2: \"Nxt\" has no place in State (did you mean Next?)")]
    [InlineData("<State name='a'/>\n<State name='a'/>", "wolf.xml:1: 2 States are called \"a\"; rename all but one")]
    [InlineData("", "wolf.xml:1: a graph needs at least one State")]
    public void A_fault_in_a_graph_is_reported_with_its_place_and_a_remedy(string states, string fault) => Assert.Equal(
        fault, Assert.Throws<TemplateException>(() => AuthoredFile.Read<SkillGraph>(new Written($"<SkillGraph>{states}</SkillGraph>"))).Message);

    sealed class Written(string text) : AssetFile("wolf.xml")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(text));

        public override object? Load(Type type, string path) => null;
    }
}
