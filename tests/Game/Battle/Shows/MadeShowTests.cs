using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

/// <summary>Checks the templates of the maker, which doesn't know the game's classes, against those.</summary>
public sealed class MadeShowTests
{
    static readonly string folder = Path.Combine(ContentFolder.Built, "AssetBundle/Graphics/Prefabs/Skill");

    [Fact]
    public void Every_show_can_be_read_and_every_kind_of_track_is_in_one()
    {
        var kinds = typeof(SkillObject).Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.Namespace == "Nerith.SkillSystem" && type.IsSubclassOf(typeof(Track)));
        var used = Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories)
            .Select(file => Robot.Snippet.Read(File.ReadAllText(file)).Get<Director>()!.Asset!)
            .SelectMany(timeline => timeline.Outputs, (_, track) => track.GetType()).ToHashSet();

        Assert.Empty(kinds.Except(used));
    }
}
