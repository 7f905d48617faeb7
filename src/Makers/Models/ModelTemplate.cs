using System.Xml.Linq;
using Nerith.Makers.Content;

namespace Nerith.Makers.Models;

/// <summary>
/// What the game loads in place of a bare model: one line that puts it into a part of content/Parts/Figures.xml, where
/// it gets the game's components. The model lies beside it.
/// </summary>
static class ModelTemplate
{
    const string Suffix = "_Model";

    public static string ModelOf(string address) => $"{address}{Suffix}.glb";

    public static ContentStep Step(string source, string build, string address, string part, params (string Name, object Value)[] values)
    {
        var file = Path.Combine(build, address + ".xml");
        var template = new XElement(part,
            new XAttribute("model", address + Suffix), values.Select(value => new XAttribute(value.Name, value.Value)));
        return new([source], [file], () => File.WriteAllText(file, template.ToString()));
    }
}
