using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// The folder in which the program keeps everything that belongs to this player on this machine. Other users cannot
/// read it, and a copy of it is a complete backup.
/// </summary>
public static class DataFolder
{
    const UnixFileMode OnlyOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    static readonly string product = typeof(DataFolder).Assembly.GetCustomAttribute<AssemblyProductAttribute>()!.Product;

    public static string Path { get; private set; } = Own(Environment.SpecialFolder.LocalApplicationData);

    internal static string Keys => At("Keys");

    /// <summary>Uses another folder instead; tests and second players have one each.</summary>
    public static void Use(string folder) => Path = folder;

    public static string At(string path) => System.IO.Path.Combine(Path, path);

    /// <summary>
    /// Makes the folder, closes it to other users of the machine, and keeps other games out of it until the result is
    /// disposed: they would overwrite each other's settings.
    /// </summary>
    /// <exception cref="IOException">Another game is running.</exception>
    public static IDisposable Claim()
    {
        Directory.CreateDirectory(Path);
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(Path, OnlyOwner);
        var claim = HoldSoon(At("running.lock"))
            ?? throw new IOException($"{product} is running already.").Because(Hindrance.RunningAlready);
        FetchKey(System.IO.Path.Combine(Own(Environment.SpecialFolder.ApplicationData), "Keys", Vault.KeyFile));
        return claim;
    }

    /// <summary>Waits for a game that is just ending, as when somebody closes the window and opens it at once.</summary>
    static IDisposable? HoldSoon(string file)
    {
        for (var tries = 0; tries < 20; tries++)
        {
            if (Disk.TryHold(file) is { } hold)
                return hold;
            Thread.Sleep(100);
        }
        return null;
    }

    /// <summary>
    /// Copies the key from where earlier versions kept it, outside of this folder. It also stays there, because another
    /// folder may need it.
    /// </summary>
    internal static void FetchKey(string former)
    {
        var key = System.IO.Path.Combine(Keys, Vault.KeyFile);
        if (File.Exists(At(Preferences.SecretFile)) && !File.Exists(key) && SafeFile.Read(former) is { } known)
            SafeFile.Write(key, known);
    }

    static string Own(Environment.SpecialFolder kind) =>
        System.IO.Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.DoNotVerify), product);
}
