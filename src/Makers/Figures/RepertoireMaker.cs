using System.Xml.Linq;
using Nerith.Makers.Content;
using static Nerith.Makers.Figures.Repertoire;

namespace Nerith.Makers.Figures;

/// <summary>
/// Gives the faces and motions of content/Figures/Repertoire.txt their files and addresses. Such a file holds no
/// movement: it names the clip or the expression that every heroine has in her model.
/// </summary>
public sealed class RepertoireMaker : IContentMaker
{
    const string Faces = "Graphics/Animations/Faces", Motions = "Graphics/Animations/Motions", Animations = "Graphics/Animations";

    /// <summary>Owners in the paths of the animations under which scripts find the faces.</summary>
    static readonly string[] owners = ["PCs/PC_{00..14}/PC_{00..14}", "NPCs/NPC_{00..01}/NPC_{00..01}"];

    public IReadOnlyList<string> Code => ["Figures", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = TableOf(content);
        if (!File.Exists(table))
            return [];
        var heroines = Character.ReadAll(content).DistinctBy(character => character.Heroine.Id).ToList();
        var lines = TextLine.Read(table).ToLookup(line => line.Words is ["face", _, _, _] or ["motion", _, _, ..]
            ? line.Words[0]
            : throw line.Fault("a line reads \"face expression tag name\" or \"motion clip address …\""));
        var clips = new Lazy<Repertoire>(() => Read(content));

        var files = new Dictionary<string, Func<object>>
        {
            [$"{Aliases.Folder}/repertoire.txt"] = () => string.Join('\n', AliasesOf(lines["face"], lines["motion"])),
            ["Facial/NPC_Common.xml"] = () => Settings(lines["face"], icon: null),
            ["Facial/Faces.xml"] = () => new XElement("FaceClips", new XElement("clips", lines["face"].Select(FaceClip))),
        };
        foreach (var name in heroines.Select(character => $"PC_{character.Heroine.Id:D2}"))
            files[$"AssetBundle/Graphics/Prefabs/Facial/{name}.xml"] =
                () => Settings(lines["face"], $"AssetBundle/UI/Character/PCs/{name}/{name}_IconFace");
        foreach (var line in lines["face"])
            files[$"AssetBundle/{FaceOf(line)}.xml"] = () => FaceClip(line);
        foreach (var line in lines["motion"])
            files[$"AssetBundle/{MotionOf(line)}.xml"] = () => MotionClip(line, clips.Value);
        return
        [
            new([.. Sources(content), .. heroines.Select(character => character.Source)],
                [.. files.Keys.Select(file => Path.Combine(build, file))], () =>
                {
                    foreach (var (file, make) in files)
                        File.WriteAllText(Path.Combine(build, file), make().ToString());
                })
        ];
    }

    static string FaceOf(TextLine line) => $"{Faces}/Face_{line.Words[3]}";

    static string MotionOf(TextLine line) => $"{Motions}/{(line.Words[1] == None ? "still" : line.Words[1])}";

    static IEnumerable<string> AliasesOf(IEnumerable<TextLine> faces, IEnumerable<TextLine> motions)
    {
        return faces.Select(line => Alias(FaceOf(line), owners.Select(owner => $"{owner}_Face_{line.Words[3]}")))
            .Concat(motions.Select(line => Alias(MotionOf(line), line.Words[2..])));

        static string Alias(string file, IEnumerable<string> addresses) =>
            $"{file} = {string.Join(' ', addresses.Select(address => $"{Animations}/{address}"))}";
    }

    static XElement FaceClip(TextLine line)
    {
        var expression = line.Words[1];
        if (expression != None && Expression.All.All(known => known.Name != expression))
            throw line.Fault($"there is no expression \"{expression}\"");
        return new("AnimationClip",
            new XAttribute("name", $"Face_{line.Words[3]}"), expression == None
                ? null : new XAttribute("expression", expression));
    }

    static XElement MotionClip(TextLine line, Repertoire repertoire)
    {
        var name = line.Words[1];
        if (name == None)
            return new("AnimationClip", new XAttribute("name", "still"));
        if (!repertoire.Motions.TryGetValue(name, out var usual))
            throw line.Fault($"not every heroine has a clip \"{name}\"");
        return new("AnimationClip", new XAttribute("name", name), new XAttribute("standsFor", name),
            new XAttribute("length", usual.Seconds), new XAttribute("loops", usual.Loops));
    }

    static XElement Settings(IEnumerable<TextLine> faces, string? icon) => new("FacialSettings",
        new XAttribute("facialCommon", $"Assets/AssetBundle/{Faces}"),
        icon is null ? null : new XAttribute("defaultIcon", icon),
        new XElement("settings", faces.Select(line =>
            new XElement("FacialSetting", new XAttribute("tag", line.Words[2]),
                new XAttribute("facial", $"Face_{line.Words[3]}.anim")))));
}
