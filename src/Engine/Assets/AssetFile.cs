namespace Nerith.Engine;

/// <summary>A file that an asset is made from, in the built-in content or in a downloaded bundle.</summary>
public abstract class AssetFile(string path)
{
    /// <summary>Its place as errors name it, such as "ViewNew/UI_sub_Itemlist.xml".</summary>
    public string Path { get; } = path;

    public abstract Stream Open();

    /// <summary>Another file at a path seen from this one's folder; null if there is none.</summary>
    public abstract AssetFile? Beside(string path);

    public byte[] ReadAll()
    {
        using var stream = Open();
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        return bytes.ToArray();
    }
}

/// <summary>A file that comes with the program.</summary>
sealed class ContentFile : AssetFile
{
    readonly string place;

    ContentFile(string path, string place) : base(path) => this.place = place;

    public static ContentFile? Find(string path) => ContentFolder.FileAt(path) is { } place ? new ContentFile(path, place) : null;

    public override Stream Open() => File.OpenRead(place);

    public override AssetFile? Beside(string path) => Find(System.IO.Path.Combine(System.IO.Path.GetDirectoryName(Path)!, path));
}
