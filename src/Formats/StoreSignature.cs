using System.Security.Cryptography;
using System.Text;

namespace Nerith.Formats;

/// <summary>Signatures of the built-in store's receipts, which the server checks.</summary>
public static class StoreSignature
{
    /// <summary>
    /// The deployment's key for receipts. Without one there is no store: the game sells nothing, and its server
    /// believes no receipt.
    /// </summary>
    public static string? Key => Deployment.Current.Setting("store_key");

    public static string Of(string receipt, string key) =>
        Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(receipt)));

    public static bool Fits(string receipt, string signature, string key) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Of(receipt, key)),
            Encoding.UTF8.GetBytes(signature));
}
