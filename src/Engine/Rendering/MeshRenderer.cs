using System.ComponentModel;

namespace Nerith.Engine;

public enum ShadowCasting { On, Off, Only }

/// <summary>
/// Shows a mesh where its node stands, or, if the mesh has a skin, where its bones stand. Materials belong to the
/// parts of the mesh in order.
/// </summary>
public sealed class MeshRenderer : Component
{
    static readonly ShaderName lightMap = "_LightMap", lightMapPlace = "_LightMapPlace";
    static readonly List<MeshRenderer> active = [];
    float[] morphs = [];
    ShaderValues? values;
    Posing? posing;

    [Authored]
    public Mesh? Mesh
    {
        get;
        set
        {
            field = value;
            posing?.Dispose();
            posing = null;
            TakeLightMap();
        }
    }

    /// <summary>May be shared with other renderers; see <see cref="OwnMaterials"/>.</summary>
    [Authored] public List<Material> Materials { get; set; } = [];

    /// <summary>The nodes that move the mesh, in the order of its skin.</summary>
    [Authored]
    public List<Scenode> Bones
    {
        get;
        set
        {
            field = value;
            posing?.Dispose();
            posing = null;
        }
    } = [];

    [Authored, DefaultValue(ShadowCasting.On)] public ShadowCasting Shadows { get; set; }

    /// <summary>The picture of <see cref="LightMaps"/> that lights it; below 0 none does.</summary>
    [Authored, DefaultValue(-1)]
    public int LightMap
    {
        get;
        set
        {
            field = value;
            TakeLightMap();
        }
    } = -1;

    /// <summary>Its part of that picture: the scale along both sides, then where the part begins.</summary>
    [Authored]
    public Vector4 LightMapPlace
    {
        get;
        set
        {
            field = value;
            TakeLightMap();
        }
    } = new(1, 1, 0, 0);

    /// <summary>Takes it out of the picture for a shot, without a word to whoever switches it on and off.</summary>
    public bool IsVeiled { get; set; }

    /// <summary>Values for this renderer alone; they come before those of its materials.</summary>
    public ShaderValues Values => values ??= new();

    /// <summary>How far the mesh has taken on each of its shapes, by their number.</summary>
    [Authored]
    public float[] Morphs
    {
        get => morphs.Length == (Mesh?.Morphs.Count ?? 0) ? morphs : morphs = new float[Mesh!.Morphs.Count];
        set => morphs = value;
    }

    /// <summary>All that are switched on.</summary>
    internal static IReadOnlyList<MeshRenderer> Active => active;

    internal ShaderValues? ValuesOrNone => values;

    /// <summary>The mesh as it is drawn now, and the way from its points to the world.</summary>
    internal VertexArray Array => posing?.Array ?? Mesh!.Array;

    internal Matrix4x4 World => posing is not null && Bones.Count > 0 ? Matrix4x4.Identity : Transform.World;

    /// <summary>The space it takes in the world now.</summary>
    public Bounds Bounds => posing?.Bounds ?? Mesh?.Bounds.Transform(Transform.World) ?? default;

    /// <summary>Takes on a shape such as "smile" from 0 to 1. False when the mesh does not know it.</summary>
    public bool SetMorph(string name, float share)
    {
        for (var i = 0; i < Morphs.Length; i++)
            if (Mesh!.Morphs[i].Name == name)
            {
                morphs[i] = share;
                return true;
            }
        return false;
    }

    /// <summary>The materials as copies that no other renderer uses, made on the first call.</summary>
    public List<Material> OwnMaterials()
    {
        if (!ownsMaterials)
            Materials = [.. Materials.Select(material => material.Copy())];
        ownsMaterials = true;
        return Materials;
    }

    bool ownsMaterials;

    /// <summary>What must be posed before it can be drawn; null for a mesh at rest.</summary>
    internal Posing? Posing =>
        posing ??= Mesh is { } mesh && (mesh.Skin is not null && Bones.Count > 0 || mesh.Morphs.Count > 0) ? new Posing(this) : null;

    internal void TakeLightMap()
    {
        if (Mesh?.LightPlaces is not null && LightMap >= 0 && LightMap < LightMaps.Pictures.Count)
        {
            Values.Set(lightMap, LightMaps.Pictures[LightMap]);
            Values.Set(lightMapPlace, LightMapPlace);
        }
        else
            values?.Unset(lightMap);
    }

    protected override void OnEnable()
    {
        active.Add(this);
        TakeLightMap();
    }

    protected override void OnDisable() => active.Remove(this);

    protected override void OnDestroy() => posing?.Dispose();
}
