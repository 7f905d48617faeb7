using Nerith.Networking;

namespace Nerith.General;

// The token that tells the store platform for PCs who plays. Each answer brings the one for the next request.
public static partial class PyrelleUtilities
{
    public static string ViewerId { get; set; } = "";

    public static string OneTimeToken { get; set; } = "";

    public static string GetORVEXTokenHash(string iv) => Cipher.Seal($"{ViewerId},{OneTimeToken}", RequestKeys.ApiHeaderOrvexKey, iv);

    /// <summary>Takes the next token from an answer to the request that had this vector.</summary>
    public static void UpdateORVEXTokenHash(ResponseHeader header, string iv)
    {
        if (Environment.CurrentAppStoreType != Environment.AppStoreType.Orvex || string.IsNullOrEmpty(header.ResAppToken))
            return;
        if (Cipher.Open(header.ResAppToken, RequestKeys.ApiHeaderOrvexKey, iv).Split(',') is [var viewer, { Length: > 0 } token]
            && viewer == ViewerId)
            OneTimeToken = token;
    }
}
