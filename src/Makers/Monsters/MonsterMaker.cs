using Nerith.Makers.Content;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>Makes a model from each file in content/Monsters, and its colours in every element.</summary>
public sealed class MonsterMaker : IContentMaker
{
    public IReadOnlyList<string> Code => ["Monsters", "Figures", "Models", "Forms"];

    public const string Templates = "AssetBundle/Graphics/Prefabs/MOBs";

    /// <summary>Where a monster's model lies in the built content.</summary>
    public static string PathOf(string monster) => ModelTemplate.ModelOf(AddressOf(monster));

    public static string AddressOf(string monster) => $"{Templates}/{KindOf(monster)}/{monster}";

    /// <summary>"em001" for the look "em001_leader".</summary>
    public static string KindOf(string monster) => monster.Split('_')[0];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Monsters");
        foreach (var source in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt") : [])
        {
            var name = Path.GetFileNameWithoutExtension(source);
            var model = Path.Combine(build, PathOf(name));
            var anatomy = new Anatomy(source);
            (string, object)[] colours = anatomy.NativeElement is { } element ? [("skin", KindOf(name)), ("element", element)] : [];
            yield return ModelTemplate.Step(source, build, AddressOf(name), "MonsterModel",
                [("name", $"MOB_{name}"), ("scale", anatomy.Stature), .. colours]);
            string[] sources = [.. new[] { source, Anatomy.KindOf(source), Anatomy.MotionsOf(source) }.Distinct()];
            yield return new(sources, [model], () => GlbWriter.Write(Monster.Build(source), model));
            if (name != KindOf(name))
                continue;
            foreach (var variant in MonsterColors.All)
            {
                var file = Path.Combine(build, MonsterColors.PathOf(name, variant.Letter));
                yield return new([source], [file], () => File.WriteAllBytes(file, variant.Paint().ToPng()));
            }
        }
    }
}
