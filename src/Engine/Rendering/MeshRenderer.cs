using System.ComponentModel;

namespace Nerith.Engine;

public enum ShadowCasting { On, Off, Only }

/// <summary>
/// Draws a mesh at the place of its node, or, if the mesh has a skin, at the places of its bones. Materials belong to
/// the parts of the mesh in order.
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

    /// <summary>The materials, which may be shared with other renderers; see <see cref="OwnMaterials"/>.</summary>
    [Authored] public List<Material> Materials { get; set; } = [];

    /// <summary>The nodes that move the mesh, in the order of the mesh's skin.</summary>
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

    /// <summary>
    /// The index of the picture in <see cref="LightMaps"/> that lights the mesh; below 0 there is none.
    /// </summary>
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

    /// <summary>
    /// The renderer's part of the light map: the scale along both axes, then the place where the part begins.
    /// </summary>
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

    /// <summary>
    /// Whether the renderer is left out of the picture for a shot. Unlike switching it off, this does not disturb the
    /// code that does so.
    /// </summary>
    public bool IsVeiled { get; set; }

    /// <summary>The shader values of this renderer alone, which come before those of its materials.</summary>
    public ShaderValues Values => values ??= new();

    /// <summary>The weights of the mesh's morph shapes, by their index.</summary>
    [Authored]
    public float[] Morphs
    {
        get
        {
            if (Mesh is not null && morphs.Length != Mesh.Morphs.Count)
                morphs = new float[Mesh.Morphs.Count];
            return morphs;
        }
        set => morphs = value;
    }

    /// <summary>All active renderers.</summary>
    internal static IReadOnlyList<MeshRenderer> Active => active;

    internal ShaderValues? ValuesOrNone => values;

    /// <summary>The mesh as it is drawn now; <see cref="World"/> is the matrix from its points to the world.</summary>
    internal VertexArray Array => posing?.Array ?? Mesh!.Array;

    internal Matrix4x4 World => posing is not null && Bones.Count > 0 ? Matrix4x4.Identity : Transform.World;

    /// <summary>The present bounds in the world.</summary>
    public Bounds Bounds => posing?.Bounds ?? Mesh?.Bounds.Transform(Transform.World) ?? default;

    /// <summary>The materials as copies that no other renderer uses, made on the first call.</summary>
    public List<Material> OwnMaterials()
    {
        if (!ownsMaterials)
            Materials = [.. Materials.Select(material => material.Copy())];
        ownsMaterials = true;
        return Materials;
    }

    bool ownsMaterials;

    /// <summary>The pose of a mesh that moves; null for a mesh at rest.</summary>
    internal Posing? Posing =>
        posing ??= Mesh is { } mesh && (mesh.Skin is not null && Bones.Count > 0 || mesh.Morphs.Count > 0)
            ? new Posing(this)
            : null;

    internal void TakeLightMap()
    {
        if (Mesh?.LightMapUvs is not null && LightMap >= 0 && LightMap < LightMaps.Pictures.Count)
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
