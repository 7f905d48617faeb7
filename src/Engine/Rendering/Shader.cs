using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Nerith.Engine;

/// <summary>
/// A GLSL program for surfaces or pictures. Its file is divided into passes by lines such as "#pass Outline
/// cull=front", each with a "#vertex" and a "#fragment" part; the text before them is common to all. A pass without a
/// vertex part covers the whole picture. A line "#switch GRAY _Grayscale" turns on the variant GRAY wherever that value
/// is neither 0 nor null; "#include Surroundings" inserts one of the engine's files.
/// </summary>
public sealed partial class Shader
{
    static readonly PerGame<ShaderValues> globals = new(static () => new());
    // Models are read on other threads, several at once.
    static readonly ConcurrentDictionary<string, Shader> known = new();
    static readonly string common = Embedded("Common")!;

    Shader(string name, string source)
    {
        Name = name;
        source = IncludeLine().Replace(source, found => Embedded(found.Groups[1].Value)
            ?? throw new FileNotFoundException($"{name}: the engine has no shader \"{found.Groups[1].Value}\" to include."));
        Switches = [.. SwitchLine().Matches(source)
            .Select(found => (found.Groups[1].Value, (ShaderName)found.Groups[2].Value))];
        var parts = PassLine().Split(SwitchLine().Replace(source, ""));
        // Split gives the common text, then two pieces for each pass: its line and its text.
        Passes = [.. Enumerable.Range(0, parts.Length / 2)
            .Select(i => new ShaderPass(this, i, parts[i * 2 + 1], common + parts[0], parts[i * 2 + 2]))];
        foreach (Match found in Uniform().Matches(common + source))
            Defaults.Set(found.Groups["name"].Value, Numbers(found.Groups["value"].Value));
    }

    /// <summary>Values for every shader. They are used where neither the renderer nor the material sets them.</summary>
    public static ShaderValues Globals => globals.Value;

    public string Name { get; }

    public IReadOnlyList<ShaderPass> Passes { get; }

    /// <summary>The values that the shader reads, with their defaults.</summary>
    internal ShaderValues Defaults { get; } = new();

    /// <summary>The variants that depend on a value.</summary>
    internal IReadOnlyList<(string Keyword, ShaderName Value)> Switches { get; }

    public static Shader Find(string name) => TryFind(name)
        ?? throw new FileNotFoundException($"There is no shader \"{name}\": neither in the engine nor as content/Shaders/{name}.glsl.");

    public static Shader? TryFind(string name)
    {
        if (known.TryGetValue(name, out var shader))
            return shader;
        return (Embedded(name) ?? Authored(name)) is { } source ? known.GetOrAdd(name, new Shader(name, source)) : null;
    }

    /// <summary>A pass by its index. A shader with fewer passes uses its last one.</summary>
    public ShaderPass Pass(int number) => Passes[Math.Min(number, Passes.Count - 1)];

    public ShaderPass? FindPass(string name)
    {
        for (var i = 0; i < Passes.Count; i++)
            if (Passes[i].Name == name)
                return Passes[i];
        return null;
    }

    static string? Embedded(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream($"Shaders/{name}.glsl");
        return stream is null ? null : new StreamReader(stream).ReadToEnd();
    }

    static string? Authored(string name) =>
        ContentFolder.FileAt($"Shaders/{name}.glsl") is { } path ? File.ReadAllText(path) : null;

    static Vector4 Numbers(string value)
    {
        var numbers =
            Number().Matches(value).Select(found => float.Parse(found.Value, CultureInfo.InvariantCulture)).ToList();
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

    [GeneratedRegex(@"^#include\s+(\w+)", RegexOptions.Multiline)]
    private static partial Regex IncludeLine();

    [GeneratedRegex(@"^#switch\s+(\w+)\s+(\w+)\s*$", RegexOptions.Multiline)]
    private static partial Regex SwitchLine();

    [GeneratedRegex(@"^\s*uniform\s+\w+\s+(?<name>\w+)(\[\d+\])?\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Uniform();

    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d*)?")]
    private static partial Regex Number();
}
