using System.Numerics;
using System.Xml.Linq;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

/// <summary>
/// Collects the objects, camera passes and tracks of a scene, and writes them as a template.
/// </summary>
sealed class SceneTemplate
{
    /// <summary>Names of nodes that every scene has; see content/Parts/SceneFittings.xml.</summary>
    public const string Camera = "Main Camera", Shot = "shot", Still = "still", Veil = "veil";

    /// <summary>
    /// Two groups of tracks, which are evaluated in this order: <c>figures</c> moves the figures, and <c>others</c>
    /// depends on where they then stand.
    /// </summary>
    readonly XElement figures = new("figures"), others = new("others");

    readonly XElement references = new("references"), passes = new("PostEffectSet"), objects = new("objects");
    readonly Dictionary<(XElement, string), TrackWriter> tracks = [];

    public SceneTemplate() => Array.ForEach([Shot, Still, Veil], name => Refer(name, name));

    public IEnumerable<TrackWriter> Tracks => tracks.Values;

    public static string Text(Vector3 vector) =>
        FormattableString.Invariant($"{vector.X:0.###} {vector.Y:0.###} {vector.Z:0.###}");

    /// <summary>Finds a track by name, or adds it.</summary>
    /// <param name="on">The name of what it acts on.</param>
    /// <param name="group">That of a figure's tracks.</param>
    public TrackWriter Track(string kind, string name, string? on = null, XElement? group = null, float blend = 0)
    {
        var parent = group ?? others;
        if (!tracks.TryGetValue((parent, name), out var track))
        {
            var element = Element(kind, ("name", name), ("on", on));
            parent.Add(element);
            track = new TrackWriter(element, blend);
            tracks.Add((parent, name), track);
        }
        return track;
    }

    /// <summary>
    /// Adds a group for a figure's tracks. A heroine's has her name, by which the game finds her weapon and clothes; a
    /// monster's is dissolved.
    /// </summary>
    public XElement Group(string? name)
    {
        var group = name is null ? new XElement("loose") : Element("TrackGroup", ("name", name));
        figures.Add(group);
        return group;
    }

    public XElement Add(XElement thing)
    {
        objects.Add(thing);
        return thing;
    }

    /// <summary>A name that no other object has.</summary>
    public string NameFor(string what) => $"{what}_{objects.Elements().Count()}";

    /// <summary>
    /// Adds a name by which clips refer to a node. It stays valid when a figure's model is exchanged.
    /// </summary>
    public void Refer(string name, string node) => references.Add(Element("DirectorReference", ("name", name), ("to", node)));

    /// <summary>Adds a post-effect to the camera, after the existing ones, and returns its name.</summary>
    public string Pass(string kind, params (string, object?)[] attributes)
    {
        if (passes.Element(kind) is null)
        {
            var input = passes.Elements().LastOrDefault() is { } last
                ? Element("inputRTSelecter", ("effectBase", last.Name))
                : Element("inputRTSelecter", ("sourceColorTexture", true));
            passes.Add(Element(kind, [("name", kind), .. attributes]).With(input));
        }
        return kind;
    }

    public XElement Write(float length)
    {
        foreach (var track in Tracks)
            track.Write(length);
        var written = figures.Elements().SelectMany(group => group.Name == "loose" ? group.Elements() : [group])
            .Concat(others.Elements());
        return new XElement("Scene",
            new XElement("TimelineScene",
                new XElement("tracks", written),
                references,
                new XElement("camera", passes.HasElements ? passes : null),
                new XElement("SceneFittings"),
                objects.Elements()));
    }
}
