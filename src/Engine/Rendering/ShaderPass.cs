namespace Nerith.Engine;

/// <summary>One way in which a shader draws; it is compiled for each set of switches that materials ask of it.</summary>
public sealed class ShaderPass
{
    readonly Dictionary<string, ShaderProgram> programs = [];
    readonly Shader shader;
    readonly string common, vertex, fragment;

    internal ShaderPass(Shader shader, int number, string line, string common, string text)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        (this.shader, Number, Name) = (shader, number, words[0]);
        foreach (var word in words.Skip(1))
            switch (word)
            {
                case "cull=front": DrawsBacks = true; break;
                case "depth=keep": KeepsDepth = true; break;
                case "colour=keep": KeepsColour = true; break;
                default: throw new FormatException($"{shader.Name}: pass \"{Name}\" does not know \"{word}\"; there are cull=front, depth=keep, colour=keep.");
            }
        var cut = text.IndexOf("#fragment", StringComparison.Ordinal);
        if (cut < 0)
            throw new FormatException($"{shader.Name}: pass \"{Name}\" has no #fragment part.");
        fragment = text[(cut + 9)..];
        var start = text.IndexOf("#vertex", StringComparison.Ordinal);
        vertex = start < 0 ? WholePicture : text[(start + 7)..cut];
        this.common = common + text[..(start < 0 ? cut : start)];
    }

    const string WholePicture = "void main() { uv = _Position.xy * 0.5 + 0.5; gl_Position = vec4(_Position.xy, 0, 1); }";

    public string Name { get; }

    public int Number { get; }

    /// <summary>Whether the far sides of things are drawn in place of the near ones.</summary>
    internal bool DrawsBacks { get; }

    /// <summary>Whether it draws without leaving its depth.</summary>
    internal bool KeepsDepth { get; }

    /// <summary>Whether it leaves its depth only.</summary>
    internal bool KeepsColour { get; }

    /// <summary>Compiled when first used.</summary>
    internal ShaderProgram Program(string variant)
    {
        if (programs.TryGetValue(variant, out var program) && program.IsAlive)
            return program;
        var switches = string.Concat(variant.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => $"#define {word} 1\n"));
        return programs[variant] = new ShaderProgram($"{shader.Name}/{Name}", Text("VERTEX", vertex), Text("FRAGMENT", fragment), shader.Defaults);

        string Text(string stage, string body) => $"#version 330 core\n#define {stage} 1\n{switches}{common}\n{body}";
    }
}
