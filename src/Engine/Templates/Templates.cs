namespace Nerith.Engine;

/// <summary>
/// Reads authored XML files into sleeping nodes, ready to be copied. <see cref="Assets"/> finds them by path.
/// </summary>
public static class Templates
{
    /// <summary>The templates that are being read, by path; null until their nodes exist.</summary>
    static readonly Dictionary<string, Scenode?> unfinished = [];
    static Dictionary<string, Part>? parts;

    /// <summary>The lock of the thread that reads a template.</summary>
    internal static object Reading { get; } = new();

    /// <summary>Whether the calling thread is reading a template.</summary>
    internal static bool IsReading => Monitor.IsEntered(Reading);

    internal static bool CanRead(Type type) => type == typeof(Scenode) || type == typeof(SceneTemplate);

    /// <summary>
    /// The node that a file describes. Throws one <see cref="TemplateException"/> with all the file's faults.
    /// </summary>
    public static Scenode Read(AssetFile file) => ReadRoots(file)[0];

    /// <summary>The objects of a scene file: one element <c>Scene</c> around them.</summary>
    public static SceneTemplate ReadScene(AssetFile file) => new(ReadRoots(file));

    /// <summary>Has the parts read again when one is needed next.</summary>
    internal static void ForgetParts()
    {
        lock (Reading)
            parts = null;
    }

    static IReadOnlyList<Scenode> ReadRoots(AssetFile file)
    {
        // Two templates may refer to each other; the second gets the first as it stands.
        if (!unfinished.TryAdd(file.Path, null))
            return unfinished[file.Path] is { } begun
                ? [begun]
                : throw new FormatException($"{file.Path} would be a part of itself");
        try
        {
            return Build(file);
        }
        finally
        {
            unfinished.Remove(file.Path);
        }
    }

    static List<Scenode> Build(AssetFile file)
    {
        using var stream = file.Open();
        var faults = new Faults();
        var binder = new Binder(faults, file.Load);
        var reader = new TemplateReader(faults, name => (parts ??= ReadParts()).GetValueOrDefault(name), binder);
        var markup = Markup.Read(stream, file.Path);
        var scope = new Scope();
        foreach (var own in markup.Children.Where(child => child.Name == "part").Select(child => new Part(child)))
            scope.Parts[own.Name] = own;
        var roots = new List<Scenode>();
        if (markup.Name == "Scene")
            foreach (var child in markup.Children.Where(child => child.IsThing))
                reader.Build(child, null, scope, roots);
        else
        {
            reader.Build(markup, null, scope, roots);
            if (roots.Count == 1 && markup["name"] is null)
                roots[0].Name = file.Name;
        }
        if (roots.Count == 0 && faults.Count == 0)
            faults.Add(markup.Location, "nothing is left of this template");
        faults.ThrowIfAny();
        unfinished[file.Path] = roots[0];
        binder.Bind();
        faults.ThrowIfAny();
        return roots;
    }

    /// <summary>Every part in the folder "Parts", by name.</summary>
    static Dictionary<string, Part> ReadParts()
    {
        var found = new Dictionary<string, Part>();
        foreach (var path in Directory.EnumerateFiles(ContentFolder.At("Parts"), "*.xml", SearchOption.AllDirectories).Order())
        {
            using var stream = File.OpenRead(path);
            foreach (var part in Part.In(Markup.Read(stream, Path.GetRelativePath(ContentFolder.Path, path))))
                if (!found.TryAdd(part.Name, part))
                    throw new TemplateException(part.Root.Location,
                        $"there is another part called {part.Name} in {found[part.Name].Root.Location}");
        }
        return found;
    }
}

/// <summary>The objects of a scene, asleep, to be copied when it is loaded.</summary>
public sealed record SceneTemplate(IReadOnlyList<Scenode> Roots);
