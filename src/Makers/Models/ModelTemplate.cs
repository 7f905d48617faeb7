using System.Xml.Linq;
using Nerith.Makers.Content;

namespace Nerith.Makers.Models;

/// <summary>
/// The template that the game loads for a model: one element of content/Parts/Figures.xml, which gives it the game's
/// components. The model lies beside it.
/// </summary>
static class ModelTemplate
{
    const string Suffix = "_Model";

    public static string ModelOf(string address) => $"{address}{Suffix}.glb";

    public static ContentStep Step(string source, string build, string address, string part,
        params (string Name, object Value)[] values)
    {
        var file = Path.Combine(build, address + ".xml");
        var template = new XElement(part,
            new XAttribute("model", address + Suffix), values.Select(value => new XAttribute(value.Name, value.Value)));
        return new([source], [file], () => File.WriteAllText(file, template.ToString()));
    }
}
