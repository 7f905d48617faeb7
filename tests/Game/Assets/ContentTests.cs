using System.Reflection;

namespace Nerith.Game.Tests;

public sealed class ContentTests
{
    // Content names the game's components; they are found once the game is loaded.
    static readonly Assembly game = typeof(LevelManager).Assembly;

    /// <summary>Every screen, scene, animator and timeline there is: what they name exists, and what they must bind is bound.</summary>
    [Fact]
    public void All_authored_files_can_be_read()
    {
        Assert.NotNull(game);
        var faults = Authors.FindFaults().Distinct().ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Also those that no template names yet: a component is made before it has a node.</summary>
    [Fact]
    public void Every_component_can_be_made() => Assert.All(
        game.GetTypes().Concat(typeof(Component).Assembly.GetTypes())
            .Where(type => type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, ContainsGenericParameters: false }),
        type => Activator.CreateInstance(type, nonPublic: true));

    /// <summary>The files of the theme share their names, and the later of two would win unnoticed.</summary>
    [Fact]
    public void No_two_styles_have_one_name() => Assert.Empty(
        Directory.EnumerateFiles(ContentFolder.At("Theme"), "*.xml")
            .SelectMany(file => System.Xml.Linq.XElement.Load(file).Elements().Where(entry => entry.Attribute("name") is not null))
            .CountBy(entry => $"{entry.Name} {entry.Attribute("name")!.Value}")
            .Where(name => name.Value > 1).ToList());
}
