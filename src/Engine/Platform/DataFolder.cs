using System.Reflection;

namespace Nerith.Engine;

/// <summary>Where the program keeps what belongs to this player on this machine. Nobody else may read it.</summary>
public static class DataFolder
{
    static readonly string product = typeof(DataFolder).Assembly.GetCustomAttribute<AssemblyProductAttribute>()!.Product;

    public static string Path { get; private set; } = Own(Environment.SpecialFolder.LocalApplicationData);

    /// <summary>Apart from the data, so that a copy of the data alone gives no secret away.</summary>
    internal static string Keys { get; private set; } = System.IO.Path.Combine(Own(Environment.SpecialFolder.ApplicationData), "Keys");

    /// <summary>Puts everything into another folder; tests and second players have one each.</summary>
    public static void Use(string folder)
    {
        Path = folder;
        Keys = System.IO.Path.Combine(folder, "Keys");
    }

    public static string At(string path) => System.IO.Path.Combine(Path, path);

    static string Own(Environment.SpecialFolder kind) =>
        System.IO.Path.Combine(Environment.GetFolderPath(kind, Environment.SpecialFolderOption.Create), product);
}
