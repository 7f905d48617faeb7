using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Nerith.Engine;

/// <summary>
/// How surfaces or pictures are drawn: GLSL in one file, cut into passes by lines such as "#pass Outline cull=front",
/// each with a "#vertex" and a "#fragment" part. What stands before them is common to all. A pass without a vertex
/// part covers the whole picture.
/// </summary>
public sealed partial class Shader
{
    static readonly Dictionary<string, Shader> known = [];
    static readonly string common = Embedded("Common")!;

    Shader(string name, string source)
    {
        Name = name;
        var parts = PassLine().Split(source);
        // Split gives the common text, then two pieces for each pass: its line and its text.
        Passes = [.. Enumerable.Range(0, parts.Length / 2).Select(i => new ShaderPass(this, i, parts[i * 2 + 1], common + parts[0], parts[i * 2 + 2]))];
        foreach (Match found in Uniform().Matches(common + source))
            Defaults.Set(found.Groups["name"].Value, Numbers(found.Groups["value"].Value));
    }

    /// <summary>Values for every shader that reads their names and finds them neither on the renderer nor in the material.</summary>
    public static ShaderValues Globals { get; } = new();

    /// <summary>Finds the text of shaders that are not the engine's own; set by whoever knows where the game's files are.</summary>
    public static Func<string, string?>? Source { get; set; }

    public string Name { get; }

    public IReadOnlyList<ShaderPass> Passes { get; }

    /// <summary>What the shader reads, with the values that hold where nobody sets any.</summary>
    internal ShaderValues Defaults { get; } = new();

    public static Shader Find(string name) => TryFind(name)
        ?? throw new FileNotFoundException($"There is no shader \"{name}\": neither in the engine nor among the game's shader files.");

    public static Shader? TryFind(string name)
    {
        if (known.TryGetValue(name, out var shader))
            return shader;
        return (Embedded(name) ?? Source?.Invoke(name)) is { } source ? known[name] = new Shader(name, source) : null;
    }

    public ShaderPass? FindPass(string name) => Passes.FirstOrDefault(pass => pass.Name == name);

    static string? Embedded(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{name}.glsl");
        return stream is null ? null : new StreamReader(stream).ReadToEnd();
    }

    static Vector4 Numbers(string value)
    {
        var numbers = Number().Matches(value).Select(found => float.Parse(found.Value, CultureInfo.InvariantCulture)).ToList();
        return numbers.Count switch
        {
            0 => Vector4.Zero,
            // One number in a vector's brackets counts for all its components.
            1 => new Vector4(numbers[0]),
            _ => new Vector4(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3))
        };
    }

    [GeneratedRegex(@"^#pass\s+(.+)$", RegexOptions.Multiline)]
    private static partial Regex PassLine();

    [GeneratedRegex(@"^\s*uniform\s+\w+\s+(?<name>\w+)(\[\d+\])?\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Uniform();

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d*)?")]
    private static partial Regex Number();
}
