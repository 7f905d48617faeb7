using Nerith.Makers.Content;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.MasterData;

namespace Nerith.Makers.Shows;

/// <summary>Makes the timeline of every skill and normal attack from the lines in content/Shows.</summary>
public sealed class ShowMaker : IContentMaker
{
    const string Folder = "AssetBundle/Graphics/Prefabs/Skill";

    public IReadOnlyList<string> Code => ["Shows", "Figures", "Monsters", "Models", "/Protocol"];

    public BuildPhase Phase => BuildPhase.Scripts;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var source = Path.Combine(content, "Shows");
        var masterFolder = Path.Combine(build, "Public", "masterdata");
        if (!Directory.Exists(source))
            return [];
        var master = MasterSet.Load(masterFolder);
        var scripts = Directory.GetFiles(source, "*.txt").Order(StringComparer.Ordinal).ToList();
        var requests = RequestedTimeline.All(master, content);
        // The name without a version leads to the first user's timeline, which the game uses for figures without a
        // version of their own.
        var files = requests.Select(request => (RequestedTimeline: request, File: FileOf($"{request.Name}/{request.Version}")))
            .Concat(requests.DistinctBy(request => request.Name)
                .Select(request => (RequestedTimeline: request, File: FileOf(request.Name))))
            .ToList();
        // Messages name a step after its first source; for these many files that is their README.
        string[] sources =
            [Path.Combine(source, "README.md"), .. scripts, .. ClipTimings.Sources(content),
                .. Directory.GetFiles(masterFolder).Order()];
        return [new ContentStep(sources, [.. files.Select(entry => entry.File)], Make)];

        string FileOf(string name) => Path.Combine(build, Folder, name + ".xml");

        void Make()
        {
            var timelines = new SkillTimelines(new ShowLibrary(scripts), master, new ClipTimings(content).Of);
            foreach (var (request, file) in files)
                File.WriteAllText(file, timelines.Build(request).ToString());
            timelines.Library.CheckAllArePlayed(requests);
        }
    }
}
