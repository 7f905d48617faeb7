using Nerith.Makers.Content;
using Nerith.Master;
using Nerith.Makers.MasterData.Text;

namespace Nerith.Makers.MasterData;

/// <summary>Makes the three files in Public/masterdata from the tables in MasterData.</summary>
public sealed class MasterMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["MasterData", "/Protocol", "/Rules"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var source = Path.Combine(content, "MasterData");
        var target = Path.Combine(build, "Public", "masterdata");
        if (!Directory.Exists(source))
            return [];
        var outputs = Enumerable.Range(0, MasterFiles.Count).Select(index => MasterFiles.PathOf(target, index));
        // The key that enciphers the files is a setting of the deployment.
        var settings = Directory.GetFiles(Path.Combine(content, "Deployment"));
        // Messages name a step after its first source; for these many files that is their README.
        string[] sources = [Path.Combine(source, "README.md"), .. Workbook.Files(source), .. settings];
        return [new ContentStep(sources, [.. outputs], () => MasterPacker.Read(source).Whole().Write(target))];
    }
}
