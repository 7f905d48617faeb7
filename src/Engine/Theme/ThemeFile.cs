/*
 * Loads an XML file when constructed and reads attributes of its elements as text or numbers, with
 * every complaint built by Wrong from the path and line.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Nerith.Engine;

/// <summary>Reads the theme's file and says where in it a mistake stands.</summary>
sealed class ThemeFile(string path)
{
    /// <summary>
    /// Without SetLineInfo the elements would carry no line numbers for Wrong to report.
    /// </summary>
    public XElement Root { get; } = XDocument.Load(path, LoadOptions.SetLineInfo).Root!;

    public string Text(XElement element, string attribute, string? otherwise = null) =>
        element.Attribute(attribute)?.Value ?? otherwise ?? throw Wrong(element, $"{element.Name} needs \"{attribute}\".");

    public float Number(XElement element, string attribute, float? otherwise = null)
    {
        if (element.Attribute(attribute) is null && otherwise is { } number)
            return number;
        var text = Text(element, attribute);
        return float.TryParse(text, CultureInfo.InvariantCulture, out number) ? number : throw Wrong(element, $"{attribute}=\"{text}\" is no number.");
    }

    /// <summary>
    /// Only creates the exception; the caller has to throw it.
    /// </summary>
    public InvalidDataException Wrong(XObject where, string what) =>
        new($"{path}:{((IXmlLineInfo)where).LineNumber}: {what}");
}
