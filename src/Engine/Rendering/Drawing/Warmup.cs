namespace Nerith.Engine;

/// <summary>
/// Prepares objects for their first drawing, which is slow: textures and meshes are uploaded and shaders compiled. The
/// game chooses the time, such as behind a <see cref="ScreenCover"/>.
/// </summary>
public static class Warmup
{
    static readonly string[] passes = ["Colour", "Outline"];
    static readonly List<Scenode> things = [];
    static readonly Matrix4x4 nowhere = Matrix4x4.CreateScale(0);

    /// <summary>
    /// The share of the picture's size that is drawn while nobody sees it. With still fewer pixels, whole figures would
    /// fall between them.
    /// </summary>
    internal const float UnseenShare = 0.125f;

    /// <summary>Whether the cameras draw in this frame even if they are covered.</summary>
    internal static bool IsWanted { get; private set; }

    internal static bool IsUnseen => IsWanted && ScreenCover.IsUp;

    /// <summary>
    /// Has the cameras draw this frame even behind a cover, and uploads the meshes, textures and shaders of these nodes
    /// unseen. The nodes may be templates.
    /// </summary>
    public static void Request(params IEnumerable<Scenode> unseen)
    {
        IsWanted = true;
        things.AddRange(unseen);
    }

    /// <summary>
    /// Releases the textures of an invisible object that nothing has drawn yet, and keeps only their files. Those of a
    /// heroine take 8 MB.
    /// </summary>
    public static void Rest(Scenode thing) => ForEachPicture(thing, static picture => picture.Pack());

    /// <summary>
    /// Starts to decode the textures of an object again in the background, because it will soon be seen.
    /// </summary>
    public static void Wake(Scenode thing) => ForEachPicture(thing, static picture => picture.Unpack());

    static void ForEachPicture(Scenode thing, Action<Texture> act)
    {
        foreach (var renderer in thing.AllBelow<MeshRenderer>(inactive: true))
            foreach (var material in renderer.Materials)
                if (material.MainTexture is { } picture)
                    act(picture);
    }

    /// <summary>
    /// Draws the requested nodes within a camera's picture, whose light and shadows decide which variants of shaders
    /// are needed.
    /// </summary>
    internal static void Draw()
    {
        foreach (var thing in things)
            foreach (var renderer in thing.AllBelow<MeshRenderer>(inactive: true))
                if (renderer.Mesh is { Indices.Length: > 0 } mesh)
                    foreach (var material in renderer.Materials)
                        foreach (var pass in passes.Select(material.Shader.FindPass).OfType<ShaderPass>())
                            Gpu.Draw(mesh.Array, mesh, ..3, nowhere, material, pass, renderer.ValuesOrNone);
    }

    /// <summary>Ends the request. Called at the end of every frame, drawn or not.</summary>
    internal static void End()
    {
        IsWanted = false;
        things.Clear();
    }
}
