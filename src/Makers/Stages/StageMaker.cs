using System.Xml.Linq;
using Nerith.Makers.Content;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>
/// Makes a model of every stage in content/Stages, the scenes that show it at each time of day, and props.
/// </summary>
public sealed class StageMaker : IContentMaker
{
    public const string Scenes = "AssetBundle/Graphics/Scenes", Props = "AssetBundle/Graphics/Props";

    public IReadOnlyList<string> Code => ["Stages", "Forms", "Models", "/Rules/Battle/Setup"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Stages");
        if (!Directory.Exists(folder))
            yield break;
        string[] kit = [.. Directory.GetFiles(Path.Combine(folder, "Kit"), "*.txt").Order()];
        foreach (var source in Directory.GetFiles(folder, "*.stage"))
        {
            var plan = new StagePlan(source, kit);
            var model = Path.Combine(build, plan.Address + ".glb");
            var scenes = plan.Scenes.ToDictionary(scene => Path.Combine(build, Scenes, scene.Key + ".xml"), scene => scene.Value);
            yield return new([source, .. kit], [model, .. scenes.Keys], () =>
            {
                GlbWriter.Write(new StageBuilder(plan).Build(), model);
                foreach (var (file, mood) in scenes)
                    File.WriteAllText(file, SceneOf(plan, mood).ToString());
            });
        }
        foreach (var source in Directory.GetFiles(folder, "*.props"))
        {
            var plan = new StagePlan(source, kit);
            var models = Line.ReadAll(source).Where(static line => line.Word(0) == "part")
                .ToDictionary(line => Path.Combine(build, Props, line.Word(1) + ".glb"));
            yield return new([source, .. kit], [.. models.Keys], () =>
                Workers.ForEach(models, model => GlbWriter.Write(new StageBuilder(plan).BuildProp(model.Value), model.Key)));
        }
    }

    static XElement SceneOf(StagePlan plan, string mood) =>
        new("Scene", new XElement("Arena", new XAttribute("model", plan.Address), new XAttribute("mood", mood)));
}
