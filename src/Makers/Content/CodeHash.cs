using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Security.Cryptography;
using System.Text;

namespace Nerith.Makers.Content;

/// <summary>
/// Hashes the source code of a maker, so that a change of the code makes its files again. The symbols
/// of a project name every source file that it was compiled from. Comments and the files' own names don't count.
/// </summary>
static class CodeHash
{
    static readonly string[] sharedByAll = ["/Makers/Tools", "/Formats"];

    /// <summary>Code that only running programs use, and that has no influence on the content.</summary>
    const string ForPrograms = "/Formats/Machine/";

    static readonly ConcurrentDictionary<Assembly, List<(string Path, string Hash)>> files = [];

    public static string Of(IContentMaker maker) => string.Join(' ',
        from folder in maker.Code.Concat(sharedByAll)
        let project = folder.StartsWith('/') ? Assembly.Load($"Nerith.{folder.Split('/')[1]}") : maker.GetType().Assembly
        from hash in Of(project, $"/{folder.Trim('/')}/")
        select hash);

    static IEnumerable<string> Of(Assembly project, string folder)
    {
        // Without symbols every new build of the program counts as a change.
        if (!File.Exists(SymbolsOf(project)))
            return [project.ManifestModule.ModuleVersionId.ToString()];
        var hashes = files.GetOrAdd(project, Read).Where(file => file.Path.Contains(folder, StringComparison.Ordinal)).ToList();
        return hashes.Count > 0
            ? hashes.Select(file => file.Hash).Order(StringComparer.Ordinal)
                .Concat(project.GetManifestResourceNames().Order().Select(name => OfResource(project, name)))
            : throw new InvalidOperationException($"{project.GetName().Name} has no code in a folder {folder}; correct the maker's Code.");
    }

    static List<(string Path, string Hash)> Read(Assembly project)
    {
        using var provider = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(SymbolsOf(project)));
        var reader = provider.GetMetadataReader();
        return
        [
            .. from handle in reader.Documents
               let document = reader.GetDocument(handle)
               let path = reader.GetString(document.Name).Replace('\\', '/')
               // The compiler writes the commit into this file, which would change the hash with every commit.
               where !path.EndsWith("AssemblyInfo.cs", StringComparison.Ordinal)
                   && !path.Contains(ForPrograms, StringComparison.Ordinal)
               select (path, HashOf(path, reader.GetBlobBytes(document.Hash)))
        ];
    }

    /// <summary>
    /// Hashes a source file without its comments. If the file differs from the compiled one, the compiled one's hash
    /// counts.
    /// </summary>
    static string HashOf(string path, byte[] compiled)
    {
        if (!File.Exists(path))
            return Convert.ToHexString(compiled);
        var source = File.ReadAllBytes(path);
        if (!SHA256.HashData(source).AsSpan().SequenceEqual(compiled))
            return Convert.ToHexString(compiled);
        var code = Encoding.UTF8.GetString(source).Split('\n').Where(line => !line.AsSpan().TrimStart().StartsWith("//"));
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', code))));
    }

    /// <summary>Shaders are built into the engine as resources.</summary>
    static string OfResource(Assembly project, string name)
    {
        using var resource = project.GetManifestResourceStream(name)!;
        return Convert.ToHexString(SHA256.HashData(resource));
    }

    static string SymbolsOf(Assembly project) => Path.ChangeExtension(project.Location, ".pdb");
}
