using System.Text.Encodings.Web;
using System.Text.Json;

namespace Nerith.Formats;

/// <summary>What an asset server offers.</summary>
public sealed record Catalog(Bundle[] Bundles)
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true
    };

    /// <summary>
    /// Reads and checks a catalog. It comes from outside: a faulty one is an <see cref="InvalidDataException"/>.
    /// </summary>
    public static Catalog Read(ReadOnlySpan<byte> json)
    {
        try
        {
            var catalog = JsonSerializer.Deserialize<Catalog>(json, format)
                ?? throw new InvalidDataException("The catalog is empty.");
            var files = catalog.Bundles.Select(bundle => bundle.File).ToHashSet();
            foreach (var bundle in catalog.Bundles)
                if (bundle.Hash.Length != 64 || !bundle.Hash.All(char.IsAsciiHexDigitLower) || bundle.Size < 0)
                    throw new InvalidDataException($"The catalog gives no proper hash and size for {bundle.File}.");
                else if (bundle.Needs.FirstOrDefault(need => !files.Contains(need)) is { } missing)
                    throw new InvalidDataException($"{bundle.File} needs {missing}, which the catalog does not have.");
            return catalog;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"The catalog cannot be read: {error.Message}", error);
        }
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(this, format);
}

/// <summary>A downloadable file: a zip archive of assets in standard formats.</summary>
/// <param name="File">Its place, seen from the catalog's address. Changed content gets a new one.</param>
/// <param name="Hash">SHA-256 of the whole file, as lower-case hexadecimal digits.</param>
/// <param name="Labels">The groups that are downloaded together and hold this bundle.</param>
/// <param name="Needs">The files of other bundles without which the assets in this one are incomplete.</param>
/// <param name="Assets">The path in the archive of each asset, by its address.</param>
public sealed record Bundle(
    string File, long Size, string Hash, string[] Labels, string[] Needs, IReadOnlyDictionary<string, string> Assets);
