using System.Security.Cryptography;

namespace Nerith.Server;

/// <summary>Passwords that people choose are kept so that nobody can read them back.</summary>
static class Passwords
{
    const int Rounds = 100_000;

    /// <summary>Takes as long to check as any other, and no password fits it.</summary>
    public static string Decoy { get; } = new('0', 96);

    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return Convert.ToHexString(salt) + Derive(password, salt);
    }

    public static bool Fits(string password, string kept) =>
        CryptographicOperations.FixedTimeEquals(
            Convert.FromHexString(Derive(password, Convert.FromHexString(kept[..32]))), Convert.FromHexString(kept[32..]));

    static string Derive(string password, byte[] salt) =>
        Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32));
}
