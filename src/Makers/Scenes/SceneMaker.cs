using Nerith.Makers.Content;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.MasterData;

namespace Nerith.Makers.Scenes;

/// <summary>Makes a timeline scene, with its objects and tracks, from each file in content/Scenario/Scenes.</summary>
public sealed class SceneMaker : IContentMaker
{
    /// <summary>Where the game finds the scenes, by the names of their files.</summary>
    public const string Folder = "AssetBundle/Scenario/Scenes";

    public IReadOnlyList<string> Code => ["Scenes", "Screenplays", "Shows", "Figures", "Monsters", "Models", "Stages", "/Protocol"];

    public BuildPhase Phase => BuildPhase.Scripts;

    public static string SourceFolder(string content) => Path.Combine(content, "Scenario", "Scenes");

    /// <summary>
    /// The frames at which a scene says "line": there the talk rows of a script's SCENE block belong.
    /// </summary>
    internal static IReadOnlyList<int> LineFrames(string content, string build, string name)
    {
        var direction = new SceneBuilder(AssetsOf(content, build));
        direction.Write(Path.Combine(SourceFolder(content), name + ".scene"));
        return direction.LineFrames;
    }

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!Directory.Exists(SourceFolder(content)))
            return [];
        string[] shared =
            [.. SceneAssets.Sources(content), .. ClipTimings.Sources(content),
                .. Directory.GetFiles(MasterFolder(build)).Order()];
        return
            from source in Directory.GetFiles(SourceFolder(content), "*.scene")
            let file = Path.Combine(build, Folder, Path.GetFileNameWithoutExtension(source) + ".xml")
            select new ContentStep([source, .. shared], [file],
                () => File.WriteAllText(file, new SceneBuilder(AssetsOf(content, build)).Write(source).ToString()));
    }

    public static SceneAssets AssetsOf(string content, string build) => new(content, MasterSet.Load(MasterFolder(build)));

    static string MasterFolder(string build) => Path.Combine(build, "Public", "masterdata");
}
