using System.Text;

namespace Nerith.Robot;

/// <summary>A template written right in a test. One that it refers to as "other" can be given, too.</summary>
public sealed class Snippet(string xml, string? other = null, string path = "page.xml") : AssetFile(path)
{
    public static Scenode Read(string xml, string? other = null) => Templates.Read(new Snippet(xml, other));

    public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(xml));

    public override object? Load(Type type, string path) =>
        path == "other" && other is not null ? Templates.Read(new Snippet(other, path: "other.xml")) : Assets.Load(type, path);
}
