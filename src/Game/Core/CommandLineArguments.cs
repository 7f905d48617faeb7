namespace Nerith.General;

/// <summary>The arguments with which a store's launcher starts the program, such as "/viewer_id=123".</summary>
public sealed class CommandLineArguments
{
    const string DefaultPrefix = "/", KeyOpenId = "open_id=", KeyAccessToken = "pf_access_token=",
        KeyViewerId = "viewer_id=", KeyOneTimeToken = "onetime_token=";

    public CommandLineArguments(string prefix) => Parse(System.Environment.GetCommandLineArgs(), prefix);

    public static CommandLineArguments Instance { get; } = new(DefaultPrefix);

    public string ViewerId { get; private set; } = "";
    public string OneTimeToken { get; private set; } = "";
    public string OpenId { get; private set; } = "";
    public string AccessToken { get; private set; } = "";

    /// <summary>
    /// Reads the arguments with a known key. The last value of a key counts. Once the open id and the access token are
    /// known, nothing more is read.
    /// </summary>
    public void Parse(IReadOnlyList<string> arguments, string prefix)
    {
        if (OpenId.Length > 0 && AccessToken.Length > 0)
            return;
        foreach (var argument in arguments)
        {
            if (!argument.StartsWith(prefix, StringComparison.Ordinal))
                continue;
            var text = argument[prefix.Length..];
            OpenId = After(text, KeyOpenId) ?? OpenId;
            AccessToken = After(text, KeyAccessToken) ?? AccessToken;
            ViewerId = After(text, KeyViewerId) ?? ViewerId;
            OneTimeToken = After(text, KeyOneTimeToken) ?? OneTimeToken;
        }
    }

    static string? After(string text, string key) =>
        text.StartsWith(key, StringComparison.Ordinal) ? text[key.Length..] : null;
}
