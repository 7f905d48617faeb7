using System.Security.Cryptography;
using System.Text;
using static Nerith.General.GamePlayerPrefs;
using static Nerith.General.GamePlayerPrefs.ePlayerPrefsType;

namespace Nerith.Networking;

/// <summary>
/// Identifies this device to the server by an id that is created once. Requests carry it only hashed and encrypted.
/// </summary>
public static class UID
{
    public static string GetUID()
    {
        if (!Instance.HasKey(UserId))
            Instance.SetString(UserId, New());
        return Instance.GetString(UserId, "");
    }

    public static string New() => Guid.NewGuid().ToString();

    public static string GetUIDHash(string? device = null) => StringToMd5(device ?? GetUID());

    public static string GetUIDToken(string iv, string? device = null) =>
        Cipher.Seal(device ?? GetUID(), RequestKeys.ApiHeaderHuidKey, iv);

    /// <summary>A new vector for a request, drawn without touching the game's own random numbers.</summary>
    public static string GetIV() => Cipher.NewIv();

    public static string StringToMd5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
