using System.Security.Cryptography;

namespace Nerith.Server;

/// <summary>
/// Salted hashes of the passwords that players choose. They take long to compute, so that nobody can guess them back.
/// </summary>
static class Passwords
{
    const int Rounds = 100_000;

    /// <summary>
    /// Stands for the hash of an account that does not exist: checking it takes as long, and no password fits it.
    /// </summary>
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
