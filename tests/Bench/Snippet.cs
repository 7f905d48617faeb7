using System.Text;

namespace Nerith.Bench;

/// <summary>A template written right in a measurement.</summary>
sealed class Snippet(string xml) : AssetFile("bench.xml")
{
    public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(xml));

    public override object? Load(Type type, string path) => type == typeof(SpriteAtlas) ? Assets.Load<SpriteAtlas>(path) : null;
}
