using Nerith.Makers.Content;
using Nerith.Makers.Models;
using Nerith.Makers.Stages;

namespace Nerith.Makers.Scenes;

/// <summary>Makes a model of each part in content/Scenario/Scenes/props.txt, which is written as stages are.</summary>
public sealed class PropMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Scenes", "Stages", "Models"];

    public static string Source(string content) => Path.Combine(SceneMaker.SourceFolder(content), "props.txt");

    public static IEnumerable<string> Names(string content) =>
        TextLine.Read(Source(content)).Where(line => line.Words is ["part", _]).Select(line => line.Words[1]);

    /// <summary>By which scenes and scripts ask for a prop.</summary>
    public static string ItemOf(string prop) => $"ITEM_prop_{prop}";

    public static string AddressOf(string prop) => $"AssetBundle/Graphics/Prefabs/ITEMs/ITEM_prop/{ItemOf(prop)}";

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        if (!File.Exists(Source(content)))
            return [];
        string[] kit = [.. Directory.GetFiles(Path.Combine(content, "Stages", "Kit"), "*.txt").Order()];
        var files = Names(content).ToDictionary(prop => prop, prop => Path.Combine(build, AddressOf(prop) + ".glb"));
        return [new ContentStep([Source(content), .. kit], [.. files.Values], Make)];

        void Make()
        {
            var plan = new StagePlan(Source(content), kit);
            foreach (var (prop, file) in files)
            {
                plan.Things.Clear();
                plan.Things.AddRange(plan.Parts[prop]);
                // Without the moods, which would bring a sky and a sun along.
                var model = new Model { Name = ItemOf(prop) };
                model.Shapes.AddRange(new StageBuilder(plan).Build().Shapes);
                GlbWriter.Write(model, file);
            }
        }
    }
}
