using System.Xml.Linq;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Shows;

/// <summary>
/// Collects the tracks, bindings and nodes of a skill's object, and writes them as a template.
/// </summary>
sealed class SkillTemplate
{
    /// <summary>The most targets that a skill can have.</summary>
    public const int Targets = 5;

    public const string Camera = "Cameras/shot";

    readonly XElement root = new("Node");
    readonly List<XElement> tracks = [], trackBindings = [], bindings = [];
    readonly SortedSet<string> components = ["ReferenceBinder", "Staging"], exposed = [];

    public SkillTemplate()
    {
        foreach (var anchor in new[] { "home", "near", "behind", "target", "field", "chest", "each", "loose", "Cameras" })
            Node("", "Node", anchor);
        Node("home", "Node", "ahead", ("position", "0 0 1"));
        Node("home", "Node", "sky", ("position", "0 6 3.5"));
        for (var i = 1; i <= Targets; i++)
            Node(Node("each", "Node", $"each{i}"), "Node", "heart", ("position", "0 1 0"));
        Node("Cameras", "VirtualCamera", "shot", ("enabled", false), ("near", 0.1f), ("far", 2600));
    }

    /// <summary>Adds a node below another one, and returns its path.</summary>
    public string Node(string parent, string kind, string name, params (string, object?)[] attributes)
    {
        parent.Split('/', StringSplitOptions.RemoveEmptyEntries)
            .Aggregate(root, (node, step) => node.Elements().First(child => (string?)child.Attribute("name") == step))
            .Add(Element(kind, [("name", name), .. attributes]));
        return parent == "" ? name : $"{parent}/{name}";
    }

    /// <summary>Finds a track by name, or adds it.</summary>
    /// <param name="tag">The part that it acts on; "Prefab" is the skill object itself.</param>
    public XElement Track(string kind, string name, string? tag = null, string? path = null)
    {
        if (tracks.Find(track => (string?)track.Attribute("name") == name) is { } known)
            return known;
        tracks.Add(Element(kind, ("name", name)));
        if (tag is not null)
            trackBindings.Add(Element("TrackBinding", ("trackName", name), ("tag", tag), ("path", path)));
        return tracks[^1];
    }

    public void Need(string component) => components.Add(component);

    /// <summary>Makes a tagged object available to clips, and returns its name there.</summary>
    public string Expose(string tag)
    {
        exposed.Add(tag);
        return tag;
    }

    /// <summary>Makes a node's constraint follow a part, or a node of the skill object, for a time.</summary>
    public void Constrain(string node, string kind, string tag, string? path, float start, float end)
    {
        bindings.Add(Element("Binding",
            ("path", node), ("componentType", kind), ("propertyName", "Source"), ("tag", tag), ("objPath", path)));
        Track($"{kind}Track", $"{node} {kind}", "Prefab", node).Add(Clip("ConstraintClip", start, end));
    }

    public XElement Write(string kind, float length, string reach)
    {
        var asset = Element("asset", ("length", length));
        // Tracks act in their order, and a shot must see where all the others have put things.
        asset.Add(tracks.OrderBy(track => track.Name == "CameraTrack"));
        var template = Element(kind, ("with", $"Director {string.Join(' ', components)}"), ("reach", reach));
        template.Add(
            asset,
            new XElement("trackBindings", trackBindings),
            new XElement("clipBindings", exposed.Select(tag => Element("ClipBinding", ("exposedName", tag), ("tag", tag)))),
            new XElement("bindings", bindings),
            root.Elements());
        return template;
    }
}
