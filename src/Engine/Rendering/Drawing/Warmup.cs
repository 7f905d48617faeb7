namespace Nerith.Engine;

/// <summary>
/// The first drawing of anything is slow: its pictures and meshes are handed over, its shaders compiled. A warm-up has that
/// happen at a time of the game's choice, such as behind a <see cref="ScreenCover"/>.
/// </summary>
public static class Warmup
{
    static readonly string[] passes = ["Colour", "Outline"];
    static readonly List<Scenode> things = [];
    static readonly Matrix4x4 nowhere = Matrix4x4.CreateScale(0);

    /// <summary>Of a picture that nobody sees only the making counts. With still fewer pixels, whole figures would fall between them.</summary>
    internal const float UnseenShare = 0.125f;

    /// <summary>Whether the cameras draw in this frame, even if they are covered.</summary>
    internal static bool IsWanted { get; private set; }

    internal static bool IsUnseen => IsWanted && ScreenCover.IsUp;

    /// <summary>Has the cameras draw in this frame, and go through some things, which may be templates, without showing them.</summary>
    public static void Request(params IEnumerable<Scenode> unseen)
    {
        IsWanted = true;
        things.AddRange(unseen);
    }

    /// <summary>
    /// Of the pictures of a thing that is out of sight, keeps only the files where nothing has drawn them yet. A heroine's takes 8 MB.
    /// </summary>
    public static void Rest(Scenode thing) => ForEachPicture(thing, static picture => picture.Pack());

    /// <summary>It will soon be seen: begins to unpack its pictures again, beside the game.</summary>
    public static void Wake(Scenode thing) => ForEachPicture(thing, static picture => picture.Unpack());

    static void ForEachPicture(Scenode thing, Action<Texture> act)
    {
        foreach (var renderer in thing.AllBelow<MeshRenderer>(inactive: true))
            foreach (var material in renderer.Materials)
                if (material.MainTexture is { } picture)
                    act(picture);
    }

    /// <summary>Within a camera's picture, whose light and shadows decide the variants of shaders.</summary>
    internal static void Draw()
    {
        foreach (var thing in things)
            foreach (var renderer in thing.AllBelow<MeshRenderer>(inactive: true))
                if (renderer.Mesh is { Indices.Length: > 0 } mesh)
                    foreach (var material in renderer.Materials)
                        foreach (var pass in passes.Select(material.Shader.FindPass).OfType<ShaderPass>())
                            Gpu.Draw(mesh.Array, mesh, ..3, nowhere, material, pass, renderer.ValuesOrNone);
    }

    /// <summary>At the end of every frame, drawn or not.</summary>
    internal static void End()
    {
        IsWanted = false;
        things.Clear();
    }
}
