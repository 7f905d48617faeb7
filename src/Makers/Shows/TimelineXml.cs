using System.Globalization;
using System.Xml.Linq;

namespace Nerith.Makers.Shows;

/// <summary>Writes the elements that timelines and their templates consist of.</summary>
static class TimelineXml
{
    /// <summary>An element with those of the attributes that are not null.</summary>
    public static XElement Element(string name, params (string Name, object? Value)[] attributes) => new(name,
        from attribute in attributes
        where attribute.Value is not null
        select new XAttribute(attribute.Name,
            attribute.Value is float number ? number.ToString("0.####", CultureInfo.InvariantCulture) : attribute.Value));

    /// <summary>A clip between two times, in seconds.</summary>
    public static XElement Clip(string kind, float start, float end, params (string, object?)[] attributes) =>
        Element(kind, [("start", start), ("duration", end - start), .. attributes]);

    /// <summary>Adds content to an element, and returns the element.</summary>
    public static XElement With(this XElement element, params object?[] content)
    {
        element.Add(content);
        return element;
    }
}
