using Nerith.Networking;

namespace Nerith.General;

// The token by which the Orvex platform knows the player. Each answer brings the token for the next request.
public static partial class PyrelleUtilities
{
    static readonly PerGame<string> viewerId = new(static () => "");
    static readonly PerGame<string> oneTimeToken = new(static () => "");

    public static string ViewerId
    {
        get => viewerId.Value;
        set => viewerId.Value = value;
    }

    public static string OneTimeToken
    {
        get => oneTimeToken.Value;
        set => oneTimeToken.Value = value;
    }

    public static string GetORVEXTokenHash(string iv) =>
        Cipher.Seal($"{ViewerId},{OneTimeToken}", RequestKeys.ApiHeaderOrvexKey, iv);

    /// <summary>Takes the next token from an answer to the request that had this vector.</summary>
    public static void UpdateORVEXTokenHash(ResponseHeader header, string iv)
    {
        if (Environment.CurrentAppStoreType != Environment.AppStoreType.Orvex || string.IsNullOrEmpty(header.ResAppToken))
            return;
        var plain = Cipher.Open(header.ResAppToken, RequestKeys.ApiHeaderOrvexKey, iv);
        if (plain.Split(',') is [var viewer, { Length: > 0 } token] && viewer == ViewerId)
            OneTimeToken = token;
    }
}
