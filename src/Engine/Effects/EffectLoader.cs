namespace Nerith.Engine;

/// <summary>
/// Loads the files of particle effects. The game can set its own loader; the default one reads the built-in content.
/// </summary>
/// <param name="Load">Returns the file at a path for the effect on a node if it is already loaded, or null.</param>
/// <param name="LoadAsync">
/// Called when the file is not loaded yet. It answers with the file or null, now or later.
/// </param>
public sealed record EffectLoader(
    Func<Scenode, string, EffectFile?> Load, Action<Scenode, string, Action<EffectFile?>> LoadAsync)
{
    public const string DataEnding = ".vfxb", PicturesEnding = ".mobile.vfxt";

    static readonly PerGame<EffectLoader> current = new(static () => Default!);

    public static EffectLoader Default { get; } = new(
        static (_, path) =>
            path.Contains(PicturesEnding) ? Assets.Load<EffectPictures>(path) : Assets.Load<EffectData>(path),
        static (_, _, answer) => answer(null));

    public static EffectLoader Current
    {
        get => current.Value;
        set => current.Value = value;
    }

    internal void Fetch(Scenode asker, string path, Action<EffectFile?> answer)
    {
        if (Load(asker, path) is { } file)
            answer(file);
        else
            LoadAsync(asker, path, answer);
    }
}
