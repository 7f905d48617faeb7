namespace Nerith.Motion;

/// <summary>The clips of all faces, built into the game so that a scene can show one without waiting for a load.</summary>
public sealed class FaceClips : Component
{
    const string Address = "Facial/Faces", Prefix = "Face_";

    static readonly PerGame<FaceClips> all = new(static () => ResourceLoader.Load<Scenode>(Address)!.Get<FaceClips>()!);

    [Authored] public List<AnimationClip> Clips { get; private set; } = [];

    /// <summary>
    /// Finds the clip of a facial state such as "PC_01_Face_a". All figures share them, so the beginning of the name is
    /// ignored.
    /// </summary>
    public static AnimationClip? Find(string stateName)
    {
        var name = stateName[Math.Max(0, stateName.IndexOf(Prefix, StringComparison.Ordinal))..];
        return all.Value.Clips.Find(clip => clip.Name == name);
    }
}
