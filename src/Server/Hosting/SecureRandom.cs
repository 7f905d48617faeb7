using System.Security.Cryptography;

namespace Nerith.Server;

/// <summary>Random numbers that no player can work out from those drawn so far.</summary>
sealed class SecureRandom : IRandom
{
    /// <summary>How many values between 0 and 1 a float can tell apart.</summary>
    const int Steps = 1 << 24;

    public int Range(int least, int limit) => least == limit ? least : RandomNumberGenerator.GetInt32(least, limit);

    public float Range(float least, float most) => least + (most - least) * Range(0, Steps) / Steps;
}
