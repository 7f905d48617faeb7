using System.Text;
using System.Text.Json;

namespace Nerith.Formats;

/// <summary>
/// What a game and its server must have in common: where the server stands, and the keys between the two.
/// Comes from the file that MIRAVALE_DEPLOYMENT names, or from the development set.
/// </summary>
public sealed class Deployment
{
    readonly string file;
    readonly Dictionary<string, string> values;

    Deployment(string file)
    {
        this.file = file;
        values = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllBytes(file))!;
        Server = this["server"];
        // The keys come with every copy of the game: on the way, only the connection keeps a player's identity secret.
        foreach (var (name, address) in values)
            if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri is { Scheme: "http", IsLoopback: false })
                throw new InvalidDataException(
                    $"{file}: \"{name}\" lies on another machine and must begin with https://.");
        ApiBodyKey = Key("api_body_key");
        ApiHeaderHuidKey = Key("api_header_huid_key");
        ApiHeaderOrvexKey = Key("api_header_orvex_key");
        ApiHeaderReqKey = Key("api_header_req_key");
        LocalMasterKey = Key("localmaster_key");
        LocalMasterIv = Key("localmaster_iv", 16);
    }

    public static Deployment Current { get; } =
        new(Environment.GetEnvironmentVariable("MIRAVALE_DEPLOYMENT") ?? ContentFolder.At("Deployment/development.json"));

    /// <summary>
    /// The server's address with a "/" at its end, or "local" for one that the game starts by itself.
    /// </summary>
    public string Server { get; }

    public bool IsLocal => Server == "local";

    /// <summary>The key that enciphers the bodies of requests and answers.</summary>
    public byte[] ApiBodyKey { get; }

    /// <summary>The key that enciphers the device's identity in the headers of requests.</summary>
    public byte[] ApiHeaderHuidKey { get; }

    /// <summary>The key that enciphers the player's identity on the store platform in the headers of requests.</summary>
    public byte[] ApiHeaderOrvexKey { get; }

    /// <summary>The key that enciphers the token by which a repeated request is known.</summary>
    public byte[] ApiHeaderReqKey { get; }

    /// <summary>The key that enciphers the files of the master data.</summary>
    public byte[] LocalMasterKey { get; }

    public byte[] LocalMasterIv { get; }

    /// <summary>
    /// Signs the tokens for outside campaign pages. Only the server reads it; a game's file leaves it out.
    /// </summary>
    public byte[] KilnetKey => Key("kilnet_key");

    /// <summary>The address of another place that the game leads to; none where the game's server has it too.</summary>
    public string? AddressOf(string name) => Setting(name);

    /// <summary>A value that a deployment may leave out.</summary>
    public string? Setting(string name) => values.GetValueOrDefault(name);

    string this[string name] =>
        values.GetValueOrDefault(name) ?? throw new InvalidDataException($"{file}: \"{name}\" is missing.");

    byte[] Key(string name, int length = 32)
    {
        var key = Encoding.UTF8.GetBytes(this[name]);
        return key.Length == length
            ? key
            : throw new InvalidDataException($"{file}: \"{name}\" has {key.Length} characters; it needs {length}.");
    }
}
