namespace Nerith;

/// <summary>
/// Gives the game its art, templates and texts: what is built into the program by path, what has been downloaded by
/// address. A downloaded asset belongs to its receiver, who gives it back with one <see cref="Release"/>.
/// </summary>
public static partial class ResourceLoader
{
    /// <summary>Something built in, at once; none for an empty path or when there is nothing.</summary>
    public static T? Load<T>(string? path) where T : class => string.IsNullOrEmpty(path) ? null : Assets.Load<T>(GetApplicationPath(path));

    /// <summary>"Assets/Art/Icon.png" names the built-in "Art/Icon".</summary>
    static string GetApplicationPath(string path) => path.Replace("Assets/", "").Split('.')[0];

    public static void LoadCatalog(string path, Action? onComplete = null)
    {
        NotBuilt.Yet($"content catalog {path}");
        onComplete?.Invoke();
    }
}
