namespace Nerith.Engine;

/// <summary>Reads authored XML files that do not describe nodes, such as an animator's states or a timeline.</summary>
static class AuthoredFile
{
    public static T Read<T>(AssetFile file) where T : class => (T)Read(typeof(T), file);

    /// <summary>
    /// Reads a file whose outermost element is named after the type. Throws one exception with all its faults.
    /// </summary>
    public static object Read(Type type, AssetFile file)
    {
        using var stream = file.Open();
        var markup = Markup.Read(stream, file.Path);
        if (markup.Name != type.Name)
            throw new TemplateException(markup.Location, $"the file must begin with {type.Name}");
        var faults = new Faults();
        var binder = new Binder(faults, file.Load);
        var reader = new TemplateReader(faults, static _ => null, binder);
        // References lead to other files only: there is nothing beside or below this node.
        var read = reader.Read(type, markup, new Scenode(file.Name, new Transform()));
        faults.ThrowIfAny();
        binder.Bind();
        faults.ThrowIfAny();
        return read;
    }
}
