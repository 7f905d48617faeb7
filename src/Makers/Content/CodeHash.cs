using System.Reflection;
using System.Reflection.Metadata;

namespace Nerith.Makers.Content;

/// <summary>
/// Tells whether a maker's code has changed since the last build. The program's symbols carry a checksum of every source
/// file that it was compiled from, which is exact for the running program and spares makers a hand-kept version number.
/// </summary>
static class CodeHash
{
    /// <summary>Of its own folders, and of the tools that all makers share.</summary>
    public static string Of(IContentMaker maker) =>
        $"{Of(maker.GetType().Assembly, maker.Code)} {Of(typeof(TextLine).Assembly, ["Makers/Tools"])}";

    static string Of(Assembly assembly, IReadOnlyList<string> folders)
    {
        var symbols = Path.ChangeExtension(assembly.Location, ".pdb");
        // Without symbols every new build of the program counts as a change.
        if (!File.Exists(symbols))
            return assembly.ManifestModule.ModuleVersionId.ToString();
        using var provider = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(symbols));
        var reader = provider.GetMetadataReader();
        return string.Join(' ',
            from handle in reader.Documents
            let document = reader.GetDocument(handle)
            let path = reader.GetString(document.Name).Replace('\\', '/')
            where folders.Any(folder => path.Contains($"/{folder}/", StringComparison.Ordinal))
            orderby path
            select Convert.ToHexString(reader.GetBlobBytes(document.Hash)));
    }
}
