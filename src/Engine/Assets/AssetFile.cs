using System.Buffers;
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

    /// <summary>The content for assets that keep it.</summary>
    public byte[] ReadAll() => Read(static (stream, length) =>
    {
        var bytes = GC.AllocateUninitializedArray<byte>(length);
        stream.ReadExactly(bytes);
        return bytes;
    });

    /// <summary>The content for assets that are made from it and keep nothing of it. Its memory is free once it is disposed.</summary>
    internal IMemoryOwner<byte> ReadBriefly() => Read(NativeBuffer.Read);

    /// <summary>Hands the file, with its length, to a function that reads it from its beginning to its end.</summary>
    private protected virtual T Read<T>(Func<Stream, int, T> reader) where T : class
    {
        using var stream = Open();
        return reader(stream, (int)stream.Length);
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

    readonly string archive;

    PackedFile(string path, string archive) : base(path) => this.archive = archive;

    public static PackedFile? Find(string path)
    {
        var folder = System.IO.Path.GetDirectoryName(path)!;
        if (archives.GetOrAdd(folder, static folder => ContentFolder.FileAt(folder + ".zip")) is not { } file)
            return null;
        using var archive = ZipFile.OpenRead(file);
        return archive.GetEntry(System.IO.Path.GetFileName(path)) is null ? null : new PackedFile(path, file);
    }

    public override Stream Open() => new MemoryStream(ReadAll());

    public override object? Load(Type type, string path) => Assets.Load(type, path);

    private protected override T Read<T>(Func<Stream, int, T> reader)
    {
        using var opened = ZipFile.OpenRead(archive);
        var entry = opened.GetEntry(System.IO.Path.GetFileName(Path))!;
        using var content = entry.Open();
        return reader(content, (int)entry.Length);
    }
}
