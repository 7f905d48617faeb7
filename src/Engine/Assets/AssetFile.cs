using System.Collections.Concurrent;
using System.IO.Compression;

namespace Nerith.Engine;

/// <summary>A file that an asset is made from, in the built-in content or in a downloaded bundle.</summary>
public abstract class AssetFile(string path)
{
    /// <summary>Its place as errors name it, such as "ViewNew/UI_sub_Itemlist.xml".</summary>
    public string Path { get; } = path;

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public abstract Stream Open();

    /// <summary>Loads another asset to which this one refers. It lives as long as this one.</summary>
    public abstract object? Load(Type type, string path);

    public T? Load<T>(string path) where T : class => (T?)Load(typeof(T), path);

    public virtual byte[] ReadAll()
    {
        using var stream = Open();
        var bytes = GC.AllocateUninitializedArray<byte>((int)stream.Length);
        stream.ReadExactly(bytes);
        return bytes;
    }
}

/// <summary>A file that comes with the program.</summary>
sealed class ContentFile : AssetFile
{
    readonly string fullPath;

    ContentFile(string path, string fullPath) : base(path) => this.fullPath = fullPath;

    public static ContentFile? Find(string path) =>
        ContentFolder.FileAt(path) is { } fullPath ? new ContentFile(path, fullPath) : null;

    public override Stream Open() => File.OpenRead(fullPath);

    public override object? Load(Type type, string path) => Assets.Load(type, path);
}

/// <summary>
/// A file that comes with the program in an archive, which has the name of the file's folder: Stages/valley.glb is in
/// Stages.zip.
/// </summary>
sealed class PackedFile : AssetFile
{
    /// <summary>The archive of each folder that has been asked for; null where there is none.</summary>
    static readonly ConcurrentDictionary<string, string?> archives = new();

    readonly byte[] content;

    PackedFile(string path, byte[] content) : base(path) => this.content = content;

    public static PackedFile? Find(string path)
    {
        var folder = System.IO.Path.GetDirectoryName(path)!;
        if (archives.GetOrAdd(folder, static folder => ContentFolder.FileAt(folder + ".zip")) is not { } file)
            return null;
        using var archive = ZipFile.OpenRead(file);
        if (archive.GetEntry(System.IO.Path.GetFileName(path)) is not { } entry)
            return null;
        var content = GC.AllocateUninitializedArray<byte>((int)entry.Length);
        using var packed = entry.Open();
        packed.ReadExactly(content);
        return new PackedFile(path, content);
    }

    public override Stream Open() => new MemoryStream(content);

    public override byte[] ReadAll() => content;

    public override object? Load(Type type, string path) => Assets.Load(type, path);
}
