using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// The looks that a material of a glTF file can have. It names one in its extras, {"look": "hair"}, and may change any
/// of the shader's values there: {"look": "hair", "shine": 0.4, "shade": "#C9A8D0"}.
/// </summary>
static class Looks
{
    // Each line: the look, then the shader's switches and the values that differ from the shader's own.
    static readonly Dictionary<string, string> table = new()
    {
        ["cloth"] = "_SKELLAN_FOG SOFT_SHADOWS shade=#D4C8E4 edge=0.58 soft=0.015 round=0.22 rim=1 receive=0.6 outline=1.25",
        ["skin"] = "_SKELLAN_FOG SKIN shade=#F4DCDC edge=0.52 soft=0.1 round=0.25 rim=0 receive=0 outline=1.3 outlineColor=#A8605C",
        ["face"] = "_SKELLAN_FOG SKIN FACE shade=#F4DCDC edge=0.4 soft=0.16 round=0.12 rim=0 receive=0 outline=1.4 outlineColor=#A8605C",
        ["hair"] = "_SKELLAN_FOG HAIR shine=0.35 shade=#B9A4CE edge=0.58 soft=0.05 round=0.2 rim=0.8 receive=0 outline=1.15",
        ["metal"] = "_SKELLAN_FOG METAL shine=0.55 shade=#B4B2D2 round=0.3 rim=1 receive=0 outline=1.4",
        ["monster"] = "_SKELLAN_FOG EMBERS shade=#A8A0C8 edge=0.56 soft=0.03 round=0.35 rim=1 shine=0.5 receive=0 outline=1.3",
        ["unlit"] = "UNLIT stain=1 outline=0",
        ["glow"] = "UNLIT stain=1 outline=0"
    };

    // The same for the shader of stages.
    static readonly Dictionary<string, string> ofStages = new()
    {
        ["stage"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN",
        ["turf"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS TURF",
        ["paving"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN JOINTS HEXAGONS",
        ["masonry"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS GRAIN JOINTS",
        ["rock"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS WORN",
        ["crystal"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS CRYSTAL",
        ["timber"] = "_SKELLAN_FOG SHADOWED SOFT_SHADOWS WORN along=12",
        ["foliage"] = "_SKELLAN_FOG WIND edge=0.5 soft=0.3",
        ["distant"] = "_SKELLAN_FOG CROWNS edge=0.5 soft=0.16",
        ["reflection"] = "_SKELLAN_FOG MIRRORED edge=0.5 soft=0.16",
        ["cloud"] = "_SKELLAN_FOG CLOUD",
        ["water"] = "_SKELLAN_FOG WATER",
        ["halo"] = "HALO",
        ["sunlight"] = "SUNLIGHT",
        ["shaft"] = "SUNLIGHT"
    };

    /// <param name="texture">Returns the picture of one of the file's textures, if that has one.</param>
    public static Material Read(JsonElement source, Func<int, Texture?> texture)
    {
        var name = source.At("name")?.GetString() ?? "";
        var look = NameOf(source);
        if (!table.TryGetValue(look, out var line) && !ofStages.TryGetValue(look, out line))
            throw new InvalidDataException($"Material \"{name}\" has the unknown look \"{look}\"; "
                + $"there are {string.Join(", ", table.Keys.Concat(ofStages.Keys))}.");
        var material = new Material(ofStages.ContainsKey(look) ? "Stage" : "Toon") { Name = name };
        foreach (var word in line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word.Split('=') is [var changed, var value])
                Set(material, changed, value);
            else
                material.SetKeyword(word, true);

        if (source.At("pbrMetallicRoughness") is { } surface)
        {
            var color = surface.NumbersAt("baseColorFactor");
            material.Set("_Color", color is { Length: 4 } ? new Vector4(color) : Vector4.One);
            if (surface.At("baseColorTexture")?.At("index")?.GetInt32() is { } index && texture(index) is { } picture)
                material.MainTexture = picture;
        }
        if (source.NumbersAt("emissiveFactor") is [var red, var green, var blue] && (red > 0 || green > 0 || blue > 0))
            material.Set("_Glow", new Vector4(red, green, blue, 1));
        var isDoubleSided = source.At("doubleSided")?.GetBoolean() ?? false;
        var alpha = source.At("alphaMode")?.GetString();
        material.SetKeyword("TEXTURED", material.MainTexture is not null);
        material.IsDoubleSided = isDoubleSided;
        material.SetKeyword("TWO_SIDED", isDoubleSided);
        if (look is "halo" or "shaft")
            material.Blend = Blend.Screen;
        else if (look == "sunlight")
            material.Blend = Blend.Illuminate;
        else if (look == "glow")
            material.Blend = Blend.Add;
        else
            material.Blend = alpha == "BLEND" ? Blend.Alpha : Blend.None;
        material.SetKeyword("MIXED", material.Blend != Blend.None);
        material.SetKeyword("CUTOUT", alpha == "MASK");
        material.Set("_Cutoff", source.At("alphaCutoff")?.GetSingle() ?? 0.5f);
        if (source.At("extras") is { ValueKind: JsonValueKind.Object } extras)
            foreach (var extra in extras.EnumerateObject())
                if (extra.Name != "look" && extra.Value.ValueKind is not (JsonValueKind.Object or JsonValueKind.Array))
                    Set(material, extra.Name, extra.Value.ToString());
        return material;
    }

    /// <summary>
    /// Whether a surface may get vertices between its own. Others are flat or far away, or their vertices say which corner
    /// of a leaf or a plane they are.
    /// </summary>
    public static bool CanBeRounded(JsonElement source) =>
        NameOf(source) is "cloth" or "skin" or "hair" or "metal" or "stage" or "paving" or "masonry" or "rock" or "timber";

    static string NameOf(JsonElement source) => source.Extra("look")?.GetString()
        ?? (source.At("extensions")?.At("KHR_materials_unlit") is not null ? "unlit" : "cloth");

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
