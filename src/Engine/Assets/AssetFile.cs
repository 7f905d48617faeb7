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

/// <summary>A file of the built-in content.</summary>
sealed class ContentFile(string path) : AssetFile(path)
{
    public static ContentFile? Find(string path) => File.Exists(ContentFolder.At(path)) ? new ContentFile(path) : null;

    public override Stream Open() => File.OpenRead(ContentFolder.At(Path));

    public override AssetFile? Beside(string path) => Find(System.IO.Path.Combine(System.IO.Path.GetDirectoryName(Path)!, path));
}
