namespace Nerith.Engine;

/// <summary>Authored XML files as sleeping nodes, ready to be copied. <see cref="Assets"/> finds them by path.</summary>
public static class Templates
{
    static readonly Dictionary<string, Scenode> unfinished = [];
    static Dictionary<string, Part>? parts;

    /// <summary>The node that a file describes. All that is wrong in the file is told in one <see cref="TemplateException"/>.</summary>
    public static Scenode Read(AssetFile file)
    {
        // Two templates may refer to each other; the second gets the first as it stands.
        if (unfinished.TryGetValue(file.Path, out var begun))
            return begun;
        using var stream = file.Open();
        try
        {
            return Read(stream, file.Path, root => unfinished[file.Path] = root)[0];
        }
        finally
        {
            unfinished.Remove(file.Path);
        }
    }

    /// <summary>The objects of a scene file: one element <c>Scene</c> around them.</summary>
    public static IReadOnlyList<Scenode> ReadScene(AssetFile file)
    {
        using var stream = file.Open();
        return Read(stream, file.Path, _ => { });
    }

    internal static IReadOnlyList<Scenode> Read(Stream stream, string path, Action<Scenode> begun)
    {
        var faults = new Faults();
        var binder = new Binder(faults, Assets.Load);
        var reader = new TemplateReader(faults, name => (parts ??= ReadParts()).GetValueOrDefault(name), binder);
        var markup = Markup.Read(stream, path);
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
                roots[0].Name = Path.GetFileNameWithoutExtension(path);
        }
        if (roots.Count == 0 && faults.Count == 0)
            faults.Add(markup.Place, "nothing is left of this template");
        faults.ThrowIfAny();
        begun(roots[0]);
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
                    throw new TemplateException([$"{part.Root.Place}: there is another part called {part.Name} in {found[part.Name].Root.Place}"]);
        }
        return found;
    }
}
