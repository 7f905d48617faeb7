using System.Text.RegularExpressions;

namespace Nerith.Engine;

/// <summary>A pass of a shader. It is compiled for each set of switches that materials ask for.</summary>
public sealed class ShaderPass
{
    readonly Dictionary<(string, int), ShaderProgram> programs = [];
    readonly Dictionary<string, ShaderProgram> byDefines = [];
    readonly Shader shader;
    readonly string common, vertex, fragment;

    internal ShaderPass(Shader shader, int number, string line, string common, string text)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        this.shader = shader;
        Number = number;
        Name = words[0];
        foreach (var word in words.Skip(1))
            switch (word)
            {
                case "cull=front": DrawsBacks = true; break;
                case "cull=none": DrawsAll = true; break;
                case "depth=keep": KeepsDepth = true; break;
                case "colour=keep": KeepsColour = true; break;
                case "scenery": IsScenery = true; break;
                default:
                    throw new FormatException($"{shader.Name}: pass \"{Name}\" does not know \"{word}\"; "
                        + "there are cull=front, cull=none, depth=keep, colour=keep, scenery.");
            }
        var cut = text.IndexOf("#fragment", StringComparison.Ordinal);
        if (cut < 0)
            throw new FormatException($"{shader.Name}: pass \"{Name}\" has no #fragment part.");
        fragment = text[(cut + 9)..];
        var start = text.IndexOf("#vertex", StringComparison.Ordinal);
        vertex = start < 0 ? WholePicture : text[(start + 7)..cut];
        IsPicture = start < 0;
        this.common = common + text[..(start < 0 ? cut : start)];
    }

    const string WholePicture = "void main() { uv = _Position.xy * 0.5 + 0.5; gl_Position = vec4(_Position.xy, 0, 1); }";

    public string Name { get; }

    public int Number { get; }

    /// <summary>Whether the pass covers the whole picture, whatever its depth.</summary>
    internal bool IsPicture { get; }

    /// <summary>Whether only the backs of triangles are drawn.</summary>
    internal bool DrawsBacks { get; }

    /// <summary>Whether both sides are drawn, whatever the material says.</summary>
    internal bool DrawsAll { get; }

    /// <summary>Whether the pass writes no depth.</summary>
    internal bool KeepsDepth { get; }

    /// <summary>Whether the pass writes depth only.</summary>
    internal bool KeepsColour { get; }

    /// <summary>Whether the result for an object that does not move may be kept from frame to frame.</summary>
    internal bool IsScenery { get; }

    /// <summary>The variant that a material and a renderer's own values ask for; compiled when first used.</summary>
    internal ShaderProgram Program(Material material, ShaderValues? renderer)
    {
        var switches = 0;
        for (var i = 0; i < shader.Switches.Count; i++)
            if (Resolve(shader.Switches[i].Value.Id, material, renderer) != 0)
                switches |= 1 << i;
        var key = (material.Variant, switches);
        return programs.TryGetValue(key, out var program) && program.IsAlive
            ? program
            : programs[key] = Compile(material.Variant, switches);
    }

    float Resolve(int name, Material material, ShaderValues? renderer)
    {
        var isSet = renderer is not null && renderer.TryGet(name, out var value) || material.TryGet(name, out value)
            || Shader.Globals.TryGet(name, out value) || shader.Defaults.TryGet(name, out value);
        if (!isSet)
            return 0;
        return value.Object is null ? value.Vector.X : 1;
    }

    ShaderProgram Compile(string variant, int switches)
    {
        var words = variant.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Concat(shader.Switches.Where((_, i) => (switches & 1 << i) != 0).Select(known => known.Keyword));
        // Materials that differ only in what this pass never mentions share a program.
        var text = common + vertex + fragment;
        var defines = string.Concat(words.Where(word => Regex.IsMatch(text, $@"\b{word}\b")).Select(word => $"#define {word} 1\n"));
        if (byDefines.GetValueOrDefault(defines) is not { IsAlive: true })
            byDefines[defines] = new($"{shader.Name}/{Name}", Text("VERTEX", vertex), Text("FRAGMENT", fragment),
                shader.Defaults);
        return byDefines[defines];

        // Leaves choose the samples that they cover. Where a driver can't do that, their edges are harder.
        string Text(string stage, string body) =>
            $"#version 330 core\n#extension GL_ARB_sample_shading : enable\n#define {stage} 1\n{defines}{common}\n{body}";
    }
}
