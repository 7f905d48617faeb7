using System.Xml;

namespace Nerith.Engine;

/// <summary>An element of an authored XML file.</summary>
public sealed class Markup
{
    public required string Name { get; init; }

    public required SourceLocation Location { get; init; }

    public List<(string Name, string Value, SourceLocation Location)> Attributes { get; } = [];

    public List<Markup> Children { get; } = [];

    /// <summary>The text between the tags, without the indentation of its lines; empty when there is none.</summary>
    public string Text { get; private set; } = "";

    /// <summary>
    /// Whether the element stands for an object. Those with a small letter are fields of the one that they stand in.
    /// </summary>
    public bool IsThing => char.IsUpper(Name[0]);

    public string? this[string attribute]
    {
        get
        {
            foreach (var (name, value, _) in Attributes)
                if (name == attribute)
                    return value;
            return null;
        }
    }

    public static Markup Read(Stream stream, string file)
    {
        // Names such as "Shadow.color" are plain names here, and nothing outside the file is ever read.
        using var reader =
            new XmlTextReader(stream) { Namespaces = false, DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };
        var open = new Stack<Markup>();
        var texts = new Stack<string>();
        Markup? root = null;
        try
        {
            while (reader.Read())
                switch (reader.NodeType)
                {
                    case XmlNodeType.Element:
                        var isEmpty = reader.IsEmptyElement;
                        var element = new Markup { Name = reader.Name, Location = new SourceLocation(file, reader.LineNumber) };
                        while (reader.MoveToNextAttribute())
                            element.Attributes.Add((reader.Name, reader.Value, new SourceLocation(file, reader.LineNumber)));
                        if (open.TryPeek(out var parent))
                            parent.Children.Add(element);
                        root ??= element;
                        if (isEmpty)
                            break;
                        open.Push(element);
                        texts.Push("");
                        break;
                    case XmlNodeType.Text or XmlNodeType.CDATA:
                        texts.Push(texts.Pop() + reader.Value);
                        break;
                    case XmlNodeType.EndElement:
                        open.Pop().Text = Dedent(texts.Pop());
                        break;
                }
        }
        catch (XmlException error)
        {
            throw new TemplateException(new SourceLocation(file, error.LineNumber), error.Message);
        }
        return root!;
    }

    static string Dedent(string text) => string.Join('\n', text.Trim().Split('\n').Select(line => line.Trim()));
}
