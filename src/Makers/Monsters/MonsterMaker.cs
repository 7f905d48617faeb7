using Nerith.Makers.Content;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>Makes a model from each file in content/Monsters, and its hide in every element.</summary>
public sealed class MonsterMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Monsters", "Figures", "Models"];

    /// <summary>Where a monster's model lies in the built content.</summary>
    public static string PathOf(string monster) => ModelTemplate.ModelOf(AddressOf(monster));

    public static string AddressOf(string monster) => $"AssetBundle/Graphics/Prefabs/MOBs/{monster}/{monster}";

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Monsters");
        foreach (var source in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt") : [])
        {
            var name = Path.GetFileNameWithoutExtension(source);
            var model = Path.Combine(build, PathOf(name));
            string[] hides = [.. Hide.All.Select(hide => Path.Combine(build, Hide.PathOf(name, hide.Letter)))];
            yield return ModelTemplate.Step(source, build, AddressOf(name), "MonsterModel", ("name", $"MOB_{name}"));
            yield return new([source, Anatomy.MotionsOf(source)], [model, .. hides], () =>
            {
                GlbWriter.Write(Monster.Build(source), model);
                foreach (var (hide, file) in Hide.All.Zip(hides))
                    File.WriteAllBytes(file, hide.Paint().ToPng());
            });
        }
    }
}
