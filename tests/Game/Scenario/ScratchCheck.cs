/*
 * Converts the screenplays in lake.play and opening.play to one JSON file per id under /tmp/lake,
 * resolving names with the built master data and the command shapes read from the game's sources.
 * That folder must exist, as File.WriteAllText creates none.
 */
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Tools;

namespace Nerith.Game.Tests;

public sealed class ScratchCheck
{
    [Fact]
    public void Check()
    {
        var content = Path.GetFullPath(ContentFolder.At("."));
        var build = Path.GetFullPath(Path.Combine(content, "..", "build", "content"));
        var master = MasterSet.Load(Path.Combine(build, "Public", "masterdata"));
        var commands = CommandShape.ReadAll(Path.Combine(content, "..", "src", "Game", "Scenario"));
        var names = new NameResolver(content, master, new Downloads(content, build), commands, []);
        var faults = new List<string>();
        foreach (var file in new[] { "lake", "opening" })
            foreach (var (id, lines) in Screenplay.Split(TextLine.Read(Path.Combine(content, "Scenario", "Story", file + ".play"))))
                try { File.WriteAllText($"/tmp/lake/{id}.json", Screenplay.ToJson(lines, names)); }
                catch (Exception e) { faults.Add($"{id} {e.Message}"); }
        // Failed screenplays don't stop the others. The list is written even when empty, which
        // replaces an older one.
        File.WriteAllText("/tmp/lake/faults.txt", string.Join("\n", faults));
    }
}
