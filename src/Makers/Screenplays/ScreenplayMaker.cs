using Nerith.Makers.Content;
using Nerith.Makers.MasterData;
using Nerith.Rules;

namespace Nerith.Makers.Screenplays;

/// <summary>Makes the script of every scenario from the screenplays in content/Scenario.</summary>
public sealed class ScreenplayMaker : IContentMaker
{
    const string Folder = "AssetBundle/Scenario/EventMacro";

    public IReadOnlyList<string> Code => ["Screenplays", "Figures", "Models", "Places", "Stages", "/Protocol"];

    public BuildPhase Phase => BuildPhase.Stories;

    /// <summary>The beginning of the paths of all scripts.</summary>
    public const string Scripts = $"{Folder}/scenario";

    /// <summary>All screenplays.</summary>
    public static IEnumerable<string> Sources(string content) => Path.Combine(content, "Scenario") is var folder && Directory.Exists(folder)
        ? Directory.GetFiles(folder, "*.play", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        : [];

    /// <summary>The name of a scenario's script, without an ending.</summary>
    public static string NameOf(int scenario) => $"scenario{scenario:D5}";

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var masterFolder = Path.Combine(build, "Public", "masterdata");
        if (!Sources(content).Any())
            return [];
        var files = Sources(content)
            .ToDictionary(file => file, file => Screenplay.Split(TextLine.Read(file)));
        var master = MasterSet.Load(masterFolder);
        var written = NumbersOf(files.Values.SelectMany(scenarios => scenarios));
        RequireAll(master, written);

        var downloads = new Downloads(content, build);
        var commands = CommandShape.ReadAll(content);
        var names = new Lazy<NameResolver>(() => new(content, master, downloads, commands, written));
        string[] shared = [.. NameResolver.Sources(content), .. downloads.AliasTables,
            .. Directory.GetFiles(masterFolder).Order()];
        string[] facts =
        [
            .. commands.Values.Select(shape => $"{shape}"),
            .. downloads.Assets.Select(asset => asset.Path)
                .Where(path => !path.StartsWith(Scripts, StringComparison.Ordinal))
        ];
        return
        [
            .. from file in files
               where file.Value.Count > 0
               let outputs = file.Value.ConvertAll(scenario => FileOf(scenario.Id))
               select new ContentStep([file.Key, .. shared], outputs, () => Make(file.Value)) { Facts = facts }
        ];

        string FileOf(int id) => Path.Combine(build, Folder, $"{NameOf(id)}.bytes");

        void Make(List<(int Id, List<TextLine> Lines)> scenarios)
        {
            foreach (var (id, lines) in scenarios)
                File.WriteAllText(FileOf(id), Screenplay.ToJson(lines, names.Value));
        }
    }

    static HashSet<int> NumbersOf(IEnumerable<(int Id, List<TextLine> Lines)> scenarios)
    {
        var numbers = new HashSet<int>();
        foreach (var (id, lines) in scenarios)
            if (!numbers.Add(id))
                throw lines[0].Fault($"scenario {id} is written twice");
        return numbers;
    }

    /// <summary>A scenario of the world without a screenplay would lead the player to the title.</summary>
    internal static void RequireAll(MasterTables master, IReadOnlySet<int> written)
    {
        var lacking = master.Rows<MScenario>().Select(row => row.Id).Except(written).ToList();
        if (lacking.Count > 0)
            throw new InvalidDataException($"These scenarios of MasterData have no screenplay in Scenario: {string.Join(' ', lacking)}");
    }
}
