using System.Reflection;
using Nerith.Formats;

namespace Nerith.Engine;

/// <summary>
/// Where the program keeps all that belongs to this player on this machine. Nobody else may read it, and whoever keeps a copy of it
/// has lost nothing.
/// </summary>
public static class DataFolder
{
    const UnixFileMode OnlyOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    static readonly string product = typeof(DataFolder).Assembly.GetCustomAttribute<AssemblyProductAttribute>()!.Product;

    public static string Path { get; private set; } = Own(Environment.SpecialFolder.LocalApplicationData);

    internal static string Keys => At("Keys");

    /// <summary>Puts everything into another folder; tests and second players have one each.</summary>
    public static void Use(string folder) => Path = folder;

    public static string At(string path) => System.IO.Path.Combine(Path, path);

    /// <summary>
    /// Makes the folder, closes it to other users of the machine, and keeps other games out of it until the result is disposed:
    /// two would overwrite each other's settings.
    /// </summary>
    /// <exception cref="IOException">Another game is running.</exception>
    public static IDisposable Claim()
    {
        Directory.CreateDirectory(Path);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(Path, OnlyOwner);
        var claim = Disk.TryHold(At("running.lock")) ?? throw new IOException($"{product} is running already.");
        FetchKey(System.IO.Path.Combine(Own(Environment.SpecialFolder.ApplicationData), "Keys", Vault.KeyFile));
        return claim;
    }

    /// <summary>
    /// Earlier versions kept the key elsewhere, where copies of this folder missed it. It stays there, too: another folder may need it.
    /// </summary>
    internal static void FetchKey(string former)
    {
        var key = System.IO.Path.Combine(Keys, Vault.KeyFile);
        if (File.Exists(At(Preferences.SecretFile)) && !File.Exists(key) && SafeFile.Read(former) is { } known)
            SafeFile.Write(key, known);
    }

    static string Own(Environment.SpecialFolder kind) =>
        System.IO.Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.Create), product);
}
