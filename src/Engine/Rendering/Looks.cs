using System.Text.Json.Nodes;
using Gltf = SharpGLTF.Schema2;

namespace Nerith.Engine;

/// <summary>
/// The ways in which a surface of a glTF file can look. Its material names one in its extras, {"look": "hair"}, and may
/// change any of the shader's values there: {"look": "hair", "shine": 0.4, "shade": "#C9A8D0"}.
/// </summary>
static class Looks
{
    // Each line: the look, the shader's switches, then values that differ from the shader's own.
    static readonly Dictionary<string, string> table = new()
    {
        ["cloth"] = "_SKELLAN_FOG SOFT_SHADOWS shade=#D4C8E4 edge=0.58 soft=0.015 round=0.22 rim=0.22 outline=1.25",
        ["skin"] = "_SKELLAN_FOG shade=#FFCBC4 edge=0.52 soft=0.02 round=0.25 rim=0 receive=0 outline=1.3 outlineColor=#A8605C",
        ["face"] = "_SKELLAN_FOG FACE shade=#FFCBC4 edge=0.4 soft=0.02 round=0.12 rim=0 receive=0 outline=1.4 outlineColor=#A8605C",
        ["hair"] = "_SKELLAN_FOG HAIR shine=0.35 shade=#B9A4CE edge=0.58 soft=0.02 round=0.2 rim=0.16 receive=0 outline=1.15",
        ["metal"] = "_SKELLAN_FOG METAL shine=0.55 shade=#B4B2D2 round=0.3 rim=0.25 receive=0 outline=1.4",
        ["monster"] = "_SKELLAN_FOG EMBERS shade=#A8A0C8 edge=0.56 soft=0.03 round=0.55 rim=0.35 receive=0 outline=1.5",
        ["unlit"] = "UNLIT stain=1 outline=0",
        ["glow"] = "UNLIT stain=1 outline=0"
    };

    // The same for the shader of stages.
    static readonly Dictionary<string, string> ofStages = new()
    {
        ["stage"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN",
        ["paving"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN JOINTS HEXAGONS",
        ["masonry"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN JOINTS",
        ["foliage"] = "_SKELLAN_FOG WIND edge=0.5 soft=0.3",
        ["distant"] = "_SKELLAN_FOG edge=0.5 soft=0.16",
        ["reflection"] = "_SKELLAN_FOG MIRRORED edge=0.5 soft=0.16",
        ["water"] = "_SKELLAN_FOG WATER",
        ["halo"] = "HALO"
    };

    public static Material Read(Gltf.Material source, Func<Gltf.Image, Texture> texture)
    {
        var extras = source.Extras as JsonObject;
        var look = extras?["look"]?.GetValue<string>() ?? (source.Unlit ? "unlit" : "cloth");
        if (!table.TryGetValue(look, out var line) && !ofStages.TryGetValue(look, out line))
            throw new InvalidDataException($"Material \"{source.Name}\" has the unknown look \"{look}\"; "
                + $"there are {string.Join(", ", table.Keys.Concat(ofStages.Keys))}.");
        var material = new Material(ofStages.ContainsKey(look) ? "Stage" : "Toon") { Name = source.Name ?? "" };
        foreach (var word in line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.Split('=') is [var name, var value])
                Set(material, name, value);
            else
                material.SetKeyword(word, true);

        if (source.FindChannel("BaseColor") is { } surface)
        {
            var color = surface.Color;
            material.Set("_Color", color);
            if (surface.Texture?.PrimaryImage is { } image)
                material.MainTexture = texture(image);
        }
        if (source.FindChannel("Emissive") is { } emissive && emissive.Color is var glow && (glow.X > 0 || glow.Y > 0 || glow.Z > 0))
            material.Set("_Glow", glow);
        material.SetKeyword("TEXTURED", material.MainTexture is not null);
        material.IsDoubleSided = source.DoubleSided;
        material.SetKeyword("TWO_SIDED", source.DoubleSided);
        material.Blend = look is "glow" or "halo" ? Blend.Add : source.Alpha == Gltf.AlphaMode.BLEND ? Blend.Alpha : Blend.None;
        material.SetKeyword("MIXED", material.Blend != Blend.None);
        material.SetKeyword("CUTOUT", source.Alpha == Gltf.AlphaMode.MASK);
        material.Set("_Cutoff", source.AlphaCutoff);
        foreach (var (name, value) in extras ?? [])
            if (name != "look" && value is JsonValue)
                Set(material, name, value.ToString());
        return material;
    }

    static void Set(Material material, string name, string value)
    {
        ShaderName target = $"_{char.ToUpperInvariant(name[0])}{name[1..]}";
        if (!material.Has(target))
            throw new InvalidDataException($"Material \"{material.Name}\": surfaces have no value \"{name}\".");
        if (value.StartsWith('#'))
            material.Set(target, Color.Parse(value));
        else
            material.Set(target, float.Parse(value, System.Globalization.CultureInfo.InvariantCulture));
    }
}
