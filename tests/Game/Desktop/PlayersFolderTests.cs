using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Nerith.Game.Tests.Desktop;

public sealed class PlayersFolderTests
{
    /// <summary>Otherwise only players would find out, when the game ends with an error.</summary>
    [Fact]
    public void The_game_uses_no_part_of_the_runtime_that_is_left_out_of_a_players_folder()
    {
        var publishing = XDocument.Load(ContentFolder.At("../src/Desktop/Publish.targets"));
        var leftOut = publishing.Descendants("Unused")
            .Aggregate("", static (former, pattern) => pattern.Value.Replace("$(Unused)", former));
        Dictionary<string, string> users = [];
        foreach (var name in (string[])["Nerith.Game", "Nerith.Server", "Nerith.Unused"])
            FindUsed(name);
        Assert.Equal([], users.Where(part => Regex.IsMatch(part.Key, leftOut)).Select(part => $"{part.Value} uses {part.Key}"));

        void FindUsed(string assembly)
        {
            foreach (var part in Assembly.Load(assembly).GetReferencedAssemblies().Select(static part => part.Name!))
                // What lies beside the game is its own, all else the runtime's.
                if (users.TryAdd(part, assembly) && File.Exists(Path.Combine(AppContext.BaseDirectory, part + ".dll")))
                    FindUsed(part);
        }
    }
}
