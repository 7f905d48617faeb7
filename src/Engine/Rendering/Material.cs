namespace Nerith.Engine;

/// <summary>How a surface's colours are combined with what is already drawn.</summary>
public enum Blend
{
    /// <summary>The colours replace it.</summary>
    None,
    /// <summary>The colours cover it by their opacity.</summary>
    Alpha,
    /// <summary>The colours are added to it.</summary>
    Add,
    /// <summary>The colours fill what is left up to white, so that what is bright keeps its drawing.</summary>
    Screen,
    /// <summary>The colours are light that falls on it: it becomes brighter by their share, and keeps its own colour.</summary>
    Illuminate,
    /// <summary>The colours are multiplied with it.</summary>
    Multiply,
    /// <summary>
    /// The colours are already multiplied by their opacity, so that one drawing can both cover and add light.
    /// </summary>
    Premultiplied
}

/// <summary>A shader with the values and switches for one surface or one image pass.</summary>
public sealed class Material(Shader shader) : ShaderValues
{
    readonly SortedSet<string> keywords = new(StringComparer.Ordinal);
    int? queue;

    public Material(string shader) : this(Shader.Find(shader)) { }

    public string Name { get; set; } = "";

    public Shader Shader { get; } = shader;

    public Blend Blend { get; set; }

    /// <summary>Whether the back of a surface is drawn too.</summary>
    public bool IsDoubleSided { get; set; }

    /// <summary>
    /// The drawing order: lower numbers come first. Solid surfaces have 2000; blended ones have 3000 and are sorted
    /// from far to near.
    /// </summary>
    public int Queue
    {
        get => queue ?? (Blend == Blend.None ? 2000 : 3000);
        set => queue = value;
    }

    public Texture? MainTexture
    {
        get => GetTexture(MainTex);
        set => Set(MainTex, value);
    }

    static readonly ShaderName MainTex = "_MainTex";

    /// <summary>The switches that are on, which select the variant of the shader.</summary>
    internal string Variant { get; private set; } = "";

    public bool HasKeyword(string keyword) => keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? keywords.Add(keyword) : keywords.Remove(keyword))
            Variant = string.Join(' ', keywords);
    }

    /// <summary>Whether the shader reads a value of this name.</summary>
    public bool Has(ShaderName name) => Shader.Defaults.TryGet(name.Id, out _);

    /// <summary>Makes an independent copy of the material.</summary>
    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Blend = Blend, IsDoubleSided = IsDoubleSided, queue = queue };
        copy.CopyFrom(this);
        copy.keywords.UnionWith(keywords);
        copy.Variant = Variant;
        return copy;
    }

    private protected override ShaderValue Find(ShaderName name) =>
        TryGet(name.Id, out var own) || Shader.Defaults.TryGet(name.Id, out own) ? own : default;

    public override string ToString() => $"{Name} ({Shader.Name})";
}
